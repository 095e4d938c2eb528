import type { Node } from '@/markdown/parser/node';
import { Parser } from '@/markdown/parser/parser';

const LENGTH = 50_000;

/** What somebody would send to freeze every reader of a channel, repeated to any length. */
const pieces = [
  '[',
  '![',
  ']',
  '[]',
  '[a](',
  '[a](b',
  '[a](b "c',
  '[a](b (c',
  '[a](<b',
  '[a][',
  '[a]: b (\n',
  '[a]: b\n\n',
  '![a](b)',
  '*',
  '**a ',
  '**a** ',
  'a**b',
  'a***b',
  ' ***b',
  '__a',
  '~~a ',
  '`',
  '``a`',
  '"',
  "'",
  '"a"@',
  '|',
  'a|',
  '-|-\n',
  '|a|\n|-|\n',
  '- ',
  '1. ',
  '>',
  '> - ',
  '- a\n\n',
  '- a\n  - b\n',
  '#',
  '# # ',
  '#a.',
  '<',
  '<a b="',
  '<!-- a ',
  '<?',
  '<!A ',
  '<![CDATA[',
  '&',
  '\\',
  '  \n',
  '\t',
  '@a.',
  '!a@',
  '.a@b',
  ':a',
  'x:',
  'x:x',
  'x.x',
  'x.xx/',
  'www.',
  '!www.a',
  'http://a/(',
  'http://a/((b)',
  'http://a/_(b',
  '😀',
]; // prettier-ignore

function measure(tree: Node): { depth: number; nodes: number } {
  const walker = tree.walker();
  let depth = 0;
  let deepest = 0;
  let nodes = 0;
  for (let event = walker.next(); event; event = walker.next()) {
    nodes += event.entering ? 1 : 0;
    depth += event.node.isContainer ? (event.entering ? 1 : -1) : 0;
    deepest = Math.max(deepest, depth);
  }
  return { depth: deepest, nodes };
}

/** The milliseconds that the processor works on it. On a busy machine the clock counts the work of others too. */
function timeFor(parser: Parser, text: string): number {
  const start = process.cpuUsage();
  parser.parse(text);
  const { user, system } = process.cpuUsage(start);
  return (user + system) / 1000;
}

/** Ten times the text may take ten times as long; clearing the memory gets some room, and further tries. */
function growsEvenly(parser: Parser, text: string): boolean {
  for (let attempt = 0; attempt < 5; attempt++) {
    const short = timeFor(parser, text.slice(0, LENGTH / 10));
    if (timeFor(parser, text) < 30 * short + 100) return true;
  }
  return false;
}

const shapes: [name: string, text: string][] = pieces.map((piece) => [
  JSON.stringify(piece),
  piece.repeat(Math.ceil(LENGTH / piece.length)).slice(0, LENGTH),
]);
shapes.push(
  ['runs that never match', ' ***b'.repeat(LENGTH / 10) + 'c***d'.repeat(LENGTH / 10)],
  ['links in many brackets', '['.repeat(LENGTH / 2) + '[a](b)'.repeat(LENGTH / 12)],
  ['pictures in pictures', `${'!['.repeat(LENGTH / 7)}a${'](b)'.repeat(LENGTH / 7)}`],
  ['short rows of a wide table', `${'|a'.repeat(200)}|\n${'|-'.repeat(200)}|\n${'x\n'.repeat(LENGTH / 2)}`],
  ['blank lines in deep lists', `${'- '.repeat(200)}a\n${'\n'.repeat(LENGTH)}`],
);

test.each(shapes)('stays quick and flat: %s', (_name, text) => {
  expect(growsEvenly(new Parser(), text)).toBe(true);
  expect(growsEvenly(new Parser({ urlFilter: () => false, keepsWords: true }), text)).toBe(true);
  const { depth, nodes } = measure(new Parser().parse(text));
  expect(depth).toBeLessThan(60);
  expect(nodes).toBeLessThan(4 * text.length);
});

test('random text makes a sound tree', () => {
  const signs = [...'[]()!*_~`<>&@:;#|-+=x.1/"\'\\ \n\n\ta', 'www.', 'http://', '- ', '> ', '```', '|-|', 'ө', '😀'];
  let seed = 1;
  const random = (below: number) => {
    seed = (seed * 48271) % 2147483647;
    return seed % below;
  };
  const parser = new Parser();
  for (let round = 0; round < 1500; round++) {
    const text = Array.from({ length: random(120) }, () => signs[random(signs.length)]).join('');
    const walker = parser.parse(text).walker();
    for (let event = walker.next(); event; event = walker.next()) {
      const { node } = event;
      const linked =
        (node.next ? node.next.prev === node : !node.parent || node.parent.lastChild === node) &&
        (node.prev ? node.prev.next === node : !node.parent || node.parent.firstChild === node);
      if (!linked || node._open) throw new Error(`broken tree for ${JSON.stringify(text)}`);
    }
  }
});
