import { ScrollView, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { Theme } from '@/entities/preferences/theme';
import { useIntl } from '@/i18n/IntlProvider';
import { ADD_REACTION } from '@/posts/reactions/open-picker';
import type { StoreState } from '@/store/state';
import { EmojiView } from '@/ui/emoji/EmojiView';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

/** What the row takes of the height of its sheet. */
export const QUICK_REACTIONS_HEIGHT = 80;

type QuickReactionsProps = { theme: Theme; onEmojiPress: (emojiName: string) => void; onMorePress: () => void };

/** The emoji that the user chose last, for one tap, and the way to all others. */
export function QuickReactions({ theme, onEmojiPress, onMorePress }: QuickReactionsProps) {
  const intl = useIntl();
  const recentEmojis = useSelector((state: StoreState) => state.views.recentEmojis);
  const style = getStyleSheet(theme);
  return (
    <>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        style={style.row}
        contentContainerStyle={style.content}
        testID="quick-reactions"
      >
        {recentEmojis.map((name) => (
          <Touchable key={name} accessibilityLabel={name} onPress={() => onEmojiPress(name)} style={style.button}>
            <EmojiView emojiName={name} size={26} textStyle={style.emoji} isBlock />
          </Touchable>
        ))}
        <Touchable
          testID="more-reactions"
          accessibilityLabel={intl.formatMessage({
            id: 'mobile.post_info.add_reaction',
          })}
          onPress={onMorePress}
          style={style.button}
        >
          <AmbrellIcon name={ADD_REACTION} size={24} color={theme.colors.textMuted} />
        </Touchable>
      </ScrollView>
      <View style={style.line} />
    </>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: { flexGrow: 0, height: QUICK_REACTIONS_HEIGHT, width: '100%' },
  content: { gap: 16, padding: 16 },
  button: {
    alignItems: 'center',
    backgroundColor: colors.layoutBottom,
    borderRadius: 24,
    height: 48,
    justifyContent: 'center',
    width: 48,
  },
  emoji: { color: '#000' },
  line: { backgroundColor: colors.layoutBottom, height: 0.5, marginHorizontal: 16 },
}));
