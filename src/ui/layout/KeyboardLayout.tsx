import type { Ref } from 'react';
import { View, type ViewProps } from 'react-native';

/** The frame of a page with inputs. Android and the browser make room for the keyboard themselves. */
export function KeyboardLayout({ style, ...rest }: ViewProps & { ref?: Ref<View> }) {
  return <View {...rest} style={[style, { position: 'relative', flex: 1 }]} />;
}
