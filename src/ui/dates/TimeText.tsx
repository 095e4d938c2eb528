import type { ReactNode } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { inZone } from '@/ui/dates/dayjs';

export type TimeTextProps = {
  value: Date | number;
  timeZone?: string | null;
  hour12?: boolean;
  style?: StyleProp<TextStyle>;
  /** Draws the text in its own way. */
  children?: (time: string) => ReactNode;
};

export const timeFormat = (hour12?: boolean): string => (hour12 ? 'hh:mm A' : 'HH:mm');

export function TimeText({ value, timeZone, hour12, style, children }: TimeTextProps) {
  // Another language has other names for days and for the halves of a day.
  useIntl();
  const text = inZone(value, timeZone).format(timeFormat(hour12));
  return children ? children(text) : <Text style={style}>{text}</Text>;
}
