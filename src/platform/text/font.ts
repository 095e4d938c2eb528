import type { TextStyle } from 'react-native';

export type FontStyle = Pick<TextStyle, 'fontFamily' | 'fontWeight' | 'fontStyle'>;

const textFamily = 'Roboto';

// Roboto comes with six weights; the others take a neighbour.
const faceWords: Record<string, string> = {
  '100': 'Thin',
  '200': 'Light',
  '300': 'Light',
  '400': 'Regular',
  normal: 'Regular',
  '500': 'Medium',
  '600': 'Bold',
  '700': 'Bold',
  bold: 'Bold',
  '800': 'Black',
  '900': 'Black',
};

/** The font file for a style, or undefined when the style names a family of its own. */
export function fontFace({ fontFamily, fontWeight = '400', fontStyle }: FontStyle): string | undefined {
  if (fontFamily !== undefined && fontFamily !== textFamily) return undefined;
  const italic = fontStyle === 'italic' ? 'Italic' : '';
  return `${textFamily}-${faceWords[String(fontWeight)] ?? 'Regular'}${italic}`;
}

/** What a text tells the runs inside it; the run's own keys win. */
export function inheritFont(outer: FontStyle | null, own: FontStyle): FontStyle {
  return {
    fontFamily: own.fontFamily ?? outer?.fontFamily,
    fontWeight: own.fontWeight ?? outer?.fontWeight,
    fontStyle: own.fontStyle ?? outer?.fontStyle,
  };
}
