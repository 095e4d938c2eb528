import { createContext, type ReactNode, useContext } from 'react';
import { Platform, type StyleProp, StyleSheet, type TextStyle } from 'react-native';
import { type FontStyle, fontFace, inheritFont } from './font';

// Until the font has come the browser would take one with serifs.
const fallback = Platform.OS === 'web' ? ', sans-serif' : '';

const OuterFont = createContext<FontStyle | null>(null);

/** The style with its face, and the children, told of the font when there may be runs among them. */
export function useFont(style: StyleProp<TextStyle>, children: ReactNode): [StyleProp<TextStyle>, ReactNode] {
  const outer = useContext(OuterFont);
  const own = StyleSheet.flatten(style) ?? {};
  const font = inheritFont(outer, own);
  const inherits = outer !== null && !own.fontFamily && !own.fontWeight && !own.fontStyle;
  const face = inherits ? undefined : fontFace(font);
  const plain = children === undefined || typeof children === 'string' || typeof children === 'number';
  return [
    face ? [style, { fontFamily: face + fallback }] : style,
    plain ? children : <OuterFont.Provider value={font}>{children}</OuterFont.Provider>,
  ];
}
