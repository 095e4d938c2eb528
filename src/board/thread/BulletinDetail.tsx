import { useCallback, useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { BulletinCommentBox, type CommentBoxHandle } from '@/board/thread/BulletinCommentBox';
import { BulletinThreadList } from '@/board/thread/BulletinThreadList';
import { MissingThread } from '@/board/thread/MissingThread';
import { useThreadLoad } from '@/board/thread/useThreadLoad';
import type { Dispatch } from '@/client/actions/types';
import { Posts } from '@/client/constants/posts';
import { getMyChannelMember } from '@/entities/channels/selectors';
import { selectPost } from '@/entities/posts/actions';
import { getPost, makeGetPostIdsForThread } from '@/entities/posts/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { KeyboardBar } from '@/platform/keyboard';
import { useClose } from '@/platform/navigation';
import type { StoreState } from '@/store/state';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { useNavigatorStyles } from '@/ui/theme/theme';

const isMember = (state: StoreState, channelId = ''): boolean => getMyChannelMember(state, channelId) !== null;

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
  const isDeleted = useSelector((state: StoreState) => getPost(state, rootId)?.state === Posts.POST_DELETED);
  const thread = useThreadLoad(rootId);
  const box = useRef<CommentBoxHandle>(null);
  useNavigatorStyles(componentId, theme);
  useSelectedThread(rootId);
  useEnd(rootId, thread.load);

  const hasRootPost = postIds.includes(rootId);
  const hadRootPost = useRef(false);
  if (hasRootPost) hadRootPost.current = true;

  const missing = <MissingThread error={thread.error} isDeleted={isDeleted} onRetry={() => void thread.load()} />;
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
            missing={!isDeleted && (thread.isLoaded || postIds.length > commentCount) ? null : missing}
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

/**
 * The page closes when its bulletin has been deleted here. When only the board was left, perhaps on another device, it
 * stays if the bulletin can still be read.
 */
function useEnd(rootId: string, load: () => Promise<boolean>): void {
  const store = useStore<StoreState>();
  const close = useClose();
  const boardId = useSelector((state: StoreState) => getPost(state, rootId)?.channel_id);
  const isFollowed = useSelector((state: StoreState) => isMember(state, boardId));
  const before = useRef({ boardId, isFollowed });
  useEffect(() => {
    const last = before.current;
    before.current = { boardId, isFollowed };
    if (boardId || !last.boardId) return;
    if (last.isFollowed && !isMember(store.getState(), last.boardId)) void load().then((isThere) => isThere || close());
    else close();
  }, [store, close, load, boardId, isFollowed]);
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
