import { useRef } from 'react';
import { type NativeScrollEvent, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { CachedImage } from '../image';
import type { MasonryGridProps, MasonryImage } from './types';

/** Each picture goes to the column that is shortest so far. */
function fillColumns<T extends MasonryImage>(
  images: T[],
  count: number,
  width: number,
): { image: T; height: number }[][] {
  const columns = Array.from({ length: count }, () => ({ height: 0, cells: [] as { image: T; height: number }[] }));
  for (const image of images) {
    const { width: own, height: tall } = image.dimensions;
    const height = own > 0 && tall > 0 ? (tall / own) * width : width;
    const shortest = columns.reduce((best, column) => (column.height < best.height ? column : best));
    shortest.cells.push({ image, height });
    shortest.height += height;
  }
  return columns.map(({ cells }) => cells);
}

export function MasonryGrid<T extends MasonryImage>(props: MasonryGridProps<T>) {
  const { images, columns, width, gap = 4, onEndReached, endThreshold = 0.5, onPress, style } = props;
  const columnWidth = (width - gap * (columns - 1)) / columns;
  // The end is told once for each length of the list.
  const told = useRef(-1);

  function handleScroll({ contentOffset, contentSize, layoutMeasurement }: NativeScrollEvent) {
    const left = contentSize.height - contentOffset.y - layoutMeasurement.height;
    if (left > endThreshold * layoutMeasurement.height + 1 || told.current === images.length) return;
    told.current = images.length;
    onEndReached?.();
  }

  return (
    <ScrollView
      style={style}
      scrollEventThrottle={100}
      keyboardShouldPersistTaps="handled"
      onScroll={({ nativeEvent }) => handleScroll(nativeEvent)}
    >
      <View style={[styles.columns, { width, gap }]}>
        {fillColumns(images, columns, columnWidth).map((cells, place) => (
          <View key={place} style={{ width: columnWidth, gap }}>
            {cells.map(({ image, height }) => (
              <Pressable
                key={image.id}
                testID={`image-${image.id}`}
                accessibilityRole="imagebutton"
                onPress={() => onPress(image)}
              >
                <CachedImage source={{ uri: image.uri }} style={{ width: columnWidth, height }} />
              </Pressable>
            ))}
          </View>
        ))}
      </View>
    </ScrollView>
  );
}

const styles = StyleSheet.create({ columns: { flexDirection: 'row' } });
