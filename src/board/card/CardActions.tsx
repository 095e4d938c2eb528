import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { VoteButtons } from '@/board/votes/VoteButtons';
import type { PostRecord } from '@/client/records';
import { getTheme } from '@/entities/preferences/selectors';
import { Text } from '@/platform/text';
import { FormattedText } from '@/ui/FormattedText';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

type CardActionsProps = { post: PostRecord; commentCount: number; onCommentPress: () => void };

/** The votes on a bulletin, and the way to its comments. */
export function CardActions({ post, commentCount, onCommentPress }: CardActionsProps) {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  return (
    <View style={style.actions}>
      <VoteButtons post={post} theme={theme} />
      <Touchable testID="bulletin-comments" onPress={onCommentPress} style={style.comments}>
        <AmbrellIcon name="comment-square-regular" size={16} color={theme.colors.textDisabled} />
        {commentCount ? (
          <Text style={style.action}>{commentCount}</Text>
        ) : (
          <FormattedText id="bulletin.post.comment" defaultMessage="Comment" style={style.action} />
        )}
      </Touchable>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  actions: { flexDirection: 'row', paddingHorizontal: 16, paddingVertical: 2 },
  comments: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', minHeight: 44 },
  action: { ...Typography.Mini, fontWeight: '500', color: colors.textDisabled, marginLeft: 8 },
}));
