import { useMemo, useState } from 'react';
import { ActivityIndicator, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { LoadFailure } from '@/composer/keyboards/LoadFailure';
import { NothingFound } from '@/composer/keyboards/NothingFound';
import { searchIfNeeded } from '@/entities/gifs/actions';
import { getResult } from '@/entities/gifs/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { MasonryGrid } from '@/platform/widgets/MasonryGrid';
import type { StoreState } from '@/store/state';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { formColumn, readingColumn } from '@/ui/layout/columns';

/** A GIF as it is drawn and picked. */
export type GifImage = { uri: string; dimensions: { width: number; height: number }; id: string; label: string };

export type GifGridProps = {
  /** The term whose GIFs show. */
  keyword: string;
  onPressGif: (gif: GifImage) => void;
  /** Has the screen for itself. The messages cannot be seen there, so what was picked is ticked. */
  isFullScreen?: boolean;
};

const SIDES = 10;

const getGifs = ({ entities }: StoreState) => entities.gifs.cache.gifs;

/** The GIFs of a term side by side, and more of them when the user gets to their end. */
export function GifGrid({ keyword, onPressGif, isFullScreen = false }: GifGridProps) {
  const dispatch = useDispatch<Dispatch>();
  const { colors } = useSelector(getTheme);
  const gifs = useSelector(getGifs);
  const result = useSelector((state: StoreState) => getResult(state, keyword)) ?? {};
  const { items, isFetching, isEmpty, errorMessage } = result;
  const { maxWidth } = isFullScreen ? readingColumn : formColumn;
  const width = Math.min(useWindowDimensions().width, maxWidth) - 2 * SIDES;
  const [picked, setPicked] = useState<ReadonlySet<string>>(new Set());
  const images = useMemo(
    () =>
      (items ?? []).flatMap((id, index): GifImage[] => {
        const gif = gifs?.[id];
        if (!gif?.max1mbGif) return [];
        const { max1mbGif: uri, width, height } = gif;
        // All that is known of it is what it was found for.
        return [{ uri, dimensions: { width, height }, id, label: `Gif ${keyword} ${index + 1}` }];
      }),
    [items, gifs, keyword],
  );
  const loadMore = () => void dispatch(searchIfNeeded(keyword));

  function pick(gif: GifImage): void {
    onPressGif(gif);
    if (isFullScreen) setPicked((before) => new Set(before).add(gif.id));
  }

  return (
    <View style={styles.frame}>
      {isEmpty && !isFetching ? (
        <LoadFailure error={{ message: errorMessage }} onRetry={loadMore} />
      ) : items && !images.length && !isFetching ? (
        <NothingFound />
      ) : (
        <MasonryGrid
          // Another term begins at its top.
          key={keyword}
          images={images}
          columns={3}
          width={width}
          endThreshold={1}
          onEndReached={loadMore}
          onPress={pick}
          renderOver={({ id }) =>
            picked.has(id) && (
              <View testID="gif-picked" style={[styles.picked, { backgroundColor: colors.overlay }]}>
                <AmbrellIcon name="check-circle-filled" size={32} color="white" />
              </View>
            )
          }
          style={styles.frame}
        />
      )}
      {isFetching && (
        <View pointerEvents="none" style={[styles.loading, !images.length && styles.frame]}>
          <ActivityIndicator size="large" color={colors.secondaryMain} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { flex: 1 },
  loading: { position: 'absolute', bottom: 8, top: 'auto', left: 0, right: 0, alignItems: 'center' },
  picked: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center' },
});
