import { useRef, useState } from 'react';
import {
  type NativeScrollEvent,
  Pressable,
  type PressableProps,
  ScrollView,
  StyleSheet,
  useWindowDimensions,
  View,
} from 'react-native';
import { usePreventDoubleTap } from '@/common/timing';
import { CachedImage } from '../image';
import { arrowKeys } from '../touch/arrow-keys';
import type { MasonryGridProps, MasonryImage } from './types';

type Cell<T> = { image: T; top: number; height: number };

/** Each picture goes to the column that is shortest so far. */
function fillColumns<T extends MasonryImage>(images: T[], count: number, width: number, gap: number): Cell<T>[][] {
  const columns = Array.from({ length: count }, () => ({ height: 0, cells: [] as Cell<T>[] }));
  for (const image of images) {
    const { width: own, height: tall } = image.dimensions;
    const height = own > 0 && tall > 0 ? (tall / own) * width : width;
    const shortest = columns.reduce((best, column) => (column.height < best.height ? column : best));
    shortest.cells.push({ image, top: shortest.height, height });
    shortest.height += height + gap;
  }
  return columns.map(({ cells }) => cells);
}

/** A double tap on a picture chooses it once. */
function Picture({ onPress, ...props }: { onPress: () => void } & Omit<PressableProps, 'onPress'>) {
  return <Pressable {...props} accessibilityRole="button" onPress={usePreventDoubleTap(onPress)} />;
}

export function MasonryGrid<T extends MasonryImage>(props: MasonryGridProps<T>) {
  const { images, columns, width, gap = 4, onEndReached, endThreshold = 0.5, onPress, renderOver, style } = props;
  const columnWidth = (width - gap * (columns - 1)) / columns;
  // The end is told once for each length of the list, and again when the user comes back to it.
  const told = useRef(-1);
  // Moving pictures take much memory, so those far from the window are not drawn.
  const windowHeight = useWindowDimensions().height;
  const [step, setStep] = useState(0);
  const isNear = ({ top, height }: Cell<T>) =>
    top < (step + 2.5) * windowHeight && top + height > (step - 1) * windowHeight;

  function handleScroll({ contentOffset, contentSize, layoutMeasurement }: NativeScrollEvent) {
    setStep(Math.round(contentOffset.y / windowHeight));
    const left = contentSize.height - contentOffset.y - layoutMeasurement.height;
    const isAtEnd = left <= endThreshold * layoutMeasurement.height + 1;
    if (isAtEnd && told.current !== images.length) onEndReached?.();
    told.current = isAtEnd ? images.length : -1;
  }

  return (
    <ScrollView
      {...arrowKeys}
      style={style}
      scrollEventThrottle={100}
      keyboardShouldPersistTaps="handled"
      onScroll={({ nativeEvent }) => handleScroll(nativeEvent)}
    >
      <View style={[styles.columns, { width, gap }]}>
        {fillColumns(images, columns, columnWidth, gap).map((cells, place) => (
          <View key={place} style={{ width: columnWidth, gap }}>
            {cells.map((cell) => (
              <Picture
                key={cell.image.id}
                testID={`image-${cell.image.id}`}
                accessibilityLabel={cell.image.label}
                onPress={() => onPress(cell.image)}
                style={{ width: columnWidth, height: cell.height }}
              >
                {isNear(cell) && <CachedImage source={{ uri: cell.image.uri }} style={StyleSheet.absoluteFill} />}
                {renderOver?.(cell.image)}
              </Picture>
            ))}
          </View>
        ))}
      </View>
    </ScrollView>
  );
}

// The list itself is as wide as the page, so that the wheel scrolls it beside the pictures too.
const styles = StyleSheet.create({ columns: { flexDirection: 'row', alignSelf: 'center' } });
