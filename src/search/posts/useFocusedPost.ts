import { useCallback, useEffect, useRef, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import type { Dispatch, PlainThunk } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { isRefused } from '@/common/errors';
import { getCurrentUserId } from '@/entities/base';
import { getChannel, joinChannel } from '@/entities/channels/actions';
import { getAllChannels, getMyChannelMember } from '@/entities/channels/selectors';
import { getPostsAround, getPostThread } from '@/entities/posts/loading';
import { getPost, makeGetPostIdsAroundPost } from '@/entities/posts/selectors';
import type { StoreState } from '@/store/state';

/** So many posts show on either side of the one that was looked for. */
const AROUND = 10;
const WINDOW = { postsBeforeCount: AROUND, postsAfterCount: AROUND };

type Outcome = 'shown' | 'refused' | 'failed';

/** Loads a post with those around it. An open channel is joined on the way, as its posts can be read only from within. */
const loadPosts =
  (postId: string, isKnown: () => boolean): PlainThunk<Promise<Outcome>> =>
  async (dispatch, getState) => {
    const { error } = await dispatch(getPostThread(postId, false));
    const post = getPost(getState(), postId);
    if (error && !isKnown()) return isRefused(error) ? 'refused' : 'failed';
    if (!post) return 'refused';

    const { channel_id: id } = post;
    const channel = getAllChannels(getState())[id] ?? (await dispatch(getChannel(id))).data;
    if (channel?.type === General.OPEN_CHANNEL && !getMyChannelMember(getState(), id)) {
      await dispatch(joinChannel(getCurrentUserId(getState()), channel.team_id, id, null));
    }
    await dispatch(getPostsAround(id, postId, AROUND));
    return isKnown() ? 'shown' : 'failed';
  };

/** The post that a link leads to, its neighbours and its channel. Each post is loaded once, until `retry` is called. */
export function useFocusedPost() {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const focusedPostId = useSelector((state: StoreState) => state.entities.posts.currentFocusedPostId);
  const channelId = useSelector((state: StoreState) => getPost(state, focusedPostId)?.channel_id);
  // A post that is deleted meanwhile leaves the way to its channel open.
  const lastChannelId = useRef('');
  if (channelId) lastChannelId.current = channelId;
  const channel = useSelector((state: StoreState) => getAllChannels(state)[lastChannelId.current]);
  const [getPostIds] = useState(makeGetPostIdsAroundPost);
  const selectIds = useCallback(
    (state: StoreState, postId: string) => getPostIds(state, postId, getPost(state, postId)?.channel_id ?? '', WINDOW),
    [getPostIds],
  );
  const known = useSelector((state: StoreState) => selectIds(state, focusedPostId));
  // What has shown stays while the card closes.
  const last = useRef(known);
  if (known?.length) last.current = known;

  const [outcome, setOutcome] = useState<{ postId: string; value: Outcome }>();
  const load = useCallback(
    async (postId: string) => {
      const isKnown = () => Boolean(selectIds(store.getState(), postId)?.length);
      const value = await dispatch(loadPosts(postId, isKnown));
      if (store.getState().entities.posts.currentFocusedPostId === postId) setOutcome({ postId, value });
    },
    [dispatch, store, selectIds],
  );
  useEffect(() => {
    if (!focusedPostId) return;
    const isEnough = (selectIds(store.getState(), focusedPostId)?.length ?? 0) >= AROUND;
    if (isEnough) setOutcome({ postId: focusedPostId, value: 'shown' });
    else void load(focusedPostId);
  }, [store, focusedPostId, selectIds, load]);

  const retry = () => {
    setOutcome(undefined);
    void load(focusedPostId);
  };
  const isCurrent = !focusedPostId || outcome?.postId === focusedPostId;
  return {
    focusedPostId,
    channel,
    postIds: last.current ?? [],
    status: isCurrent && outcome ? outcome.value : 'loading',
    retry,
  };
}
