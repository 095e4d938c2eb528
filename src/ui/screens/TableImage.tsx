import { useEffect, useState } from 'react';
import { ActivityIndicator, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSelector } from 'react-redux';
import { getTheme } from '@/entities/preferences/selectors';
import { CachedImage, getSize } from '@/platform/image';

type Size = { source: string; width: number; height: number };

/** A picture of a table, at its own size or as wide as the screen. */
export function TableImage({ imageSource }: { imageSource: string }) {
  const { absoluteLight } = useSelector(getTheme).colors;
  const { width: deviceWidth } = useWindowDimensions();
  const [size, setSize] = useState<Size>();

  useEffect(() => {
    let isWanted = true;
    getSize(imageSource).then(
      (measured) => isWanted && setSize({ source: imageSource, ...measured }),
      // The spinner stays; the user goes back.
      () => {},
    );
    return () => {
      isWanted = false;
    };
  }, [imageSource]);

  if (size?.source !== imageSource) {
    return (
      <View style={[styles.waiting, { backgroundColor: absoluteLight }]}>
        <ActivityIndicator animating size="large" />
      </View>
    );
  }
  const scale = Math.min(1, deviceWidth / size.width);
  return (
    <ScrollView style={{ backgroundColor: absoluteLight }} contentContainerStyle={styles.content}>
      <CachedImage
        source={{ uri: imageSource }}
        resizeMode="contain"
        style={{ width: size.width * scale, height: size.height * scale }}
      />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  waiting: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  content: { flexGrow: 1, alignItems: 'center', justifyContent: 'center' },
});
