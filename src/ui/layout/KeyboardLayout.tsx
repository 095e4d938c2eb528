import type { Ref } from 'react';
import { View, type ViewProps } from 'react-native';

/** The frame of a page with inputs. What scrolls or stands at the foot in it makes room for the keyboard. */
export function KeyboardLayout({ style, ...rest }: ViewProps & { ref?: Ref<View> }) {
  return <View {...rest} style={[style, { position: 'relative', flex: 1 }]} />;
}
