import { type ReactNode, useEffect, useState } from 'react';
import { Animated, Easing, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { inBrowser } from '@/ui/touch/environment';
import { isOnButton } from '@/ui/touch/focus';

const DISTANCE = 99;
const DURATION = 200;

type FadingBarProps = {
  isShown: boolean;
  edge: 'top' | 'bottom';
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
};

/**
 * A bar over the files, which leaves by its edge of the screen and takes its buttons along. It stays while somebody is on
 * one of them by key.
 */
export function FadingBar({ isShown: isWanted, edge, style, children }: FadingBarProps) {
  const [isHeld, setHeld] = useState(false);
  const isShown = isWanted || isHeld;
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
      onFocus={() => setHeld(isOnButton())}
      onBlur={() => setHeld(false)}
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
  // Above the files also where it stands before them, for those who go by key.
  bar: { position: 'absolute', left: 0, right: 0, zIndex: 1 },
  top: { top: 0 },
  bottom: { bottom: 0 },
  open: { pointerEvents: 'box-none' },
  closed: { pointerEvents: 'none' },
});
