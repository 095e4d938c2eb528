import { useEffect, useState } from 'react';
import { useSelector } from 'react-redux';
import { secondsToString } from '@/channels/list/countdown';
import { usePreventDoubleTap } from '@/common/timing';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { isLandscape } from '@/shell/device/device';
import { openWebPage } from '@/shell/links/web-page';
import { FormattedText } from '@/ui/FormattedText';
import { paddingLeft } from '@/ui/layout/insets';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export type TournamentItemProps = {
  /** When it ends, in milliseconds. */
  description: string;
  /** The first one is its page. */
  callbackUrls: readonly string[];
};

/** A tournament with the time that is left, as a row of a list. */
export function TournamentItem({ description, callbackUrls }: TournamentItemProps) {
  const style = getStyleSheet(useSelector(getTheme));
  const side = paddingLeft(useSelector(isLandscape));
  const intl = useIntl();
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), 1000);
    return () => clearInterval(timer);
  }, []);
  const [page] = callbackUrls;
  const open = usePreventDoubleTap(() => page && openWebPage(page));
  const over = intl.formatMessage({ id: 'tournament.is_over', defaultMessage: 'Tournament has ended' });
  return (
    <Touchable onPress={open} style={[style.row, side]}>
      <FormattedText id="more_channels.tournament" defaultMessage="Tournament" numberOfLines={1} style={style.title} />
      <Text numberOfLines={1} style={style.time}>
        {secondsToString(Number.parseInt(description, 10) - now) ?? over}
      </Text>
    </Touchable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors: { textHighlighted, textMuted } }) => ({
  row: { minHeight: 80, justifyContent: 'center', paddingHorizontal: 16, gap: 4 },
  title: { fontSize: 16, fontWeight: '500', color: textHighlighted },
  time: { fontSize: 14, color: textMuted },
}));
