import { StyleSheet, View } from 'react-native';
import { useVotes } from '@/board/votes/useVotes';
import type { PostRecord } from '@/client/records';
import { VOTE_DOWN, VOTE_UP } from '@/entities/emoji/helpers';
import type { Theme } from '@/entities/preferences/theme';
import { Text } from '@/platform/text';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Typography } from '@/ui/styles/global-styles';
import { Touchable } from '@/ui/touch/Touchable';

const KINDS = [
  // Screen readers say the sign in the reader's language.
  { vote: VOTE_UP, glyph: 'like-thumbs-up', sign: '👍', color: 'secondaryDark' },
  { vote: VOTE_DOWN, glyph: 'dislike-thumbs-down', sign: '👎', color: 'primaryMain' },
] as const;

/** Votes for and against a post, each with its count. */
export function VoteButtons({ post, theme }: { post: PostRecord; theme: Theme }) {
  const { counts, marks, handleReactPost } = useVotes(post);
  return (
    <View style={styles.row}>
      {KINDS.map(({ vote, glyph, sign, color }) => {
        const shown = theme.colors[marks[vote] ? color : 'textDisabled'];
        return (
          <Touchable
            key={vote}
            testID={vote}
            accessibilityLabel={`${sign} ${counts[vote]}`}
            aria-pressed={marks[vote]}
            onPress={() => handleReactPost(vote)}
            style={styles.button}
          >
            <AmbrellIcon name={glyph} size={16} color={shown} />
            <Text style={[styles.count, { color: shown }]}>{counts[vote] > 0 ? counts[vote] : '•'}</Text>
          </Touchable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: 'row', marginLeft: -8 },
  button: { flex: 1, flexDirection: 'row', alignItems: 'center', minHeight: 44, paddingLeft: 8 },
  count: { ...Typography.Mini, fontWeight: '700', marginHorizontal: 4 },
});
