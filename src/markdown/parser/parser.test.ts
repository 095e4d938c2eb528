import { HtmlRenderer } from '@/markdown/parser/html-renderer';
import { Parser, type ParserOptions } from '@/markdown/parser/parser';
import { XmlRenderer } from '@/markdown/parser/xml-renderer';

function html(text: string, options?: ParserOptions): string {
  return new HtmlRenderer().render(new Parser(options).parse(text)).trim();
}

/** The content of a text that makes one paragraph. */
function inline(text: string, options?: ParserOptions): string {
  return html(text, options).replace(/^<p>([\s\S]*)<\/p>$/, '$1');
}

const mention = (name: string) => `<span data-mention-name="${name}">@${name}</span>`;
const channel = (name: string) => `<span data-channel-name="${name}">~${name}</span>`;
const hashtag = (tag: string) => `<span data-hashtag="${tag}">#${tag}</span>`;
const emoji = (name: string, literal: string) =>
  `<span data-emoji-name="${name}" data-literal="${literal}">${literal}</span>`;
const link = (url: string, text = url) => `<a href="${url}">${text}</a>`;

test.each([
  ['hi @anna.', `hi ${mention('anna.')}`],
  ['a@anna (@anna)', `a@anna (${mention('anna')})`],
  ['[see @anna #tagged ~book http://x.y/z', '[see @anna #tagged ~book http://x.y/z'],
  ['[x] @anna', `[x] ${mention('anna')}`],
  ['~book-club a~book', `${channel('book-club')} a~book`],
  ['~~book', '~~book'],
  ['~a~', `${channel('a')}~`],
  [':smile::+1: 5:smile: :smile:x', `${emoji('smile', ':smile:')}${emoji('+1', ':+1:')} 5:smile: :smile:x`],
  [
    ':D X-D :-O',
    [emoji('smile', ':D'), emoji('stuck_out_tongue_closed_eyes', 'X-D'), emoji('scream', ':-O')].join(' '),
  ],
  ['a:) :)a :)', `a:) :)a ${emoji('slightly_smiling_face', ':)')}`],
  ['нэр:(заавал) за:)баяр', `нэр:(заавал) за${emoji('slightly_smiling_face', ':)')}баяр`],
  ['за :(за :)', `за ${emoji('slightly_frowning_face', ':(')}за ${emoji('slightly_smiling_face', ':)')}`],
  ['хэмжээ:S хаха:D', `хэмжээ:S хаха${emoji('smile', ':D')}`],
  ['<3', '<span data-emoji-name="heart" data-literal="&lt;3">&lt;3</span>'],
  ['#hello. #foo_bar_ #123 #ab a#tag', `${hashtag('hello')}. ${hashtag('foo_bar')}_ #123 #ab a#tag`],
  ['*#tag* #өдөр', `<em>${hashtag('tag')}</em> ${hashtag('өдөр')}`],
  ['to jo.doe@x.yz, not a@b.commerce', `to ${link('mailto:jo.doe@x.yz', 'jo.doe@x.yz')}, not a@b.commerce`],
  ['a..b@x.yz', `a..${link('mailto:b@x.yz', 'b@x.yz')}`],
  ['see http://x.y/a_b.', `see ${link('http://x.y/a_b')}.`],
  ['энд:http://x.y/a_b', `энд:${link('http://x.y/a_b')}`],
  ['(http://x.y/(a))', `(${link('http://x.y/(a)')})`],
  ['www.x.test', link('http://www.x.test', 'www.x.test')],
  ['www.x.test-ээс', `${link('http://www.x.test', 'www.x.test')}-ээс`],
  ['http://x.y/a-аас http://x.y/a👍🏽', `${link('http://x.y/a')}-аас ${link('http://x.y/a')}👍🏽`],
  ['http://x.y/it-парк', link('http://x.y/it-%D0%BF%D0%B0%D1%80%D0%BA', 'http://x.y/it-парк')],
  ['http://x.y<http://x.z>', `${link('http://x.y')}${link('http://x.z')}`],
  ['http://x.y/а-б', link('http://x.y/%D0%B0-%D0%B1', 'http://x.y/а-б')],
  ['ab.test/a', link('ab.test/a')],
  ['see ab.test/a', 'see ab.test/a'],
  ['see x.test/a', `see ${link('x.test/a')}`],
  ['see Ahttp://x.y', 'see Ahttp://x.y'],
  ['_http://x.y_', `<em>${link('http://x.y')}</em>`],
  ['Note: we meet at 10:30', 'Note: we meet at 10:30'],
  ['a~~b~~c ~~a~~b ~~ a ~~', 'a~~b~~c <del>a</del>b ~~ a ~~'],
  ['*a** *foo**bar*', '<em>a</em>* <em>foo**bar</em>'],
  ['foo***bar***baz', 'foo***bar***baz'],
  ['`  ` ` a ` `a `', '<code></code> <code>a</code> <code>a </code>'],
  ["![a *b*](p.png =10x20 'T')", '<img src="p.png" alt="a b" title="T" width="10" height="20" />'],
  ['![x](p.png =100x) ![x](p.png=1x2)', '<img src="p.png" alt="x" width="100" /> <img src="p.png=1x2" alt="x" />'],
  ["[t](u 'T' =5x5) [a]()", `[t](u 'T' =5x5) ${link('', 'a')}`],
  ['[x](WWW2.x) [x](www12345.x)', `${link('http://WWW2.x', 'x')} ${link('www12345.x', 'x')}`],
  ['[a](x?u=%2Fb%26c%2520&d=\u00e9)', link('x?u=%2Fb%26c%2520&amp;d=%C3%A9', 'a')],
  ['http://x.y/a_(b) http://x.y/b。', `${link('http://x.y/a_(b)')} ${link('http://x.y/b')}。`],
  ['[a](b\\c) [a](b\\)) [a](constructor)', `${link('b%5Cc', 'a')} ${link('b)', 'a')} ${link('constructor', 'a')}`],
  ['[constructor] [__proto__]', '[constructor] [<strong>proto</strong>]'],
  ['a\0b', 'a\uFFFDb'],
])('%j', (text, expected) => {
  expect(inline(text)).toBe(expected);
});

