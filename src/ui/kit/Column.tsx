import { View } from 'react-native';
import type { BoxProps } from '@/ui/kit/Row';

export function Column({ narrow = false, size = 8, style, ...rest }: BoxProps) {
  return (
    <View
      {...rest}
      style={[
        { flex: narrow ? undefined : 1, paddingHorizontal: size, paddingVertical: 0, flexDirection: 'column' },
        style,
      ]}
    />
  );
}
