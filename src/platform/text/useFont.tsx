import { createContext, type ReactNode, useContext } from 'react';
import { Platform, type StyleProp, StyleSheet, type TextStyle } from 'react-native';
import { type FontStyle, fontFace, inheritFont } from './font';

const OuterFont = createContext<FontStyle | null>(null);

/** The style with its face, and the children, told of the font when there may be runs among them. */
export function useFont(style: StyleProp<TextStyle>, children: ReactNode): [StyleProp<TextStyle>, ReactNode] {
  const outer = useContext(OuterFont);
  const own = StyleSheet.flatten(style) ?? {};
  const font = inheritFont(outer, own);
  const inherits = outer !== null && !own.fontFamily && !own.fontWeight && !own.fontStyle;
  const drawn = inherits ? undefined : toDrawnFont(fontFace(font), font.fontFamily);
  const plain = children === undefined || typeof children === 'string' || typeof children === 'number';
  return [
    drawn ? [style, drawn] : style,
    plain ? children : <OuterFont.Provider value={font}>{children}</OuterFont.Provider>,
  ];
}

function toDrawnFont(face: string | undefined, family: string | undefined): TextStyle | undefined {
  const file = face ?? family;
  // Until the font has come the browser would take one with serifs.
  if (Platform.OS === 'web') return file ? { fontFamily: `${file}, sans-serif` } : undefined;
  // For a bold or slanted text the phone looks for a further file, finds none and draws in a font of its own.
  return file?.includes('-') ? { fontFamily: file, fontWeight: 'normal', fontStyle: 'normal' } : undefined;
}
