import { memo, useEffect, useState } from 'react';
import { ActivityIndicator, type StyleProp, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import type { StoreState } from '@/store/state';
import { FormattedText } from '@/ui/FormattedText';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export type LoadMorePostsProps = {
  channelId: string;
  loadMore?: () => void;
  /** Whether all posts stand below it, and not only those near the window. */
  isAtEnd?: boolean;
  style?: StyleProp<ViewStyle>;
};

/** By then the messages of a list that opens have taken its place, where it would be seen for a moment only. */
const SPINNER_DELAY = 500;

/** Stands above the oldest post while there may be others before it. */
export const LoadMorePosts = memo(function LoadMorePosts({
  channelId,
  loadMore,
  isAtEnd = true,
  style: ownStyle,
}: LoadMorePostsProps) {
  const theme = useSelector(getTheme);
  const isLoading = useSelector((state: StoreState) => Boolean(state.views.channel.loadingPosts[channelId]));
  const [spins, spin] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => spin(true), SPINNER_DELAY);
    return () => clearTimeout(timer);
  }, []);
  const label = useIntl().formatMessage({ id: isLoading ? 'mobile.loading_posts' : 'post_info.message.show_more' });
  const style = getStyleSheet(theme);
  return (
    <Touchable
      testID="load-more-posts"
      aria-busy={isLoading}
      accessibilityLabel={label}
      onPress={() => !isLoading && loadMore?.()}
      // Whoever comes near by key loads them anyway, and others would be taken away from the newest.
      focusable={false}
      style={[style.row, restsUnseen, ownStyle]}
    >
      {isLoading ? (
        <FormattedText id="mobile.loading_posts" style={style.text} />
      ) : (
        <ActivityIndicator aria-hidden animating={spins && isAtEnd} color={theme.colors.textHighlighted} />
      )}
    </Touchable>
  );
});

/** Far from the window, where it mostly is, the spinner would keep the browser busy. The toolkit's types do not know this. */
const restsUnseen: object = { contentVisibility: 'auto' };

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { alignItems: 'center', height: 32, justifyContent: 'center', marginVertical: 16, overflow: 'hidden' },
  text: { color: colors.stateInfo, fontSize: 14, fontWeight: '500' },
}));
