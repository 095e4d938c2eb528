import { type StyleProp, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import type { TextProps } from '@/platform/text/types';
import { getMoveToZone } from '@/ui/dates/clock';
import { DateText } from '@/ui/dates/DateText';
import { isToday, isYesterday } from '@/ui/dates/days';
import { useToday } from '@/ui/dates/useToday';
import { FormattedText } from '@/ui/FormattedText';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

type DateSeparatorTextProps = Omit<TextProps, 'children' | 'id'> & { value: number };

/** The day is one of the user's own zone, and so is "today". */
export function DateSeparatorText({ value, ...textProps }: DateSeparatorTextProps) {
  const today = useToday();
  if (isToday(value, today)) return <FormattedText id="date_separator.today" {...textProps} />;
  if (isYesterday(value, today)) return <FormattedText id="date_separator.yesterday" {...textProps} />;
  return <DateText value={value} {...textProps} />;
}

export type DateSeparatorProps = {
  date: number;
  /**
   * Set where the date is the time of a post. The lists of a channel give the midnight of a day that is already one of
   * the user's own zone.
   */
  isPostTime?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** Names the day of the posts below it. */
export function DateSeparator({ date, isPostTime = false, style: ownStyle }: DateSeparatorProps) {
  const style = getStyleSheet(useSelector(getTheme));
  const moveToZone = useSelector(getMoveToZone);
  return (
    <View style={[style.row, ownStyle]}>
      <View style={style.box}>
        <DateSeparatorText value={isPostTime ? moveToZone(date) : date} style={style.text} />
      </View>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { alignItems: 'center', flexDirection: 'row', height: 28, justifyContent: 'center', marginTop: 8 },
  box: { marginHorizontal: 15 },
  text: { color: colors.textHighlighted, fontSize: 14, fontWeight: '500' },
}));
