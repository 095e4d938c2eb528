import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { Glyph } from '@/platform/icons';
import { restOfRow } from '@/ui/layout/columns';

export interface MarkdownBlockQuoteProps {
  /** The mark stands where the quote began. */
  continue?: boolean;
  iconStyle?: StyleProp<TextStyle>;
  children: ReactNode;
}

export function MarkdownBlockQuote({ continue: isContinued, iconStyle, children }: MarkdownBlockQuoteProps) {
  return (
    <View style={styles.quote}>
      <View style={styles.mark}>
        {!isContinued && <Glyph family="fontawesome" name="quote-left" size={14} style={iconStyle} />}
      </View>
      <View style={styles.content}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  quote: { flexDirection: 'row', alignItems: 'flex-start' },
  mark: { width: 23 },
  content: restOfRow,
});
