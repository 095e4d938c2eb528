// Makes every picture, font and animation of the app and of the local server. The results are committed,
// so that this only needs to run when something here or in assets/source has changed.
import fs from 'node:fs';
import path from 'node:path';
import * as fontkit from 'fontkit';
import sharp from 'sharp';
import subsetFont from 'subset-font';
import { iconFont } from '../assets/source/draw.mjs';
import { ANIMATIONS, PICTURES, SERVER_GIFS, SERVER_PICTURES } from '../assets/source/pictures.mjs';

const write = (file, data) => {
  fs.mkdirSync(path.dirname(file), { recursive: true });
  fs.writeFileSync(file, data);
};
const json = (file) => JSON.parse(fs.readFileSync(file, 'utf8'));

async function draw(svg, scale, file) {
  const picture = sharp(Buffer.from(svg), { density: 72 * scale });
  if (file.endsWith('.jpg')) return picture.flatten({ background: '#FFFFFF' }).jpeg({ quality: 88 }).toBuffer();
  return picture.png({ palette: true, quality: 92 }).toBuffer();
}

async function pictures() {
  for (const [file, svg] of Object.entries(PICTURES)) {
    for (const scale of [1, 2, 3]) {
      const name = scale === 1 ? file : file.replace(/(\.\w+)$/, `@${scale}x$1`);
      write(`assets/images/${name}`, await draw(svg, scale, file));
    }
  }
  write('public/icon.png', await draw(PICTURES['launcher.png'], 1 / 8, 'icon.png'));
  for (const [file, svg] of Object.entries(SERVER_PICTURES)) write(`server/assets/${file}`, await draw(svg, 2, file));
  for (const [file, frames] of Object.entries(SERVER_GIFS)) {
    const images = await Promise.all(frames.map((frame) => sharp(Buffer.from(frame)).png().toBuffer()));
    write(
      `server/assets/${file}`,
      await sharp(images, { join: { animated: true } })
        .gif({ delay: frames.map(() => 400) })
        .toBuffer(),
    );
  }
  for (const [file, animation] of Object.entries(ANIMATIONS))
    write(`assets/animations/${file}`, JSON.stringify(animation));
}

const ROBOTO = { Thin: 100, Light: 300, Regular: 400, Medium: 500, Bold: 700, Black: 900 };

async function fonts() {
  const glyphs = json('assets/source/icon-font.json');
  write('assets/fonts/ambrell-icon.ttf', await iconFont(glyphs));
  const map = Object.fromEntries(glyphs.map(({ name, codePoint }) => [name, Number.parseInt(codePoint, 16)]));
  write('assets/fonts/ambrell-icon.json', `${JSON.stringify(map, null, 2)}\n`);

  const packages = 'node_modules/@expo-google-fonts';
  /** Leaves out what no phone makes use of, hints for coarse screens above all, and letters that are not in the text. */
  const reduce = async (from, to, text) => {
    const font = fs.readFileSync(`${packages}/${from}.ttf`);
    const kept = text ?? String.fromCodePoint(...fontkit.create(font).characterSet);
    const options = { targetFormat: 'sfnt', noHinting: true, noLayoutClosure: true };
    write(`assets/fonts/${to}.ttf`, await subsetFont(font, kept, options));
  };
  const letters = (from, to) => String.fromCodePoint(...Array.from({ length: to - from }, (_, index) => from + index));
  const latin = `–—‘’“”…•€${letters(0x20, 0x180)}`;

  // People write in all of its letters.
  for (const [face, weight] of Object.entries(ROBOTO)) {
    await reduce(`roboto/${weight}${face}/Roboto_${weight}${face}`, `Roboto-${face}`);
    await reduce(`roboto/${weight}${face}_Italic/Roboto_${weight}${face}_Italic`, `Roboto-${face}Italic`);
  }
  // Only the first screen is set in this one, in the languages of the app.
  const european = latin + letters(0x400, 0x530);
  await reduce('fira-sans/800ExtraBold/FiraSans_800ExtraBold', 'FiraSans-ExtraBold', european);
  await reduce('fira-sans/400Regular/FiraSans_400Regular', 'FiraSans-Regular', european);
  for (const family of ['roboto', 'fira-sans', 'noto-sans-jp'])
    write(`assets/fonts/LICENSE-${family}.txt`, fs.readFileSync(`${packages}/${family}/LICENSE_FONT`));

  // Latin, kana and the kanji of everyday texts; the whole font has 5 MB.
  const decoder = new TextDecoder('euc-jp');
  let text = latin;
  for (let row = 1; row <= 47; row++) {
    if (row > 8 && row < 16) continue;
    for (let cell = 1; cell < 95; cell++)
      text += decoder.decode(Uint8Array.of(160 + row, 160 + cell)).replace('\uFFFD', '');
  }
  await reduce('noto-sans-jp/700Bold/NotoSansJP_700Bold', 'NotoSansJP-Bold', text);
}

const CATEGORIES = {
  'Smileys & Emotion': 'people',
  'People & Body': 'people',
  'Animals & Nature': 'nature',
  'Food & Drink': 'foods',
  Activities: 'activity',
  'Travel & Places': 'places',
  Objects: 'objects',
  Symbols: 'symbols',
  Flags: 'flags',
};

/** Many phones have no pictures for newer ones. */
const NEWEST_EMOJIS = 15.1;

/** By category, each emoji as [code points, name, further names …]. */
function emojis() {
  const table = {};
  const all = json('node_modules/emoji-datasource/emoji.json').filter(
    (emoji) => CATEGORIES[emoji.category] && Number(emoji.added_in) <= NEWEST_EMOJIS,
  );
  for (const emoji of all.sort((a, b) => a.sort_order - b.sort_order)) {
    const category = CATEGORIES[emoji.category];
    table[category] ??= [];
    table[category].push([emoji.image.slice(0, -4), ...emoji.short_names]);
  }
  write('src/common/emojis.json', JSON.stringify(table));
}

/** Each type of file with its extensions, under the part of its name before the slash. */
function mimeTypes() {
  const table = {};
  for (const [type, { extensions }] of Object.entries(json('node_modules/mime-db/db.json'))) {
    if (!extensions?.length) continue;
    const [group, name] = type.split('/');
    table[group] ??= {};
    table[group][name] = extensions.join(' ');
  }
  write('src/common/mime-types.json', `${JSON.stringify(table, null, 2)}\n`);
}

await pictures();
await fonts();
emojis();
mimeTypes();
console.log('The pictures, fonts, animations and the tables of emojis and file types are made.');
