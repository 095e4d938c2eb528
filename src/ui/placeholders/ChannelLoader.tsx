import { memo, useEffect, useState } from 'react';
import { Animated, Easing, type StyleProp, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import type { StoreState } from '@/store/state';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { inBrowser } from '@/ui/touch/environment';

export type ChannelLoaderProps = {
  /** What the store says when left out. */
  channelIsLoading?: boolean;
  /** For a loader inside a page that scrolls. */
  height?: number;
  backgroundColor?: string;
  style?: StyleProp<ViewStyle>;
};

const HALF_PULSE = 750;
const DIM = 0.6;

const rowsOf = (height: number): number => Math.round(height / 100);

/** Rows of faint blocks in place of a list. */
export const ChannelLoader = memo(function ChannelLoader(props: ChannelLoaderProps) {
  const theme = useSelector(getTheme);
  const storeIsLoading = useSelector((state: StoreState) => state.views.channel.loading);
  const { channelIsLoading = storeIsLoading, height, backgroundColor = theme.colors.absoluteLight, style } = props;
  const window = useWindowDimensions();
  const [space, setSpace] = useState(window.height);
  const opacity = usePulse(channelIsLoading);

  if (!channelIsLoading) return null;
  const styles = getStyleSheet(theme);
  return (
    <View
      aria-busy
      onLayout={({ nativeEvent }) => setSpace(nativeEvent.layout.height)}
      style={[styles.container, { backgroundColor, minHeight: height }, style]}
    >
      {Array.from({ length: rowsOf(height || space) }, (_, index) => (
        <Animated.View key={String(index)} style={[styles.row, { backgroundColor, opacity }]}>
          <View style={styles.picture} />
          <View style={styles.lines}>
            <View style={[styles.line, styles.shortLine]} />
            <View style={styles.line} />
            <View style={styles.line} />
            <View style={styles.line} />
          </View>
        </Animated.View>
      ))}
    </View>
  );
});

/** Pulses from a change to loading on; a loader that begins as one stays still. */
function usePulse(isLoading: boolean): Animated.Value {
  const [opacity] = useState(() => new Animated.Value(DIM));
  const [startedLoading] = useState(isLoading);
  const [hasChanged, setHasChanged] = useState(false);
  if (!hasChanged && isLoading !== startedLoading) setHasChanged(true);

  useEffect(() => {
    if (!isLoading || !hasChanged) return;
    const step = (toValue: number) =>
      Animated.timing(opacity, {
        toValue,
        duration: HALF_PULSE,
        easing: Easing.quad,
        useNativeDriver: !inBrowser,
      });
    const pulse = Animated.loop(Animated.sequence([step(1), step(DIM)]));
    pulse.start();
    return () => pulse.stop();
  }, [opacity, isLoading, hasChanged]);
  return opacity;
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => {
  const block = { backgroundColor: changeOpacity(colors.textHighlighted, 0.15) };
  return {
    container: { flex: 1, overflow: 'hidden' },
    row: { flex: 1, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 24, minHeight: 90 },
    picture: { ...block, width: 40, height: 40, borderRadius: 20, marginRight: 12, marginBottom: 26 },
    lines: { flex: 1, gap: 8 },
    line: { ...block, height: 10, borderRadius: 5 },
    shortLine: { width: '60%' },
  };
});
