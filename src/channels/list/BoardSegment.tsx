import { View } from 'react-native';
import { lazily } from '@/common/lazily';
import { isTablet } from '@/platform/device';

const Board = lazily(async () => (await import('@/board/home/Board')).Board);

/** The home board in place of a list of channels. */
export const BoardSegment = ({ componentId }: { componentId: string }) => (
  <View style={{ flex: 1, paddingBottom: isTablet ? 64 : 8 }}>
    <Board componentId={componentId} />
  </View>
);
