import { useCallback, useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { BulletinCommentBox, type CommentBoxHandle } from '@/board/thread/BulletinCommentBox';
import { BulletinThreadList } from '@/board/thread/BulletinThreadList';
import { MissingThread } from '@/board/thread/MissingThread';
import { useThreadLoad } from '@/board/thread/useThreadLoad';
import type { Dispatch } from '@/client/actions/types';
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

  // The bulletin was deleted here, or its channel was left.
  const hadPosts = useRef(postIds.length > 0);
  useEffect(() => {
    if (hadPosts.current && !postIds.length) popTopScreen(componentId);
    hadPosts.current = postIds.length > 0;
  }, [postIds, componentId]);

  const hasRootPost = postIds.includes(rootId);
  const hadRootPost = useRef(false);
  if (hasRootPost) hadRootPost.current = true;

  const missing = <MissingThread error={thread.error} onRetry={thread.load} />;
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
