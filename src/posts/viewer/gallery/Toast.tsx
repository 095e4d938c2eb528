import { useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { useSteady } from '@/common/useSteady';
import type { Theme } from '@/entities/preferences/theme';
import { Text } from '@/platform/text';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { inBrowser } from '@/ui/touch/environment';

const STAY = 1000;
const useNativeDriver = !inBrowser;

type ToastProps = {
  text: string;
  theme: Theme;
  /** Of coming and of going. */
  duration?: number;
  bottom: number;
  onGone: () => void;
};

/** Confirms in a few words what was done, and leaves by itself. */
export function Toast({ text, theme, duration = 400, bottom, onGone }: ToastProps) {
  const { stateInfo, textHighlighted } = theme.colors;
  const [opacity] = useState(() => new Animated.Value(0));
  const leave = useSteady(onGone);
  useEffect(() => {
    const visit = Animated.sequence([
      Animated.timing(opacity, { toValue: 1, duration, useNativeDriver }),
      Animated.timing(opacity, { toValue: 0, duration, delay: STAY, useNativeDriver }),
    ]);
    visit.start(({ finished }) => finished && leave());
    return () => visit.stop();
  }, [opacity, duration, leave]);

  return (
    <Animated.View style={[styles.place, { bottom, opacity }]}>
      <View role="status" style={[styles.toast, { backgroundColor: stateInfo }]}>
        <AmbrellIcon name="check" size={20} color={textHighlighted} />
        <Text style={[styles.text, { color: textHighlighted }]}>{text}</Text>
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  place: { position: 'absolute', left: 0, right: 0, alignItems: 'center', pointerEvents: 'none' },
  toast: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 7,
    borderRadius: 4,
    paddingHorizontal: 16,
    paddingVertical: 10,
  },
  text: { fontSize: 14, lineHeight: 20, fontWeight: '600' },
});
