import { useContext, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { Animated, Image, Pressable, StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { Text } from '../text';
import type { BannerType, DropdownBannerProps } from './types';

const CLOSE_INTERVAL = 5000;
const SLIDE = 250;

type Shown = { type: BannerType; title: string; message: string };

export function DropdownBanner(props: DropdownBannerProps) {
  const {
    colors,
    icons,
    closeInterval = CLOSE_INTERVAL,
    onClose,
    containerStyle,
    titleStyle,
    messageStyle,
    ref,
  } = props;
  const [shown, setShown] = useState<Shown | null>(null);
  const [place] = useState(() => new Animated.Value(0));
  const statusBar = useContext(SafeAreaInsetsContext)?.top ?? 0;
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  function slide(toValue: 0 | 1, then?: () => void) {
    Animated.timing(place, { toValue, duration: SLIDE, useNativeDriver: false }).start(({ finished }) => {
      if (finished) then?.();
    });
  }

  function close() {
    clearTimeout(timer.current);
    slide(0, () => {
      setShown(null);
      onClose?.();
    });
  }

  useImperativeHandle(ref, () => ({
    alertWithType(type, title, message) {
      clearTimeout(timer.current);
      setShown({ type, title, message });
      slide(1);
      timer.current = setTimeout(close, closeInterval);
    },
    close,
  }));

  if (!shown) return null;
  const icon = icons?.[shown.type];
  const translateY = place.interpolate({ inputRange: [0, 1], outputRange: [-120 - statusBar, 0] });
  return (
    <Animated.View style={[styles.place, { top: statusBar, opacity: place, transform: [{ translateY }] }]}>
      <Pressable
        testID="banner"
        accessibilityRole="alert"
        onPress={close}
        style={[styles.banner, { backgroundColor: colors[shown.type] }, containerStyle]}
      >
        {icon ? <Image source={icon} style={styles.icon} /> : null}
        <View style={styles.texts}>
          {shown.title ? <Text style={[styles.title, titleStyle]}>{shown.title}</Text> : null}
          {shown.message ? <Text style={[styles.message, messageStyle]}>{shown.message}</Text> : null}
        </View>
      </Pressable>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  place: { position: 'absolute', left: 0, right: 0 },
  banner: { flexDirection: 'row', alignItems: 'center', margin: 8, padding: 8, borderRadius: 6 },
  icon: { width: 24, height: 24, margin: 8 },
  texts: { flex: 1 },
  title: { fontSize: 16, fontWeight: 'bold', color: '#fff' },
  message: { fontSize: 14, color: '#fff' },
});
