import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Easing, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { inBrowser } from '@/ui/touch/environment';

const DISTANCE = 99;
const DURATION = 200;

type FadingBarProps = {
  isShown: boolean;
  edge: 'top' | 'bottom';
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/** A bar over the files, which leaves by its edge of the screen and takes its buttons along. */
export function FadingBar({ isShown, edge, style, children }: FadingBarProps) {
  const [place] = useState(() => new Animated.Value(isShown ? 1 : 0));
  const [isDrawn, setDrawn] = useState(isShown);

  useEffect(() => {
    if (isShown) setDrawn(true);
    const move = Animated.timing(place, {
      toValue: isShown ? 1 : 0,
      duration: DURATION,
      easing: Easing.inOut(Easing.quad),
      useNativeDriver: !inBrowser,
    });
    move.start(({ finished }) => finished && !isShown && setDrawn(false));
    return () => move.stop();
  }, [place, isShown]);

  if (!isShown && !isDrawn) return null;
  const away = edge === 'top' ? -DISTANCE : DISTANCE;
  const translateY = place.interpolate({ inputRange: [0, 1], outputRange: [away, 0] });
  return (
    <Animated.View
      style={[
        styles.bar,
        styles[edge],
        isShown ? styles.open : styles.closed,
        style,
        { opacity: place, transform: [{ translateY }] },
      ]}
    >
      {children}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  bar: { position: 'absolute', left: 0, right: 0 },
  top: { top: 0 },
  bottom: { bottom: 0 },
  open: { pointerEvents: 'box-none' },
  closed: { pointerEvents: 'none' },
});
