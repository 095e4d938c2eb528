import type { ReactNode, Ref } from 'react';
import { Pressable, type PressableProps, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

export type TouchableProps = Omit<PressableProps, 'style' | 'children'> & {
  style?: StyleProp<ViewStyle>;
  /** How much of it still shows under the finger. */
  activeOpacity?: number;
  children?: ReactNode;
  ref?: Ref<View>;
};

/** Whatever is pressed: fades under the finger, is a button for screen readers, and is never too small to hit. */
export function Touchable({
  style,
  activeOpacity = 0.5,
  accessibilityRole = 'button',
  children,
  ...rest
}: TouchableProps) {
  return (
    <Pressable
      {...rest}
      accessibilityRole={accessibilityRole}
      style={({ pressed }) => [style, pressed && { opacity: activeOpacity }]}
    >
      <View style={styles.tapArea} />
      {children}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  tapArea: {
    position: 'absolute',
    top: '50%',
    left: '50%',
    width: '100%',
    height: '100%',
    minWidth: 44,
    minHeight: 44,
    transform: [{ translateX: '-50%' }, { translateY: '-50%' }],
  },
});
