import type { ComponentProps } from 'react';
import type { TextStyle } from 'react-native';
import { themes } from '@/entities/preferences/theme';
import { Text as PlatformText } from '@/platform/text';

const WEIGHTS = { normal: '400', bold: '700', black: '900' } as const;

export type TextProps = ComponentProps<typeof PlatformText> &
  Pick<TextStyle, 'fontSize' | 'fontStyle'> & {
    fontFamily?: keyof typeof WEIGHTS;
    color?: string;
    textAlign?: 'center' | 'left' | 'right';
  };

/** A text that keeps its size, whatever the system's font size. A style of its own replaces the other settings. */
export function Text({
  fontFamily,
  color = themes.default.colors.textMuted,
  fontSize,
  fontStyle,
  textAlign,
  ...rest
}: TextProps) {
  return (
    <PlatformText
      adjustsFontSizeToFit={false}
      allowFontScaling={false}
      style={{ fontWeight: fontFamily && WEIGHTS[fontFamily], fontSize, color, textAlign, fontStyle }}
      {...rest}
    />
  );
}
