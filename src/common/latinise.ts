// Letters that Unicode does not take apart, and the title-case pairs, of which only the capital letter stays.
const FORMS = {
  A: 'ȺᴀⱯ',
  a: 'ɐᶏẚⱥ',
  AA: 'Ꜳ',
  aa: 'ꜳ',
  AE: 'ÆǢǼᴁ',
  ae: 'æǣǽᴂ',
  AO: 'Ꜵ',
  ao: 'ꜵ',
  AU: 'Ꜷ',
  au: 'ꜷ',
  AV: 'ꜸꜺ',
  av: 'ꜹꜻ',
  AY: 'Ꜽ',
  ay: 'ꜽ',
  B: 'ƁƂɃʙᴃ',
  b: 'ƀƃɓᵬᶀ',
  C: 'ƇȻᴄꜾ',
  c: 'ƈȼɕↄꜿ',
  D: 'ĐƊƋᴅꝹǅǲ',
  d: 'đƌȡɖɗᵭᶁᶑꝺ',
  E: 'ƎƐɆᴇⱻ',
  e: 'ǝɇɘɛᶒᶓⱸ',
  ET: 'Ꝫ',
  et: 'ꝫ',
  F: 'ƑꜰꝻ',
  f: 'ƒᵮᶂꝼ',
  G: 'ƓǤɢʛꝽ',
  g: 'ǥɠɡᵷᵹᶃ',
  H: 'ĦʜⱧ',
  h: 'ħɥɦʮʯⱨ',
  hv: 'ƕ',
  I: 'Ɨɪ',
  i: 'ıɨᴉᶖ',
  IS: 'Ꝭ',
  is: 'ꝭ',
  J: 'Ɉᴊ',
  j: 'ȷɉɟʄʝ',
  K: 'ƘᴋⱩꝀꝂꝄ',
  k: 'ƙʞᶄⱪꝁꝃꝅ',
  L: 'ĿŁȽʟᴌⱠⱢꝈꞀǈ',
  l: 'ŀłƚȴɫɬɭᶅⱡꝉꞁ',
  M: 'ƜᴍⱮ',
  m: 'ɯɰɱᵯᶆ',
  N: 'ƝȠɴᴎǋ',
  n: 'ƞȵɲɳᵰᶇ',
  O: 'ØƆƟǾᴏᴐꝊꝌ',
  o: 'øǿɔɵᴑᴓᶗⱺꝋꝍ',
  OE: 'Œɶ',
  oe: 'œᴔ',
  OI: 'Ƣ',
  oi: 'ƣ',
  OO: 'Ꝏ',
  oo: 'ꝏ',
  OU: 'Ȣᴕ',
  ou: 'ȣ',
  P: 'ƤᴘⱣꝐꝒꝔ',
  p: 'ƥᵱᵽᶈꝑꝓꝕ',
  Q: 'ꝖꝘ',
  q: 'ɋʠꝗꝙ',
  R: 'ɌʀʁᴙᴚⱤꞂ',
  r: 'ɍɹɺɻɼɽɾɿᵲᵳᶉⱹꞃ',
  S: 'ꜱꞄ',
  s: 'ȿʂᵴᶊẜẝꞅ',
  SS: 'ẞ',
  ss: 'ß',
  T: 'ŦƬƮȾᴛꞆ',
  t: 'ŧƫƭȶʇʈᵵⱦꞇ',
  th: 'ᵺ',
  TZ: 'Ꜩ',
  tz: 'ꜩ',
  U: 'ᴜ',
  u: 'ᴝᶙ',
  ue: 'ᵫ',
  um: 'ꝸ',
  V: 'ƲɅᴠꝞ',
  v: 'ʋʌᶌⱱⱴꝟ',
  VY: 'Ꝡ',
  vy: 'ꝡ',
  W: 'ᴡⱲ',
  w: 'ʍⱳ',
  x: 'ᶍ',
  Y: 'ƳɎʏỾ',
  y: 'ƴɏʎỿ',
  Z: 'ƵȤᴢⱫ',
  z: 'ƶȥɀʐʑᵶᶎⱬ',
};

const PLAIN_BY_FORM: ReadonlyMap<string, string> = new Map(
  Object.entries(FORMS).flatMap(([plain, forms]) => [...forms].map((form) => [form, plain] as const)),
);

// The Latin blocks, and the subscripts and ligatures that are letters of words.
const LATIN = /[\u0080-\u024F\u1E00-\u1EFF\u2C60-\u2C7F\uA720-\uA7FFﬀﬁﬂﬃﬄﬆ]/;
const SUBSCRIPTS = 'ₐₑₒₓᵢⱼᵣᵤᵥ';
const RAISED = /[ªº]|\p{Lm}/u;

/** The plain letters of a Latin letter, or the character itself. */
export function map(character: string): string {
  const known = PLAIN_BY_FORM.get(character);
  if (known) return known;
  const isLetter = LATIN.test(character) && !RAISED.test(character);
  if (!isLetter && !SUBSCRIPTS.includes(character)) return character;
  const plain = character.normalize('NFKD').replace(/\p{M}/gu, '');
  return /^[A-Za-z]+$/.test(plain) ? plain : character;
}

/** Writes accented and other modified Latin letters as plain ones: "Łódź" becomes "Lodz". */
export const latinise = (text: string): string => text.replace(/[^A-Za-z0-9]/g, map);
