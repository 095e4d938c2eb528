import type { StyleProp, TextStyle } from 'react-native';
import { Text } from '@/platform/text';
import { dismissAllModals, popToRoot, showSearchModal } from '@/shell/navigation/navigation';

export interface MarkdownHashtagProps {
  hashtag: string;
  linkStyle: StyleProp<TextStyle>;
  /** In place of the search. */
  onHashtagPress?: (hashtag: string) => void;
}

export function MarkdownHashtag({ hashtag, linkStyle, onHashtagPress }: MarkdownHashtagProps) {
  const press = async () => {
    if (onHashtagPress) {
      onHashtagPress(hashtag);
      return;
    }
    await dismissAllModals();
    await popToRoot();
    await showSearchModal(`#${hashtag}`);
  };
  return (
    <Text accessibilityRole="link" style={linkStyle} onPress={press}>
      {`#${hashtag}`}
    </Text>
  );
}
