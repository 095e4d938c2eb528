import { ScrollView, View } from 'react-native';
import type { Theme } from '@/entities/preferences/theme';
import { Text } from '@/platform/text';
import { arrowKeys } from '@/platform/touch/arrow-keys';
import { ALL_EMOJIS, type ReactionGroup } from '@/posts/reactions/grouping';
import { EmojiView } from '@/ui/emoji/EmojiView';
import { FormattedText } from '@/ui/FormattedText';
import { paddingHorizontal } from '@/ui/layout/insets';
import type { ScrollFirst } from '@/ui/sheets/SlideUpPanel';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

type ReactionHeaderProps = {
  selected: string;
  onSelectReaction: (name: string) => void;
  reactions: readonly Pick<ReactionGroup, 'name' | 'count'>[];
  scrollFirst: ScrollFirst;
  isLandscape: boolean;
  theme: Theme;
};

/** The tabs of the list of reactions: one for all of them, and one for each emoji. */
export function ReactionHeader(props: ReactionHeaderProps) {
  const { selected, onSelectReaction, reactions, scrollFirst, isLandscape, theme } = props;
  const style = getStyleSheet(theme);
  return (
    <View accessibilityRole="tablist" style={style.strip}>
      {scrollFirst(
        <ScrollView
          {...arrowKeys}
          alwaysBounceHorizontal={false}
          horizontal
          overScrollMode="never"
          showsHorizontalScrollIndicator={false}
          style={paddingHorizontal(isLandscape, -10)}
        >
          {reactions.map(({ name, count }) => (
            <ReactionHeaderItem
              key={name}
              emojiName={name}
              count={count}
              highlight={name === selected}
              onPress={onSelectReaction}
              theme={theme}
            />
          ))}
        </ScrollView>,
      )}
    </View>
  );
}

type ItemProps = {
  emojiName: string;
  count: number;
  highlight: boolean;
  onPress: (name: string) => void;
  theme: Theme;
};

function ReactionHeaderItem({ emojiName, count, highlight, onPress, theme }: ItemProps) {
  const style = getStyleSheet(theme);
  const isAll = emojiName === ALL_EMOJIS;
  return (
    <Touchable
      accessibilityRole="tab"
      aria-selected={highlight}
      accessibilityLabel={isAll ? undefined : `${emojiName} ${count}`}
      testID={`reaction-tab-${emojiName}`}
      onPress={() => onPress(emojiName)}
      style={[style.tab, isAll && style.first, highlight && style.selected]}
    >
      {isAll ? (
        <FormattedText id="mobile.reaction_header.all_emojis" style={style.text} />
      ) : (
        <EmojiView emojiName={emojiName} size={16} padding={5} textStyle={style.emoji} isBlock />
      )}
      <Text style={style.text}>{count}</Text>
    </Touchable>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  strip: {
    backgroundColor: colors.absoluteLight,
    borderTopLeftRadius: 2,
    borderTopRightRadius: 2,
    height: 36.5,
  },
  tab: {
    alignItems: 'center',
    borderBottomColor: 'transparent',
    borderBottomWidth: 2,
    flexDirection: 'row',
    height: 35,
    justifyContent: 'center',
    marginBottom: 5,
    marginRight: 6,
    marginTop: 3,
    paddingHorizontal: 6,
    paddingVertical: 2,
  },
  first: { marginLeft: 7 },
  selected: { borderBottomColor: colors.secondaryMain },
  emoji: { color: '#000' },
  text: { color: colors.secondaryMain, fontSize: 16, marginLeft: 4 },
}));
