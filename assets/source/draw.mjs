// Drawing tools for the app's pictures. Everything is put together from one open icon set.
import fs from 'node:fs';
import { Readable } from 'node:stream';
import * as fontkit from 'fontkit';
import svg2ttf from 'svg2ttf';
import { SVGIcons2SVGFontStream } from 'svgicons2svgfont';
import svgpath from 'svgpath';

const SET = 'node_modules/@phosphor-icons/core/assets/';
export const COLORS = {
  line: '#00718F',
  main: '#00AAB4',
  soft: '#CDEFF1',
  sun: '#FFC800',
  red: '#F55536',
  white: '#FFFFFF',
  grey: '#8C8C8C',
};
const { line, main, soft, sun, red, white } = COLORS;

const file = (name, weight = 'regular') => `${SET}${weight}/${name}${weight === 'regular' ? '' : `-${weight}`}.svg`;
const read = (path) => fs.readFileSync(path, 'utf8');
const inner = (text) => text.replace(/^[\s\S]*?<svg[^>]*>/, '').replace('</svg>', '');

export const svg = (width, height, body, box = `0 0 ${width} ${height}`) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${box}" width="${width}" height="${height}">${body}</svg>`;

/** One icon in one colour, given as "name" or "name/weight". */
export const glyph = (icon, x, y, size, color) => {
  const [name, weight] = icon.split('/');
  return `<g transform="translate(${x} ${y}) scale(${size / 256})" fill="${color}">${inner(read(file(name, weight)))}</g>`;
};

/** The paths of a two-tone icon; those with an opacity are the areas. */
const twoTone = (name) =>
  [...read(file(name, 'duotone')).matchAll(/<path d="([^"]+)"( opacity)?/g)].map(([, d, area]) => ({
    d,
    area: Boolean(area),
  }));

export const icon = (name, x, y, size, fill = white, stroke = line) =>
  `<g transform="translate(${x} ${y}) scale(${size / 256})">${twoTone(name)
    .map(({ d, area }) => `<path d="${d}" fill="${area ? fill : stroke}"/>`)
    .join('')}</g>`;

const dots = (width, height) =>
  [
    [0.06, 0.3, 4, sun],
    [0.94, 0.24, 6, red],
    [0.16, 0.1, 4, main],
  ]
    .map(([x, y, r, color]) => `<circle cx="${width * x}" cy="${height * y}" r="${r}" fill="${color}"/>`)
    .join('');

export const square = (large, small) =>
  svg(
    160,
    160,
    `<circle cx="80" cy="82" r="68" fill="${soft}"/>${icon(large, 26, 26, 104)}${icon(small, 94, 86, 56, sun)}${dots(160, 160)}`,
  );

export const wide = (left, middle, right) =>
  svg(
    366,
    229,
    `<ellipse cx="183" cy="122" rx="166" ry="96" fill="${soft}"/><rect x="40" y="180" width="286" height="6" rx="3" fill="${main}"/>` +
      `${icon(left, 34, 100, 92, red)}${icon(middle, 113, 52, 140, sun)}${icon(right, 240, 100, 92)}${dots(366, 229)}`,
  );

/** Text as outlines, so that no font need be installed where the picture is drawn. */
function outlines(ttf, text, x, y, size) {
  const font = fontkit.openSync(ttf);
  const scale = size / font.unitsPerEm;
  const run = font.layout(text);
  let at = 0;
  return run.glyphs
    .map((shape, index) => {
      const path = `<path transform="translate(${x + at * scale} ${y}) scale(${scale} ${-scale})" fill="${white}" d="${shape.path.toSVG()}"/>`;
      at += run.positions[index].xAdvance;
      return path;
    })
    .join('');
}

export const banner = (large, small, title, text, ttf) =>
  svg(
    382,
    128,
    `<rect width="382" height="128" fill="${main}"/><circle cx="316" cy="70" r="84" fill="${line}" opacity=".35"/>` +
      `${icon(large, 244, 14, 104, sun, white)}${icon(small, 322, 66, 52, red, white)}` +
      `${outlines(ttf, title, 20, 58, 20)}${outlines(ttf, text, 20, 84, 14)}`,
  );

