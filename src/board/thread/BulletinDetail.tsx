import { useCallback, useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { BulletinCommentBox, type CommentBoxHandle } from '@/board/thread/BulletinCommentBox';
import { BulletinThreadList } from '@/board/thread/BulletinThreadList';
import { MissingThread } from '@/board/thread/MissingThread';
import { useThreadLoad } from '@/board/thread/useThreadLoad';
import type { Dispatch } from '@/client/actions/types';
import { getMyChannelMember } from '@/entities/channels/selectors';
import { selectPost } from '@/entities/posts/actions';
import { getPost, makeGetPostIdsForThread } from '@/entities/posts/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { KeyboardBar } from '@/platform/keyboard';
import { popTopScreen } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { useNavigatorStyles } from '@/ui/theme/theme';

export type BulletinDetailProps = {
  componentId: string;
  rootId: string;
  channelId?: string;
  /** The comment that somebody came for. */
  commentId?: string;
};

/** One bulletin with its comments, and the box to write another one. */
export function BulletinDetail({ componentId, rootId, channelId, commentId }: BulletinDetailProps) {
  const theme = useSelector(getTheme);
  const [getPostIds] = useState(makeGetPostIdsForThread);
  const postIds = useSelector((state: StoreState) => getPostIds(state, rootId));
  const commentCount = useSelector((state: StoreState) => getPost(state, rootId)?.reply_count ?? 0);
  const thread = useThreadLoad(rootId);
  const box = useRef<CommentBoxHandle>(null);
  useNavigatorStyles(componentId, theme);
  useSelectedThread(rootId);

  // The bulletin was deleted here, or its board was left, perhaps on another device. Most boards can still be read then.
  const store = useStore<StoreState>();
  const { load } = thread;
  const joinedId = useRef('');
  const hadPosts = useRef(postIds.length > 0);
  useEffect(() => {
    const state = store.getState();
    if (postIds.length)
      joinedId.current = getMyChannelMember(state, getPost(state, rootId)?.channel_id ?? '')?.channel_id ?? '';
    else if (hadPosts.current) {
      const isLeft = joinedId.current !== '' && !getMyChannelMember(state, joinedId.current);
      const close = () => popTopScreen(componentId);
      if (isLeft) void load().then((isReadable) => isReadable || close());
      else close();
    }
    hadPosts.current = postIds.length > 0;
  }, [postIds, rootId, componentId, store, load]);

  const hasRootPost = postIds.includes(rootId);
  const hadRootPost = useRef(false);
  if (hasRootPost) hadRootPost.current = true;

  const missing = <MissingThread error={thread.error} onRetry={() => void load()} />;
  const handleReplyingComment = useCallback((name: string) => box.current?.replyTo(name), []);

  return (
    <View style={{ flex: 1, backgroundColor: theme.colors.layoutBottom }}>
      <ThemedStatusBar />
      {hasRootPost ? (
        <>
          <BulletinThreadList
            rootId={rootId}
            postIds={postIds}
            highlightPostId={commentId}
            onReplyComment={handleReplyingComment}
            missing={thread.isLoaded || postIds.length > commentCount ? null : missing}
          />
          <KeyboardBar>
            <BulletinCommentBox ref={box} rootId={rootId} channelId={channelId} screenId={componentId} />
          </KeyboardBar>
        </>
      ) : (
        // What was taken away need not be looked for.
        !hadRootPost.current && missing
      )}
    </View>
  );
}

/** The threads that are open, one screen over the other. */
const openThreads: string[] = [];

/** The thread on top is the selected post, so that texts from elsewhere come into its comment box. */
function useSelectedThread(rootId: string): void {
  const dispatch = useDispatch<Dispatch>();
  useEffect(() => {
    openThreads.push(rootId);
    return () => {
      openThreads.splice(openThreads.lastIndexOf(rootId), 1);
      void dispatch(selectPost(openThreads.at(-1) ?? ''));
    };
  }, [dispatch, rootId]);
}
