import { Appearance } from 'react-native';
import { PreferenceTypes } from '@/client/action-types/preferences';
import { General } from '@/client/constants/general';
import { Preferences } from '@/client/constants/preferences';
import { StoreHolder } from '@/common/store-holder';

/** Turns the phone's light or dark appearance into the device's choice of a theme. */
export const NativeThemeFollower = {
  /** Follows from now on. What changes before there is a store is read again by `configure`. */
  start(): void {
    Appearance.addChangeListener(({ colorScheme }) => NativeThemeFollower.setThemeForUser(colorScheme));
  },

  configure(): void {
    NativeThemeFollower.setThemeForUser(Appearance.getColorScheme());
  },

  setThemeForUser(colorScheme: string | null | undefined): void {
    const value = colorScheme === General.THEME.DARK ? General.THEME.DARK : General.THEME.LIGHT;
    StoreHolder.store?.dispatch({
      type: PreferenceTypes.CHANGE_NATIVE_THEME,
      data: [{ category: Preferences.CATEGORY_NATIVE_THEME, name: '', value }],
    });
  },
};
