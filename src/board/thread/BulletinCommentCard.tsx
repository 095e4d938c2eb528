import { memo, useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { shallowEqual, useDispatch, useSelector } from 'react-redux';
import { Affiliation, keepShortName } from '@/board/Affiliation';
import { showBulletinOptions } from '@/board/bulletin-options';
import { readAuthor } from '@/board/card/useBulletinPostBinding';
import { RelativeTime } from '@/board/RelativeTime';
import { BulletinCommentBody } from '@/board/thread/BulletinCommentBody';
import type { Dispatch } from '@/client/actions/types';
import { Posts } from '@/client/constants/posts';
import { removePost } from '@/entities/posts/actions';
import { isPostEphemeral, isPostFlagged } from '@/entities/posts/helpers';
import { getPost } from '@/entities/posts/selectors';
import { isUserBlocked } from '@/entities/preferences/helpers';
import { getMyPreferences, getTheme } from '@/entities/preferences/selectors';
import { getUser } from '@/entities/users/selectors';
import { Text } from '@/platform/text';
import { showRetrySheet } from '@/posts/post-sheets';
import { PostPreHeader } from '@/posts/row/PostPreHeader';
import { PressableRow } from '@/posts/row/PressableRow';
import { useTapOrHold } from '@/posts/row/useTapOrHold';
import type { StoreState } from '@/store/state';
import { globalStylesWithTheme, Typography } from '@/ui/styles/global-styles';
import { changeOpacity, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { inBrowser } from '@/ui/touch/environment';

export type BulletinCommentCardProps = {
  postId: string;
  /** The newest comment. */
  isLastPost?: boolean;
  highlight?: boolean;
  onHighlighted?: () => void;
  onPermalinkPress?: (postId: string, teamName: string) => void;
  /** Called with the name by which the comment's author is mentioned. */
  onReplyComment?: (name: string) => void;
};

function useCommentBinding(postId: string) {
  return useSelector((state: StoreState) => {
    const post = getPost(state, postId);
    if (!post || post.state === Posts.POST_DELETED) return null;
    const preferences = getMyPreferences(state);
    return {
      ...readAuthor(state, post),
      username: getUser(state, post.user_id)?.username,
      post,
      isFlagged: isPostFlagged(post.id, preferences),
      isBlocked: isUserBlocked(post.user_id, preferences),
    };
  }, shallowEqual);
}

/** One comment on a bulletin. */
export const BulletinCommentCard = memo(function BulletinCommentCard(props: BulletinCommentCardProps) {
  const binding = useCommentBinding(props.postId);
  return binding && <Card {...props} binding={binding} />;
});

type CardProps = BulletinCommentCardProps & { binding: NonNullable<ReturnType<typeof useCommentBinding>> };

function Card({ binding, isLastPost, highlight, onHighlighted, onPermalinkPress, onReplyComment }: CardProps) {
  const { post, displayName, username = displayName, isBlocked, isFlagged } = binding;
  const dispatch = useDispatch<Dispatch>();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const { bulletinDot, bulletinTime } = globalStylesWithTheme(theme);

  const openOptions = () => dispatch(showBulletinOptions(post));
  const touch = useTapOrHold(() => {
    // A hint that only this user sees.
    if (isPostEphemeral(post)) dispatch(removePost(post));
  }, openOptions);

  return (
    <View testID={`comment-${post.id}`} style={[style.card, (isFlagged || post.is_pinned) && style.marked]}>
      {highlight && <Highlight color={theme.colors.secondaryMain} onEnd={onHighlighted} />}
      <PressableRow theme={theme} {...touch}>
        <PostPreHeader isFlagged={isFlagged} isBlocked={isBlocked} isPinned={post.is_pinned} />
        <View style={style.content}>
          <View style={style.author}>
            <Text numberOfLines={1} style={[style.name, keepShortName(displayName)]}>
              {displayName}
            </Text>
            <Affiliation author={binding} theme={theme} containerStyle={style.affiliation} />
            <Text style={bulletinDot}>•</Text>
            <RelativeTime value={post.create_at} theme={theme} textStyle={[bulletinTime, style.time]} />
          </View>
          <BulletinCommentBody
            post={post}
            isBlocked={isBlocked}
            isLastPost={isLastPost}
            onPress={touch.onPress}
            onPermalinkPress={onPermalinkPress}
            onPressReply={() => onReplyComment?.(username)}
            onFailedPostPress={() => dispatch(showRetrySheet(post))}
            onOptionsPress={openOptions}
          />
        </View>
      </PressableRow>
    </View>
  );
}

/** Shows for a moment which comment somebody came for. Its paler texts can hardly be read on that ground. */
function Highlight({ color, onEnd }: { color: string; onEnd?: () => void }) {
  const [opacity] = useState(() => new Animated.Value(0.5));
  useEffect(() => {
    const fade = Animated.timing(opacity, { toValue: 0, delay: 2000, duration: 1000, useNativeDriver: !inBrowser });
    fade.start(({ finished }) => finished && onEnd?.());
    return () => fade.stop();
  }, [opacity, onEnd]);
  return <Animated.View style={[StyleSheet.absoluteFill, { backgroundColor: color, borderRadius: 8, opacity }]} />;
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  card: { backgroundColor: colors.layoutTop, borderRadius: 8, marginHorizontal: 16, marginTop: 8 },
  marked: { backgroundColor: changeOpacity(colors.secondaryMain, 0.2) },
  content: { paddingHorizontal: 16, paddingTop: 12, paddingBottom: 4 },
  author: { flexDirection: 'row', alignItems: 'center', marginBottom: 4 },
  name: { ...Typography.Micro, fontWeight: '700', color: colors.textHighlighted, flexShrink: 1 },
  affiliation: { marginLeft: 6 },
  time: { flexShrink: 0 },
}));
