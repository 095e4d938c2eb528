import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { StickerImage } from '@/ui/images/StickerImage';
import { Touchable } from '@/ui/touch/Touchable';

export type StickerRowProps = {
  items?: readonly { id: string }[];
  countPerRow?: number;
  stickerGutter?: number;
  /** What they are called together, for those who do not see them. */
  label?: string;
  /** Without it the stickers are only there to be looked at. */
  onStickerPress?: (id: string) => void;
};

const EDGE = 7;
export const STICKERS = 'Stickers';
/** In a wide window the stickers stay as large as on a phone. */
export const WIDEST = 480;

/** Stickers side by side, in as many lines as they need. */
export function StickerRow({
  items = [],
  countPerRow = 5,
  stickerGutter = 7,
  label = STICKERS,
  onStickerPress,
}: StickerRowProps) {
  const width = Math.min(useWindowDimensions().width, WIDEST);
  const size = Math.floor(width / countPerRow - 3.5 * stickerGutter);
  const cell = { width: size + EDGE, height: size + EDGE, marginHorizontal: stickerGutter };
  return (
    <View
      style={[styles.row, { width: (cell.width + 2 * stickerGutter) * countPerRow, marginVertical: stickerGutter }]}
    >
      {items.map(({ id }, index) =>
        onStickerPress ? (
          <Touchable
            key={id}
            testID={`sticker-${id}`}
            accessibilityLabel={`${label} ${index + 1}`}
            onPress={() => onStickerPress(id)}
            style={cell}
          >
            <StickerImage id={id} size={size} />
          </Touchable>
        ) : (
          <View key={id} style={cell}>
            <StickerImage id={id} size={size} />
          </View>
        ),
      )}
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', flexWrap: 'wrap' } });
