import type { ComponentType } from 'react';
import type { StyleProp, TextStyle } from 'react-native';

export type Family = 'ambrell' | 'fontawesome' | 'fontawesome5' | 'foundation' | 'ion' | 'material' | 'community';

/** A glyph drawn into a picture. Serves as the source of an image and as an icon in the bars. */
export type IconImage = { uri: string; width: number; height: number; scale: number };

export type GlyphProps = {
  family: Family;
  name: string;
  size?: number;
  color?: string;
  style?: StyleProp<TextStyle>;
  testID?: string;
};

export type IconsModule = {
  Glyph: ComponentType<GlyphProps>;
  /** Never rejects: a name that the family lacks gives an empty picture and one warning. */
  getImageSource(family: Family, name: string, size: number, color: string): Promise<IconImage>;
  /** Resolves when the family's icons can be drawn, however often the line breaks off until then. */
  keepLoadingIconSet(family: Family): Promise<void>;
};
