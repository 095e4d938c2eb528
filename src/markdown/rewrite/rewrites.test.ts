import type { Node } from '@/markdown/parser/node';
import { Parser } from '@/markdown/parser/parser';
import { pullOutImages } from '@/markdown/rewrite/images';
import { getFirstMention, highlightMentions } from '@/markdown/rewrite/mentions';
import { addListItemIndices, appendEnding, combineTextNodes } from '@/markdown/rewrite/text';

const parse = (text: string) => combineTextNodes(new Parser().parse(text));

/** A tree in one line: containers with what they hold, ">" where a node goes on after a picture. */
function outline(node: Node): string {
  if (node.type === 'text') return JSON.stringify(node.literal);
  const children: string[] = [];
  for (let child = node.firstChild; child; child = child.next) {
    children.push(outline(child));
  }
  const link = node.linkDestination ? `=${node.linkDestination}` : '';
  return `${node.continue ? '>' : ''}${node.type}${link}(${children.join(' ')})`;
}

const pictures = (text: string) => outline(pullOutImages(parse(text))).replaceAll('paragraph', 'p');

test.each([
  ['![a](b)', 'document(p() image("a"))'],
  ['![a](b) c', 'document(p() image("a") >p("c"))'],
  ['a ![b](c)\n\nd', 'document(p("a ") image("b") p("d"))'],
  ['a ![b](c) d', 'document(p("a ") image("b") >p("d"))'],
  ['![a](b)![c](d)e', 'document(p() image("a") >p() image("c") >p("e"))'],
  ['[x ![a](b) y](/u)', 'document(p(link("x ")) image=/u("a") >p(>link("y")))'],
  ['- a ![b](c) d\n- e', 'document(list(item(p("a "))) image("b") >list(>item(>p("d")) item(p("e"))))'],
  ['> a ![b](c)\n>\n> d', 'document(block_quote(p("a ")) image("b") >block_quote(p("d")))'],
  ['![a ![b](c) d](e)', 'document(p() image("a " image("b") " d"))'],
  ['|![a](b)|\n|-|', 'document(table(table_row(table_cell(image("a")))))'],
])('pictures become blocks: %j', (text, expected) => {
  expect(pictures(text)).toBe(expected);
});

test('many pictures in deep lists do not multiply', () => {
  const document = pullOutImages(parse(`${'- '.repeat(30)}${'![](a) '.repeat(500)}`));
  let nodes = 0;
  for (const walker = document.walker(); walker.next(); ) {
    nodes++;
  }
  expect(nodes).toBeLessThan(4000);
});

test.each([
  ['3. a\n4. b', [3, 4]],
  ['0. a\n0. b', [0, 1]],
  ['- a\n- b', [1, 2]],
])('items of %j count from the first number', (text, expected) => {
  const list = addListItemIndices(parse(text)).firstChild;
  expect([list?.firstChild?.index, list?.lastChild?.index]).toEqual(expected);
});

const john = { key: 'john' };

test.each([
  ['a JOHN and john b', [john], '"a " !("JOHN") " and " !("john") " b"'],
  ['johnny john_doe john__', [john], '"johnny john_doe " !("john") "__"'],
  ['John', [{ key: 'john', caseSensitive: true }], '"John"'],
  ['john', [{ key: ' ' }, john], '!("john")'],
  ['今日は山田太郎さん', [{ key: '山田' }, { key: '山田太郎' }], '"今日は" !("山田") "太郎さん"'],
  ['Цалин, цалингаа (цалин)', [{ key: 'цалин' }], '!("Цалин") ", цалингаа (" !("цалин") ")"'],
  ['a (b) c', [{ key: '(b' }, { key: 'c' }], '"a (b) " !("c")'],
  ['hi @Ann', [{ key: '@ann' }], '"hi " !(at_mention("@Ann"))'],
  ['hi @ann.', [{ key: '@ann' }], '"hi " at_mention("@ann.")'],
  ['`john`', [john], 'code()'],
])('mentions in %j', (text, keys, expected) => {
  const paragraph = outline(highlightMentions(parse(text), keys)).replaceAll('mention_highlight', '!');
  expect(paragraph).toBe(`document(paragraph(${expected}))`);
});

test('of two mentions the first in the text counts, and at one place the first key', () => {
  const keys = [{ key: 'b' }, { key: 'a b' }, { key: 'a' }];
  expect(getFirstMention('x a b', keys)).toEqual({ index: 2, mention: keys[1] });
  expect(getFirstMention('x', keys)).toEqual({ index: -1, mention: null });
});

test.each([
  ['a', 'paragraph("a" edited_indicator())'],
  ['# a', 'heading("a" edited_indicator())'],
  ['- a', 'list(item(paragraph("a"))) paragraph(edited_indicator())'],
  ['', 'paragraph(edited_indicator())'],
])('the mark of an edited message %j', (text, expected) => {
  expect(outline(appendEnding(parse(text), 'edited_indicator'))).toBe(`document(${expected})`);
});
