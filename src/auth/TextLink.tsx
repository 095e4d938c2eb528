import type { StyleProp, TextStyle } from 'react-native';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';

export type TextLinkProps = {
  id: MessageId;
  defaultMessage?: string;
  style?: StyleProp<TextStyle>;
  onPress: () => void;
};

/** A link within a sentence. */
export function TextLink({ id, defaultMessage, style, onPress }: TextLinkProps) {
  return (
    <Text accessibilityRole="link" onPress={onPress} style={style}>
      {useIntl().formatMessage({ id, defaultMessage })}
    </Text>
  );
}