test('options decide on short hashtags, URLs, typographic signs and sizes', () => {
  expect(inline('*90*200, 120*150* 99**11, 88**22', { keepsWords: true })).toBe(
    '<em>90*200, 120*150</em> 99**11, 88**22',
  );
  expect(inline('#ab', { minimumHashtagLength: 2 })).toBe(hashtag('ab'));
  expect(inline('foo://bar ok://bar', { urlFilter: (url) => url.startsWith('ok') })).toBe(
    `foo://bar ${link('ok://bar')}`,
  );
  expect(inline('"it\'s" -- so--- ...', { smart: true })).toBe('“it’s” – so— …');
});

test.each([
  ['- a\nb', '<ul>\n<li>a</li>\n</ul>\n<p>b</p>'],
  ['- a\n b', '<ul>\n<li>a\nb</li>\n</ul>'],
  ['> a\nb', '<blockquote>\n<p>a\nb</p>\n</blockquote>'],
  ['x\n2. y', '<p>x\n2. y</p>'],
  ['a\r\nb\rc\n', '<p>a\nb\nc</p>'],
  ['```js\na\n```', '<pre><code class="language-js">a\n</code></pre>'],
  ['~~~a~\nb', '<p>~~~a~\nb</p>'],
  ['[a]: <>\n[b]: /u', '<p>[a]: &lt;&gt;\n[b]: /u</p>'],
])('blocks of %j', (text, expected) => {
  expect(html(text)).toBe(expected);
});

test.each([
  [
    '[b]: yes\n[c]: /u "t"\n\nsee [C] and [b](x)',
    '<p>[b]: yes</p>\n<p>see <a href="/u" title="t">C</a> and <a href="x">b</a></p>',
  ],
  ['[12:30]: lunch', '<p>[12:30]: lunch</p>'],
])('definitions that nothing uses stay: %j', (text, expected) => {
  expect(html(text, { keepsWords: true })).toBe(expected);
});

/** Rows of a table as text, cells apart by "/". */
function rows(text: string): string[] | null {
  const table = new Parser().parse(text).firstChild;
  if (table?.type !== 'table') return null;
  const found: string[] = [];
  for (let row = table.firstChild; row; row = row.next) {
    const cells: string[] = [];
    for (let cell = row.firstChild; cell; cell = cell.next) {
      let content = '';
      for (let child = cell.firstChild; child; child = child.next) {
        content += child.literal;
      }
      cells.push(`${content}${cell.align ? `:${cell.align}` : ''}${cell.isHeading ? '!' : ''}`);
    }
    found.push(cells.join('/'));
  }
  return found;
}

test.each([
  ['a|b\n-|-\nc', ['a!/b!', 'c/']],
  ['|a|\n|-|', ['a!']],
  ['| a | b |  \n|:-|-:|\n| 1 | 2 | 3 |', ['a:left!/b:right!', '1:left/2:right']],
  ['a|b|c\n-||:-:', ['a!/b!/c:center!']],
  ['a\\|b|`x\\|y`\n-|-', ['a|b!/x|y!']],
  ['a|b\n--', null],
  ['a|b|c\n-|-', null],
  ['x\na|b\n-|-', null],
  ['> a|b\n> -|-', null],
  ['   a\n|-', null],
])('table of %j', (text, expected) => {
  expect(rows(text)).toEqual(expected);
});

test('a table ends where another block begins, and its delimiter row counts as a line', () => {
  const document = new Parser().parse('a|b\n-|-\n- x');
  expect(document.lastChild?.type).toBe('list');
  expect(document.lastChild?.sourcepos?.[0]).toEqual([3, 1]);
});

test('a safe renderer leaves out raw HTML and addresses that run a script', () => {
  const document = new Parser().parse(
    '[a](JAVASCRIPT:x) <b>\n\n![p](data:image/png;base64,AAAA) [h](http://x/file:y)\n\n``` "><script>\n```',
  );
  expect(new HtmlRenderer({ safe: true }).render(document)).toBe(
    '<p><a>a</a> <!-- raw HTML omitted --></p>\n' +
      '<p><img src="data:image/png;base64,AAAA" alt="p" /> <a href="http://x/file:y">h</a></p>\n' +
      '<pre><code class="language-&quot;&gt;&lt;script&gt;"></code></pre>\n',
  );
});

test('the XML form, the same each time', () => {
  const renderer = new XmlRenderer();
  const document = new Parser().parse('@anna\n\n3) x');
  const xml = renderer.render(document);
  expect(xml.split('\n').slice(2)).toEqual([
    '<document xmlns="http://commonmark.org/xml/1.0">',
    '  <paragraph>',
    '    <at_mention mention-name="anna">',
    '      <text>@anna</text>',
    '    </at_mention>',
    '  </paragraph>',
    '  <list type="ordered" start="3" tight="true" delimiter="paren">',
    '    <item>',
    '      <paragraph>',
    '        <text>x</text>',
    '      </paragraph>',
    '    </item>',
    '  </list>',
    '</document>',
    '',
  ]);
  expect(renderer.render(document)).toBe(xml);
});
