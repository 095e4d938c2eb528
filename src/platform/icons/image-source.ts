import { glyphText, loadIconSet } from './families';
import type { Family, IconImage } from './types';

type Draw = (glyph: string, fontFamily: string, size: number, color: string) => Promise<IconImage>;

const emptyPicture = 'data:image/gif;base64,R0lGODlhAQABAAAAACH5BAEKAAEALAAAAAABAAEAAAICTAEAOw==';

/** Bars and roots wait for these pictures, so one always comes. The same arguments give the same kept picture. */
export function makeImageSource(draw: Draw) {
  const kept = new Map<string, Promise<IconImage>>();

  return (family: Family, name: string, size: number, color: string): Promise<IconImage> => {
    const key = [family, name, size, color].join('|');
    const known = kept.get(key);
    if (known) return known;
    const image = (async () => {
      try {
        const set = await loadIconSet(family);
        const glyph = glyphText(set, name);
        if (glyph) return await draw(glyph, set.fontFamily, size, color);
      } catch (error) {
        console.warn(`The icon "${name}" of ${family} could not be drawn.`, error);
        kept.delete(key);
      }
      return { uri: emptyPicture, width: size, height: size, scale: 1 };
    })();
    kept.set(key, image);
    return image;
  };
}
