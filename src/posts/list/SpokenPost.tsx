import { useEffect, useState } from 'react';
import { useSelector, useStore } from 'react-redux';
import type { PostRecord } from '@/client/records';
import { getCurrentUser } from '@/entities/base';
import { toServerTime } from '@/entities/general/server-time';
import { isPostPendingOrFailed, shouldFilterJoinLeavePost } from '@/entities/posts/helpers';
import { getPost } from '@/entities/posts/selectors';
import { isUserBlocked } from '@/entities/preferences/helpers';
import { getMyPreferences, getShowJoinLeave } from '@/entities/preferences/selectors';
import { useIsCovered } from '@/platform/navigation';
import { CommentedOnPreview } from '@/posts/row/CommentedOnPreview';
import type { StoreState } from '@/store/state';
import { FormattedText } from '@/ui/FormattedText';
import { HeardNews } from '@/ui/HeardNews';

/** Nobody can follow messages by ear that come faster, and nothing is drawn for them meanwhile. */
const PAUSE = 500;

type PostIds = readonly string[] | null | undefined;

/** The newest post of others that was written after this time. Whom one has blocked is not heard. */
function getNewestOfOthers(state: StoreState, postIds: PostIds, since: number): PostRecord | undefined {
  const { id: userId = '', username = '' } = getCurrentUser(state) ?? {};
  const isHeard = (post: PostRecord) =>
    post.user_id !== userId &&
    !isUserBlocked(post.user_id, getMyPreferences(state)) &&
    !shouldFilterJoinLeavePost(post, getShowJoinLeave(state), username);
  for (const id of postIds ?? []) {
    const post = getPost(state, id);
    if (!post || isPostPendingOrFailed(post)) continue;
    if (post.create_at <= since) return undefined;
    if (isHeard(post)) return post;
  }
  return undefined;
}

/** Out of sight, for screen readers: what others write while the channel shows, and that the last message has failed. */
export function SpokenPost({ postIds }: { postIds: PostIds }) {
  const isCovered = useIsCovered();
  const store = useStore<StoreState>();
  const [since, setSince] = useState(() => toServerTime(store.getState(), Date.now()));
  useEffect(() => {
    // What was heard before would be said again when the channel comes back into sight.
    if (isCovered) setSince(toServerTime(store.getState(), Date.now()));
  }, [isCovered, store]);

  const newest = useSelector((state: StoreState) => (isCovered ? undefined : getNewestOfOthers(state, postIds, since)));
  const [spoken, speak] = useState<PostRecord>();
  useEffect(() => {
    const timer = setTimeout(() => speak(newest), PAUSE);
    return () => clearTimeout(timer);
  }, [newest]);

  const [lastId = ''] = postIds ?? [];
  const hasFailed = useSelector((state: StoreState) => getPost(state, lastId)?.failed);
  return (
    <HeardNews>
      {hasFailed && <FormattedText key={lastId} id="mobile.post.failed_title" />}
      {spoken && <CommentedOnPreview key={spoken.id} commentedOnPost={spoken} />}
    </HeardNews>
  );
}
