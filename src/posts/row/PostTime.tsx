import type { Theme } from '@/entities/preferences/theme';
import { useIsOnPicture } from '@/posts/parts/OnPicture';
import type { Clock } from '@/ui/dates/clock';
import { DATE_FORMAT, DateText } from '@/ui/dates/DateText';
import { TimeText, timeFormat } from '@/ui/dates/TimeText';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

type PostTimeProps = { value: number; clock: Clock; isOwnerPost: boolean; showFullDate?: boolean; theme: Theme };

/** When a post was written, on the user's own clock. */
export function PostTime({ value, clock, isOwnerPost, showFullDate, theme }: PostTimeProps) {
  const style = getStyleSheet(theme);
  const isOnPicture = useIsOnPicture();
  const textStyle = isOnPicture ? style.onPicture : isOwnerPost ? style.own : style.others;
  return showFullDate ? (
    <DateText
      value={value}
      timeZone={clock.timeZone}
      format={`${DATE_FORMAT} ${timeFormat(clock.hour12)}`}
      style={textStyle}
    />
  ) : (
    <TimeText value={value} {...clock} style={textStyle} />
  );
}

const time = { fontSize: 12, fontWeight: '500', marginRight: 2, marginTop: 5, textAlign: 'right' } as const;

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  own: { ...time, color: changeOpacity(colors.absoluteLight, 0.63) },
  others: { ...time, color: changeOpacity(colors.textDisabled, 0.63) },
  onPicture: { ...time, marginRight: 0, marginTop: 0, color: colors.textHighlighted },
}));
