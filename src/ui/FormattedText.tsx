import { type ComponentProps, createElement, type ReactElement } from 'react';
import type { MessageDescriptor, MessageValue } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';

export type FormattedTextProps = Omit<ComponentProps<typeof Text>, 'children' | 'id'> &
  MessageDescriptor & {
    /** Elements, such as pressable texts, are drawn where their placeholders stand. */
    values?: Readonly<Record<string, MessageValue | ReactElement>>;
  };

export function FormattedText({ id, defaultMessage = '', values, ...textProps }: FormattedTextProps) {
  const pieces = useIntl().formatPieces<ReactElement>({ id, defaultMessage }, values);
  // Passed one by one, the pieces need no keys.
  return createElement(Text, textProps, ...pieces);
}
