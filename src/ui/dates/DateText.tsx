import type { ConfigType } from 'dayjs';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import type { TextProps } from '@/platform/text/types';
import { inZone } from '@/ui/dates/dayjs';

export const DATE_FORMAT = 'ddd, MMM DD, YYYY';

export type DateTextProps = Omit<TextProps, 'children'> & {
  value: ConfigType;
  format?: string;
  timeZone?: string | null;
};

export function DateText({ value, format = DATE_FORMAT, timeZone, ...textProps }: DateTextProps) {
  // Another language has other names for days and for the halves of a day.
  useIntl();
  return <Text {...textProps}>{inZone(value, timeZone).format(format)}</Text>;
}
