import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { VoteButtons } from '@/board/votes/VoteButtons';
import type { PostRecord } from '@/client/records';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { Text } from '@/platform/text';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { Typography } from '@/ui/styles/global-styles';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

type CardActionsProps = { post: PostRecord; commentCount: number; onCommentPress: () => void };

/** The votes on a bulletin, and the way to its comments. */
export function CardActions({ post, commentCount, onCommentPress }: CardActionsProps) {
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const label = useIntl().formatMessage({ id: 'bulletin.post.comment' });
  return (
    <View style={style.actions}>
      <VoteButtons post={post} theme={theme} />
      <Touchable
        testID="bulletin-comments"
        accessibilityLabel={commentCount ? `${label} ${commentCount}` : label}
        onPress={onCommentPress}
        style={style.comments}
      >
        <AmbrellIcon name="comment-square-regular" size={16} color={theme.colors.textDisabled} />
        <Text style={style.action}>{commentCount || label}</Text>
      </Touchable>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  actions: { flexDirection: 'row', paddingHorizontal: 16, paddingVertical: 2 },
  comments: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'flex-end',
    marginRight: -8,
    minHeight: 44,
    paddingRight: 8,
  },
  action: { ...Typography.Mini, fontWeight: '500', color: colors.textDisabled, marginLeft: 8 },
}));