/** The icon font as TrueType, from a list of {name, codePoint, source or svg}. */
export async function iconFont(list) {
  const stream = new SVGIcons2SVGFontStream({
    fontName: 'ambrell-icon',
    fontHeight: 1024,
    descent: 128,
    normalize: true,
    log() {},
  });
  const chunks = [];
  stream.on('data', (chunk) => chunks.push(Buffer.from(chunk)));
  const end = new Promise((resolve, reject) => stream.on('end', resolve).on('error', reject));
  for (const entry of list) {
    const picture = Readable.from([Buffer.from(entry.svg ?? read(SET + entry.source))]);
    picture.metadata = { name: entry.name, unicode: [String.fromCodePoint(Number.parseInt(entry.codePoint, 16))] };
    stream.write(picture);
  }
  stream.end();
  await end;
  return Buffer.from(svg2ttf(Buffer.concat(chunks).toString(), { ts: 0 }).buffer);
}

// --- Animations: a disc and three icons that pop up one after the other, 400 x 400, 3 seconds -------------

function shapes(d) {
  const out = [];
  let vertices = null;
  let into = [];
  let outOf = [];
  let x = 0;
  let y = 0;
  const close = () => {
    if (vertices && vertices.length > 1) {
      out.push({ ty: 'sh', ks: { a: 0, k: { c: true, v: vertices, i: into, o: outOf } } });
    }
    vertices = null;
  };
  const curve = (ax, ay, bx, by, ex, ey) => {
    outOf[outOf.length - 1] = [ax - x, ay - y];
    vertices.push([ex, ey]);
    into.push([bx - ex, by - ey]);
    outOf.push([0, 0]);
    x = ex;
    y = ey;
  };
  svgpath(d)
    .abs()
    .unshort()
    .unarc()
    .iterate(([command, ...values]) => {
      if (command === 'M') {
        close();
        [x, y] = values;
        vertices = [[x, y]];
        into = [[0, 0]];
        outOf = [[0, 0]];
      } else if (command === 'C') curve(...values);
      else if (command === 'Z') [x, y] = vertices[0];
      else {
        const end = command === 'H' ? [values[0], y] : command === 'V' ? [x, values[0]] : values;
        curve(x, y, ...end, ...end);
      }
    });
  close();
  return out;
}

const still = (value) => ({ a: 0, k: value });
const filled = (items, color) => ({
  ty: 'gr',
  it: [
    ...items,
    {
      ty: 'fl',
      c: still([1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16) / 255).concat(1)),
      o: still(100),
      r: 1,
    },
    { ty: 'tr', p: still([0, 0]), a: still([0, 0]), s: still([100, 100]), r: still(0), o: still(100) },
  ],
});
const EASE = { i: { x: [0.3, 0.3, 0.3], y: [1, 1, 1] }, o: { x: [0.5, 0.5, 0.5], y: [0, 0, 0] } };
const layer = (ind, content, x, y, middle, size, from) => ({
  ind,
  ty: 4,
  sr: 1,
  ip: 0,
  op: 90,
  st: 0,
  bm: 0,
  shapes: content,
  ks: {
    o: still(100),
    r: still(0),
    p: still([x, y, 0]),
    a: still([middle, middle, 0]),
    s: {
      a: 1,
      k: [
        { t: from, s: [0, 0, 100], ...EASE },
        { t: from + 14, s: [size * 1.12, size * 1.12, 100], ...EASE },
        { t: from + 22, s: [size, size, 100] },
      ],
    },
  },
});
const moving = (name, fill) =>
  twoTone(name)
    .map(({ d, area }) => filled(shapes(d), area ? fill : white))
    .reverse();

export const lottie = (center, left, right) => ({
  v: '5.7.0',
  fr: 30,
  ip: 0,
  op: 90,
  w: 400,
  h: 400,
  assets: [],
  layers: [
    layer(1, moving(right, red), 292, 268, 128, 46, 30),
    layer(2, moving(left, '#00C8DC'), 108, 132, 128, 46, 22),
    layer(3, moving(center, sun), 200, 200, 128, 88, 10),
    layer(4, [filled([{ ty: 'el', p: still([0, 0]), s: still([300, 300]) }], line)], 200, 200, 0, 100, 0),
  ],
});
