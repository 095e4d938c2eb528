import { lazy, Suspense } from 'react';
import { View } from 'react-native';
import { isTablet } from '@/platform/device';

const Board = lazy(async () => ({ default: (await import('@/board/home/Board')).Board }));

/** The home board in place of a list of channels. */
export const BoardSegment = ({ componentId }: { componentId: string }) => (
  <View style={{ flex: 1, paddingBottom: isTablet ? 64 : 8 }}>
    <Suspense fallback={null}>
      <Board componentId={componentId} />
    </Suspense>
  </View>
);
