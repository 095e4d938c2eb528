import { tests } from 'commonmark-spec';
import { HtmlRenderer } from '@/markdown/parser/html-renderer';
import { Parser } from '@/markdown/parser/parser';

/** Examples of the standard that messages read in another way on purpose. */
const differences = new Map([
  [34, 'a hashtag'],
  [253, 'a line at the left edge ends a list item'],
  [303, 'character numbers have at most 7 digits'],
  [315, 'code spans lose one space at each end, not all'],
  [318, 'code spans keep the spaces inside'],
  [464, 'a destination in angle brackets may hold spaces'],
  [573, 'a bare URL is a link'],
  [577, 'a mention'],
  [579, 'a bare URL is a link'],
  [582, 'a bare URL is a link'],
  [583, 'a bare address is a link'],
  [590, 'a hashtag'],
  [612, 'code spans keep the spaces inside'],
]);

test('the examples of the standard, save those that differ on purpose', () => {
  const parser = new Parser();
  const renderer = new HtmlRenderer();
  const withTabs = (text: string) => text.replaceAll('→', '\t');
  const different = tests.filter(
    ({ markdown, html }) => renderer.render(parser.parse(withTabs(markdown))) !== withTabs(html),
  );
  expect(tests).toHaveLength(624);
  expect(different.map(({ number }) => number)).toEqual([...differences.keys()]);
});
