import { useState } from 'react';
import { LayoutAnimation } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { countVotes, opposite, tapVote, type Vote } from '@/board/votes/votes';
import type { Dispatch } from '@/client/actions/types';
import type { PostRecord } from '@/client/records';
import { getCurrentUserId } from '@/entities/base';
import { isPostPendingOrFailed } from '@/entities/posts/helpers';
import { makeGetReactionsForPost } from '@/entities/posts/selectors';
import { isUserBlocked } from '@/entities/preferences/helpers';
import { getMyPreferences } from '@/entities/preferences/selectors';
import { setReaction } from '@/shell/chat/emoji';
import type { StoreState } from '@/store/state';

/** The votes on a post, which are reactions to it, and what a tap on one of them does. */
export function useVotes(post: PostRecord) {
  const dispatch = useDispatch<Dispatch>();
  const [getReactions] = useState(makeGetReactionsForPost);
  const userId = useSelector(getCurrentUserId);
  const isBlocked = useSelector((state: StoreState) => isUserBlocked(post.user_id, getMyPreferences(state)));
  const reactions = useSelector((state: StoreState) => getReactions(state, post.id));
  const { counts, marks } = countVotes(reactions, userId);

  const handleReactPost = (vote: Vote): void => {
    // The server knows a post that is on its way under no id yet.
    if (isBlocked || isPostPendingOrFailed(post)) return;
    const next = tapVote(marks, vote);
    LayoutAnimation.configureNext(LayoutAnimation.Presets.easeInEaseOut);
    for (const each of [vote, opposite(vote)]) {
      if (next[each] !== marks[each]) void dispatch(setReaction(post.id, each, next[each]));
    }
  };

  return { counts, marks, handleReactPost };
}
