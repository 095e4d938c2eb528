import { useRef, useState } from 'react';
import { LayoutAnimation } from 'react-native';
import { shallowEqual, useDispatch, useSelector } from 'react-redux';
import { countVotes, getChanges, type Marks, tapVote, type Vote } from '@/board/votes/votes';
import type { Dispatch, ThunkResult } from '@/client/actions/types';
import type { PostRecord } from '@/client/records';
import { getCurrentUserId } from '@/entities/base';
import * as postActions from '@/entities/posts/actions';
import { isPostPendingOrFailed } from '@/entities/posts/helpers';
import { makeGetReactionsForPost } from '@/entities/posts/selectors';
import { isUserBlocked } from '@/entities/preferences/helpers';
import { getMyPreferences } from '@/entities/preferences/selectors';
import type { StoreState } from '@/store/state';
import { useErrorFlash } from '@/ui/flash/useErrorFlash';

const NOTHING_SENT: Promise<unknown> = Promise.resolve();

/**
 * The votes on a post, and what a tap on one of them does. The user's own vote shows at once; when the answers are
 * there, the store says what holds, so that a refused vote is gone again.
 */
export function useVotes(post: PostRecord) {
  const dispatch = useDispatch<Dispatch>();
  const showError = useErrorFlash();
  const [getReactions] = useState(makeGetReactionsForPost);
  const userId = useSelector(getCurrentUserId);
  const isBlocked = useSelector((state: StoreState) => isUserBlocked(post.user_id, getMyPreferences(state)));
  const stored = useSelector((state: StoreState) => {
    const { counts, marks } = countVotes(getReactions(state, post.id), userId);
    return { up: counts.vote_up, down: counts.vote_down, isUp: marks.vote_up, isDown: marks.vote_down };
  }, shallowEqual);
  const [wanted, setWanted] = useState<Marks | null>(null);
  const lastSent = useRef(NOTHING_SENT);

  const held: Marks = { vote_up: stored.isUp, vote_down: stored.isDown };
  const marks = wanted ?? held;
  const countOf = (count: number, vote: Vote) => count - Number(held[vote]) + Number(marks[vote]);

  const send = async (from: Marks, to: Marks, vote: Vote): Promise<void> => {
    const { add, remove } = getChanges(from, to, vote);
    const requests: Promise<ThunkResult>[] = [];
    // A vote is no emoji, so it does not join those used lately.
    if (add) requests.push(dispatch(postActions.addReaction(post.id, add)));
    if (remove) requests.push(dispatch(postActions.removeReaction(post.id, remove)));
    const refused = (await Promise.all(requests)).find(({ error }) => error)?.error;
    if (refused) showError(refused);
  };

  const handleReactPost = (vote: Vote): void => {
    // The server knows a post that is on its way under no id yet.
    if (isBlocked || isPostPendingOrFailed(post)) return;
    const next = tapVote(marks, vote);
    LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);
    setWanted(next);
    // One after the other, so that the last tap is what holds in the end.
    const sent = lastSent.current.then(() => send(marks, next, vote));
    lastSent.current = sent;
    void sent.then(() => {
      if (lastSent.current === sent) setWanted(null);
    });
  };

  return {
    counts: { vote_up: countOf(stored.up, 'vote_up'), vote_down: countOf(stored.down, 'vote_down') },
    marks,
    handleReactPost,
  };
}
