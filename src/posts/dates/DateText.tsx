import type { ConfigType } from 'dayjs';
import { Text } from '@/platform/text';
import type { TextProps } from '@/platform/text/types';
import { inZone } from '@/posts/dates/dayjs';

export const DATE_FORMAT = 'ddd, MMM DD, YYYY';

export type DateTextProps = Omit<TextProps, 'children'> & {
  value: ConfigType;
  format?: string;
  timeZone?: string | null;
};

export function DateText({ value, format = DATE_FORMAT, timeZone, ...textProps }: DateTextProps) {
  return <Text {...textProps}>{inZone(value, timeZone).format(format)}</Text>;
}
