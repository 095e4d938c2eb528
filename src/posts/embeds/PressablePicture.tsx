import { type ReactNode, useRef } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { previewPicture } from '@/markdown/view/blocks/preview-picture';
import type { useRemotePicture } from '@/markdown/view/blocks/useRemotePicture';
import { ProgressiveImage } from '@/ui/images/ProgressiveImage';

type PressablePictureProps = {
  uri: string;
  caption: string;
  picture: ReturnType<typeof useRemotePicture>;
  /** Of its place, which is there before the picture. */
  style: StyleProp<ViewStyle>;
  testID?: string;
  onLongPress?: () => void;
  onError?: () => void;
  /** Stands on the picture. */
  children?: ReactNode;
};

/** A picture from the web below the words of a message. A tap shows it on the whole screen. */
export function PressablePicture(props: PressablePictureProps) {
  const { uri, caption, picture, style, testID, onLongPress, onError, children } = props;
  const frame = useRef<View>(null);
  const { borderRadius } = StyleSheet.flatten(style) ?? {};
  return (
    <View ref={frame} style={[styles.frame, style]}>
      <Pressable
        testID={testID}
        accessibilityRole="button"
        accessibilityLabel={caption}
        onPress={() => previewPicture(frame.current, caption, picture)}
        onLongPress={onLongPress}
        style={[styles.fill, { borderRadius }]}
      >
        {picture.width > 0 && picture.height > 0 && (
          <ProgressiveImage imageUri={uri} resizeMode="contain" onError={onError} style={StyleSheet.absoluteFill} />
        )}
      </Pressable>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { maxWidth: '100%' },
  // Clips only what it holds, so that the ring of the focus shows around it.
  fill: { flex: 1, overflow: 'hidden' },
});
