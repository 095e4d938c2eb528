import { memo, type ReactElement } from 'react';
import { View } from 'react-native';
import type { Theme } from '@/entities/preferences/theme';
import { useIntl } from '@/i18n/IntlProvider';
import { Path, Svg } from '@/platform/svg';
import { FormattedText } from '@/ui/FormattedText';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';

export type FailedNetworkActionProps = {
  onRetry: () => void;
  theme: Theme;
  actionId?: string;
  actionDefaultMessage?: string;
  errorId?: string;
  errorDefaultMessage?: string;
};

// A cloud; eyes and mouth are holes in it.
const CLOUD = [
  'M58.5 19.2C56.9 8.3 47.7 0 36.6 0 26.8 0 18.3 6.4 15 15.5 6.6 16.4 0 23.2 0 31.4 0 40 7 47 15.7 47H57.7C65.6 47 72 40.8 72 33.1 72 25.3 66 19.4 58.5 19.2Z',
  'M27 21.5a3 3 0 1 0 0 6 3 3 0 1 0 0-6Z',
  'M45 21.5a3 3 0 1 0 0 6 3 3 0 1 0 0-6Z',
  'M26.4 38.4C28 34.7 31.7 32.3 36 32.3s8 2.4 9.6 6.1a1.5 1.5 0 0 1-2.8 1.2c-1.1-2.6-3.8-4.3-6.8-4.3s-5.7 1.7-6.8 4.3a1.5 1.5 0 0 1-2.8-1.2Z',
].join('');

/** Stands in for a list that could not be loaded. */
export const FailedNetworkAction = memo(function FailedNetworkAction({
  onRetry,
  theme,
  actionId = 'mobile.failed_network_action.retry',
  actionDefaultMessage = 'try again',
  errorId = 'mobile.failed_network_action.shortDescription',
  errorDefaultMessage = 'Messages will load when you have an internet connection or {refresh}.',
}: FailedNetworkActionProps) {
  const style = getStyleSheet(theme);
  const refresh = (
    <FormattedText
      id={actionId}
      defaultMessage={actionDefaultMessage}
      accessibilityRole="button"
      onPress={() => onRetry()}
      style={style.link}
    />
  );
  const error = { id: errorId, defaultMessage: errorDefaultMessage };
  const hasLink = useIntl().formatPieces<ReactElement>(error, { refresh }).includes(refresh);
  return (
    <View style={style.container}>
      <Svg width={76} height={76} viewBox="0 0 72 47" aria-hidden>
        <Path d={CLOUD} fillRule="evenodd" fill={changeOpacity(theme.colors.textHighlighted, 0.15)} />
      </Svg>
      <FormattedText id="mobile.failed_network_action.title" style={style.title} />
      <FormattedText {...error} values={{ refresh }} style={style.description} />
      {!hasLink && refresh}
    </View>
  );
});

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  container: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 24, paddingBottom: 100 },
  title: {
    fontSize: 20,
    fontWeight: '500',
    color: changeOpacity(colors.textHighlighted, 0.8),
    textAlign: 'center',
    marginTop: 8,
    marginBottom: 12,
  },
  description: {
    fontSize: 17,
    lineHeight: 25,
    color: changeOpacity(colors.textHighlighted, 0.4),
    textAlign: 'center',
  },
  link: { color: colors.stateInfo, fontSize: 17, lineHeight: 25 },
}));
