import type { ComponentProps } from 'react';
import { Glyph } from '@/platform/icons';

export type AmbrellIconProps = Omit<ComponentProps<typeof Glyph>, 'family'>;

/** An icon of the app's own font. */
export function AmbrellIcon(props: AmbrellIconProps) {
  return <Glyph {...props} family="ambrell" />;
}
