import { useEffect, useRef } from 'react';
import { type ImageStyle, StyleSheet, type TextStyle, type ViewStyle } from 'react-native';
import { getConfig } from '@/entities/general/selectors';
import type { Theme } from '@/entities/preferences/theme';
import { useIntl } from '@/i18n/IntlProvider';
import { mergeOptions } from '@/platform/navigation';
import type { StoreState } from '@/store/state';
import { isLightColor, makeStyleFromTheme } from '@/ui/theme/colors';

// The colours themselves stand in `client/constants/preferences.ts`.
export { blendColors, changeOpacity } from '@/ui/theme/colors';

/** A component's style function: it makes a new style sheet only for another theme. */
export const makeStyleSheetFromTheme = <T extends Record<string, ViewStyle | TextStyle | ImageStyle>>(
  build: (theme: Theme) => T,
): ((theme: Theme) => T) => makeStyleFromTheme((theme) => StyleSheet.create(build(theme)));

export const concatStyles = <T>(...styles: T[]): T[] => styles;

// Their bars come with a back button of another colour.
const OWN_BACK_BUTTON = new Set([
  'AddReaction',
  'ChannelInfo',
  'ClientUpgrade',
  'CreateChannel',
  'EditPost',
  'ErrorTeamsList',
  'MoreChannels',
  'MoreDirectMessages',
  'Permalink',
  'SelectTeam',
  'Settings',
  'TermsOfService',
  'UserProfile',
]);

/** Colours the bars of a screen, also of one that lies under others. */
export function setNavigatorStyles(componentId: string, { colors }: Theme): void {
  const { layoutTop, textHighlighted } = colors;
  mergeOptions(componentId, {
    topBar: {
      title: { color: textHighlighted },
      background: { color: layoutTop },
      leftButtonColor: textHighlighted,
      rightButtonColor: textHighlighted,
      ...(!OWN_BACK_BUTTON.has(componentId) && { backButton: { color: textHighlighted } }),
    },
    layout: { backgroundColor: layoutTop, componentBackgroundColor: layoutTop },
    bottomTabs: { backgroundColor: layoutTop },
  });
}

/** Recolours and renames the bars of the calling screen when theme or language change while it is open. */
export function useNavigatorStyles(componentId: string, theme: Theme): void {
  const accessibilityLabel = useIntl().formatMessage({ id: 'mobile.rate.back' });
  const last = useRef({ theme, accessibilityLabel });
  useEffect(() => {
    const before = last.current;
    last.current = { theme, accessibilityLabel };
    if (before.theme !== theme) setNavigatorStyles(componentId, theme);
    if (before.accessibilityLabel !== accessibilityLabel) {
      mergeOptions(componentId, { topBar: { backButton: { accessibilityLabel } } });
    }
  }, [componentId, theme, accessibilityLabel]);
}

export const isThemeSwitchingEnabled = (state: StoreState): boolean => getConfig(state).EnableThemeSelection === 'true';

/** For `keyboardAppearance` of text inputs. */
export const getKeyboardAppearanceFromTheme = ({ colors }: Theme): 'light' | 'dark' =>
  isLightColor(colors.absoluteLight) ? 'light' : 'dark';
