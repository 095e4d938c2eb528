import { createContext, type ReactNode, useContext } from 'react';
import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';
import { type FontStyle, fontFace, inheritFont } from './font';

const OuterFont = createContext<FontStyle | null>(null);

/** The style with its face, and the children, told of the font when there may be runs among them. */
export function useFont(style: StyleProp<TextStyle>, children: ReactNode): [StyleProp<TextStyle>, ReactNode] {
  const outer = useContext(OuterFont);
  const own = StyleSheet.flatten(style) ?? {};
  const font = inheritFont(outer, own);
  const inherits = outer !== null && !own.fontFamily && !own.fontWeight && !own.fontStyle;
  const fontFamily = inherits ? undefined : fontFace(font);
  const plain = children === undefined || typeof children === 'string' || typeof children === 'number';
  return [
    fontFamily ? [style, { fontFamily }] : style,
    plain ? children : <OuterFont.Provider value={font}>{children}</OuterFont.Provider>,
  ];
}
