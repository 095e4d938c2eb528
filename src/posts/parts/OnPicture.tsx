import { createContext, type ReactNode, useContext } from 'react';
import { View } from 'react-native';
import type { Theme } from '@/entities/preferences/theme';
import type { MaybeSize } from '@/ui/images/image-sizing';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';

const IsOnPicture = createContext(false);

/** Whether a text stands on a picture, on a ground of its own. */
export const useIsOnPicture = (): boolean => useContext(IsOnPicture);

/** Whether the time has room on a picture that is drawn so large. */
export const hasRoomForTime = ({ width, height }: MaybeSize): boolean => !width || (width >= 90 && height >= 40);

/** Puts the time of a post into the corner of its pictures, and close to the edge of small ones. */
export function OnPicture({ theme, isSmall, children }: { theme: Theme; isSmall?: boolean; children: ReactNode }) {
  const style = getStyleSheet(theme);
  return (
    <IsOnPicture.Provider value>
      <View style={[style.ground, isSmall && style.atEdge]}>{children}</View>
    </IsOnPicture.Provider>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  ground: {
    position: 'absolute',
    right: 16,
    bottom: 8,
    borderRadius: 2,
    paddingHorizontal: 2,
    backgroundColor: colors.textDisabled,
    pointerEvents: 'none',
  },
  atEdge: { right: 2, bottom: 2 },
}));
