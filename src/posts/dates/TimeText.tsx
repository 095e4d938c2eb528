import type { ReactNode } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { Text } from '@/platform/text';
import { inZone } from '@/posts/dates/dayjs';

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
  const text = inZone(value, timeZone).format(timeFormat(hour12));
  return children ? children(text) : <Text style={style}>{text}</Text>;
}
