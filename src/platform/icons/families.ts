import * as Font from 'expo-font';
import ambrellGlyphs from '../../../assets/fonts/ambrell-icon.json';
import type { Family } from './types';

export type IconSet = {
  fontFamily: string;
  glyphs: Record<string, number | string>;
  load(): Promise<void>;
};

type PublishedSet = {
  getRawGlyphMap(): Record<string, number | string>;
  getFontFamily(): string;
  loadFont(): Promise<void>;
};

const ambrell: IconSet = {
  fontFamily: 'ambrell-icon',
  glyphs: ambrellGlyphs,
  load: () => Font.loadAsync({ 'ambrell-icon': require('../../../assets/fonts/ambrell-icon.ttf') }),
};

// The names of the published families are long lists, so each comes when the first of its icons is drawn.
const published: Record<Exclude<Family, 'ambrell'>, () => Promise<IconSet>> = {
  fontawesome: async () => iconSet((await import('@expo/vector-icons/FontAwesome')).default),
  fontawesome5: async () => {
    const { default: set } = await import('@expo/vector-icons/FontAwesome5');
    return iconSet(set.StyledIconSet('solid'));
  },
  foundation: async () => iconSet((await import('@expo/vector-icons/Foundation')).default),
  ion: async () => withOlderNames(iconSet((await import('@expo/vector-icons/Ionicons')).default)),
  material: async () => iconSet((await import('@expo/vector-icons/MaterialIcons')).default),
  community: async () => iconSet((await import('@expo/vector-icons/MaterialCommunityIcons')).default),
};

function iconSet(set: PublishedSet): IconSet {
  return { fontFamily: set.getFontFamily(), glyphs: set.getRawGlyphMap(), load: () => set.loadFont() };
}

/** The set once had its icons twice, for the two kinds of phones, and some under other names. */
function withOlderNames(set: IconSet): IconSet {
  const { glyphs } = set;
  const older = Object.entries(glyphs).flatMap(([name, glyph]) => [
    [`md-${name}`, glyph],
    [`ios-${name}`, glyph],
  ]);
  const renamed = { 'md-more': glyphs['ellipsis-vertical'], 'md-arrow-round-up': glyphs['arrow-up'] };
  return { ...set, glyphs: { ...Object.fromEntries(older), ...renamed, ...glyphs } };
}

const LONGEST_LOAD = 12_000;
const RETRY_TIME = 3000;
const LONGEST_RETRY_TIME = 60_000;

const wait = (time: number) => new Promise((resolve) => setTimeout(resolve, time));

const ready = new Map<Family, IconSet>();
const underway = new Map<Family, Promise<IconSet>>();

/** The family if its names and its font are there, so that an icon can be drawn at once. */
export function getIconSet(family: Family): IconSet | undefined {
  if (!ready.has(family) && family === 'ambrell' && Font.isLoaded(ambrell.fontFamily)) ready.set(family, ambrell);
  return ready.get(family);
}

let lastFont: Promise<unknown> = Promise.resolve();

const pageFonts = typeof document === 'undefined' ? undefined : document.fonts;

const hasFont = (fontFamily: string, wanted: FontFaceLoadStatus): boolean =>
  [...(pageFonts ?? [])].some(({ family, status }) => status === wanted && family.replace(/["']/g, '') === fontFamily);

/** One font after another: in Firefox each that is added breaks off those that are under way. */
async function loadFont(set: IconSet): Promise<void> {
  const load = lastFont.then(async () => {
    // Each font that is added brings back those that were taken from the page, and they may have failed once more.
    if (hasFont(set.fontFamily, 'error')) await Font.unloadAsync(set.fontFamily);
    await set.load();
  });
  lastFont = load.catch(() => {});
  try {
    await load;
    if (!pageFonts) return;
    // One that was too slow for an earlier try counts as loaded while it is still on its way. Safari may forget to tell when
    // it is there, if other fonts come or go meanwhile.
    const font = `12px "${set.fontFamily}"`;
    await Promise.race([pageFonts.load(font), wait(LONGEST_LOAD)]);
    if (!pageFonts.check(font)) throw new Error('The font takes too long.');
  } catch (error) {
    // The page never asks again for a font that it knows and could not have, and draws boxes. A Firefox that lets no font in
    // knows none: it keeps the boxes, as each further try would hold up the screens that wait for an icon.
    if (pageFonts?.size && !hasFont(set.fontFamily, 'loading')) await Font.unloadAsync(set.fontFamily);
    throw error;
  }
}

export function loadIconSet(family: Family): Promise<IconSet> {
  const known = underway.get(family);
  if (known) return known;
  const load = (async () => {
    const set = family === 'ambrell' ? ambrell : await published[family]();
    await loadFont(set);
    ready.set(family, set);
    return set;
  })();
  underway.set(family, load);
  // The next icon tries again.
  load.catch(() => underway.delete(family));
  return load;
}

/** Ends early when the device is connected again. The phone's app brings its fonts along. */
const waitForLine = (longest: number) =>
  new Promise<void>((resolve) => {
    const end = () => {
      if (pageFonts) window.removeEventListener('online', end);
      resolve();
    };
    if (pageFonts) window.addEventListener('online', end);
    setTimeout(end, longest);
  });

const awaited = new Map<Family, Promise<void>>();

/** Tries until the line holds, less often where a browser lets no font in: each try lays out the whole page. */
async function tryUntilLoaded(family: Family, retryTime = RETRY_TIME): Promise<void> {
  try {
    await loadIconSet(family);
  } catch (error) {
    console.warn(`The icons of ${family} could not be loaded.`, error);
    await waitForLine(retryTime);
    await tryUntilLoaded(family, Math.min(retryTime * 1.5, LONGEST_RETRY_TIME));
  }
}

export function keepLoadingIconSet(family: Family): Promise<void> {
  const load = awaited.get(family) ?? tryUntilLoaded(family);
  awaited.set(family, load);
  return load;
}

// Bars, tabs and most controls draw from the app's own font, so it comes before those of the texts.
void keepLoadingIconSet('ambrell');

const warned = new Set<string>();

/** The character to draw for a name; a name of one character stands for itself. Warns once of an unknown name. */
export function glyphText(set: IconSet, name: string): string {
  const glyph = Object.hasOwn(set.glyphs, name) ? set.glyphs[name] : undefined;
  if (glyph !== undefined) return typeof glyph === 'number' ? String.fromCodePoint(glyph) : glyph;
  if ([...name].length === 1) return name;
  const key = `${set.fontFamily} ${name}`;
  if (!warned.has(key)) {
    warned.add(key);
    console.warn(`There is no icon "${name}" in ${set.fontFamily}.`);
  }
  return '';
}
