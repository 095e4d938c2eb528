import { memo } from 'react';
import { ActivityIndicator, type StyleProp, View, type ViewStyle } from 'react-native';

export type LoadingProps = { size?: 'small' | 'large'; color?: string; style?: StyleProp<ViewStyle> };

export const Loading = memo(function Loading({ size = 'large', color = 'grey', style }: LoadingProps) {
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}>
      <ActivityIndicator animating size={size} color={color} style={[{ marginLeft: 3 }, style]} />
    </View>
  );
});
