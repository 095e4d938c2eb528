import { memo } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import { Glyph } from '@/platform/icons';

const FAMILIES = ['fontawesome', 'foundation', 'ion', 'material', 'community'] as const;

export type AppIconProps = {
  name: string;
  /** One of the published families; anything else means the app's own font. */
  type?: string;
  size?: number;
  /** The colour is given here. */
  style?: StyleProp<TextStyle>;
};

export const AppIcon = memo(function AppIcon({ name, type, size = 14, style }: AppIconProps) {
  const family = FAMILIES.find((known) => known === type) ?? 'ambrell';
  return <Glyph family={family} name={name} size={size} style={style} />;
});
