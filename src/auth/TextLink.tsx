import type { StyleProp, TextStyle } from 'react-native';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';

export type TextLinkProps = { id: string; defaultMessage?: string; style?: StyleProp<TextStyle>; onPress: () => void };

/** A link within a sentence. */
export function TextLink({ id, defaultMessage, style, onPress }: TextLinkProps) {
  // The browser's texts can be reached by keyboard, but the toolkit's types do not know it.
  const keyboard: object = {
    tabIndex: 0,
    onKeyDown: (event: { key: string }) => {
      if (event.key === 'Enter') onPress();
    },
  };
  return (
    <Text {...keyboard} accessibilityRole="link" onPress={onPress} style={style}>
      {useIntl().formatMessage({ id, defaultMessage })}
    </Text>
  );
}
