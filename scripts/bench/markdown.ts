import MarkdownIt from 'markdown-it';
import { Parser } from '../../src/markdown/parser/parser';

const MESSAGES = 1000;
const ROUNDS = 150;

const samples = [
  'Good morning everyone! Who is joining the call at 10:30?',
  'ok',
  'Thanks @anna, that fixed it :)',
  'Could you have a look at https://example.com/docs/setup?page=2 before lunch? I think **step 3** is out of date.',
  'Өглөөний мэнд, өнөөдрийн хурал хэдэн цагт эхлэх вэ?',
  'The build is green again. Next:\n\n- update the _changelog_\n- tell ~release-news\n- take a break :tada:',
  'Try this:\n```js\nconst total = items.reduce((sum, item) => sum + item.price, 0);\nconsole.log(total);\n```\nIt prints `42` here.',
  '> We should move the date\n\nAgreed, Friday is too early. #planning',
  'Lunch options: pizza, noodles or the new place next to the station; I would like the noodles.',
  "I don't think that's right, the *second* one was ~~cancelled~~ moved to [Thursday](https://example.com/calendar).",
  '| day | who |\n|:----|----:|\n| Mon | Bat |\n| Tue | Sara |',
  'Long story short: the server ran out of disk space last night, the logs were not rotated and nobody noticed because ' +
    'the alert went to a channel that was archived in May. I have cleaned it up and changed the alert. Sorry for the noise!',
  '1. Open the settings\n2. Choose "Notifications"\n3. Turn the first switch off',
  '# Weekly notes\nAll numbers are up. See `report.xlsx` in the files.',
  'haha yes 😂😂 see you there',
];

function makeMessages(): string[] {
  return Array.from({ length: MESSAGES }, (_, index) => `${samples[index % samples.length]} ${index}`);
}

function time(parse: (text: string) => unknown, messages: string[]): number {
  const start = performance.now();
  for (const message of messages) {
    parse(message);
  }
  return performance.now() - start;
}

/** Parses the same messages with our parser and with a well-known one, in turns, and takes the fastest round of each. */
export async function run(): Promise<{ name: string; value: string }[]> {
  const messages = makeMessages();
  const parser = new Parser();
  const other = new MarkdownIt();
  const ours: number[] = [];
  const theirs: number[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    ours.push(time((text) => parser.parse(text), messages));
    theirs.push(time((text) => other.parse(text, {}), messages));
  }
  return [
    { name: `parse ${MESSAGES} messages`, value: `${Math.min(...ours).toFixed(1)} ms` },
    { name: `parse ${MESSAGES} messages with markdown-it`, value: `${Math.min(...theirs).toFixed(1)} ms` },
  ];
}
