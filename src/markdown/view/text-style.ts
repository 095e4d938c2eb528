import type { StyleProp, TextStyle, ViewStyle } from 'react-native';

/** Styles by the type of node whose text they are for, and a few by other names. */
export type TextStyles = Readonly<Record<string, StyleProp<TextStyle>>>;

export type BlockStyles = {
  adjacentParagraph?: StyleProp<ViewStyle>;
  horizontalRule?: StyleProp<ViewStyle>;
  quoteBlockIcon?: StyleProp<TextStyle>;
  [heading: `heading${string}`]: StyleProp<TextStyle>;
};

/** The base, then the style of every node around the text; what stands further in wins. */
export function computeTextStyle(
  base: StyleProp<TextStyle>,
  context: readonly string[],
  textStyles: TextStyles,
): StyleProp<TextStyle> {
  const styles = [base];
  for (const name of context) {
    if (textStyles[name]) styles.push(textStyles[name]);
  }
  return styles.length === 1 ? base : styles;
}
