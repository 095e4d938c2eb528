import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { usePreventDoubleTap } from '@/common/timing';
import { EmojiPicker } from '@/composer/emoji/EmojiPicker';
import { getTheme } from '@/entities/preferences/selectors';
import type { IconImage } from '@/platform/icons/types';
import { dismissModal } from '@/shell/navigation/navigation';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { useCloseButton } from '@/ui/screens/useCloseButton';
import { useTopBarButtons } from '@/ui/screens/useTopBarButtons';
import { useNavigatorStyles } from '@/ui/theme/theme';

export type AddReactionProps = {
  componentId: string;
  closeButton?: IconImage;
  /** Gets the name of the emoji, without colons. */
  onEmojiPress?: (name: string) => void;
};

/** Asks for one emoji. */
export function AddReaction({ componentId, closeButton, onEmojiPress }: AddReactionProps) {
  const theme = useSelector(getTheme);
  useNavigatorStyles(componentId, theme);
  useTopBarButtons(componentId, { left: useCloseButton('close-edit-post', closeButton) });
  const choose = usePreventDoubleTap((name: string) => {
    onEmojiPress?.(name);
    void dismissModal();
  });
  return (
    <View style={{ flex: 1, backgroundColor: theme.colors.layoutTop }}>
      <ThemedStatusBar />
      <EmojiPicker onEmojiPress={choose} />
    </View>
  );
}
