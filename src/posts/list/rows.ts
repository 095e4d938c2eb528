import { POST_TYPES } from '@/client/constants/posts';
import { createIdsSelector } from '@/common/selectors';
import { getCurrentUser } from '@/entities/base';
import { isPostPendingOrFailed, isUserActivityPost, shouldFilterJoinLeavePost } from '@/entities/posts/helpers';
import { getAllPosts, makeGetPostsForIds } from '@/entities/posts/selectors';
import { getShowJoinLeave } from '@/entities/preferences/selectors';
import {
  COMBINED_USER_ACTIVITY,
  DATE_LINE,
  isDateLine,
  isStartOfNewMessages,
  MAX_COMBINED_SYSTEM_POSTS,
  START_OF_NEW_MESSAGES,
} from '@/posts/list/row-ids';
import type { StoreState } from '@/store/state';
import { getMoveToZone } from '@/ui/dates/clock';
import { endOfDay, startOfDay } from '@/ui/dates/days';

export type RowsInput = {
  /** The newest first. */
  postIds?: readonly string[] | null;
  lastViewedAt?: number;
  indicateNewMessages?: boolean;
};

/** The rows of a channel's posts, the same list while nothing in it changes. */
export const makePreparePostIdsForPostList = () => {
  const addSeparators = makeFilterPostsAndAddSeparators();
  const combine = makeCombineUserActivityPosts();
  return (state: StoreState, input: RowsInput): string[] => combine(state, addSeparators(state, input));
};

/** Leaves out what the user does not want to see, and sets the lines for days and new messages. */
const makeFilterPostsAndAddSeparators = () => {
  const getPosts = makeGetPostsForIds();
  return createIdsSelector(
    [
      (state: StoreState, { postIds }: RowsInput) => getPosts(state, postIds),
      (_: StoreState, { lastViewedAt }: RowsInput) => lastViewedAt,
      (_: StoreState, { indicateNewMessages }: RowsInput) => indicateNewMessages,
      (state: StoreState) => state.entities.posts.selectedPostId,
      getCurrentUser,
      getShowJoinLeave,
      getMoveToZone,
    ],
    (posts, lastViewedAt, indicateNewMessages, selectedPostId, currentUser, showJoinLeave, moveToZone): string[] => {
      if (!currentUser) return [];
      const rows: string[] = [];
      let day = { start: 0, end: 0 };
      let isNewPlaced = !indicateNewMessages || !lastViewedAt;

      for (const post of [...posts].reverse()) {
        if (!post) continue;
        if (post.type === POST_TYPES.EPHEMERAL_ADD_TO_CHANNEL && !selectedPostId) continue;
        if (shouldFilterJoinLeavePost(post, showJoinLeave, currentUser.username)) continue;

        const time = moveToZone(post.create_at);
        // What is not sent stands below newer messages, and brings no earlier day back.
        if (time >= day.end || (time < day.start && !isPostPendingOrFailed(post))) {
          day = { start: startOfDay(time), end: endOfDay(time) };
          rows.push(DATE_LINE + day.start);
        }
        if (!isNewPlaced && post.create_at > (lastViewedAt ?? 0) && post.user_id !== currentUser.id) {
          rows.push(START_OF_NEW_MESSAGES);
          isNewPlaced = true;
        }
        rows.push(post.id);
      }
      return rows.reverse();
    },
  );
};

/** Puts people who came and went one after another into one row. */
const makeCombineUserActivityPosts = () =>
  createIdsSelector([(_: StoreState, rowIds: string[]) => rowIds, getAllPosts], (rowIds, posts): string[] => {
    const rows: string[] = [];
    let group: string[] = [];
    let hasCombined = false;
    const endGroup = () => {
      if (group.length) rows.push(COMBINED_USER_ACTIVITY + group.join('_'));
      group = [];
    };

    for (const rowId of rowIds) {
      const isLine = isDateLine(rowId) || isStartOfNewMessages(rowId);
      if (!isLine && isUserActivityPost(posts[rowId]?.type ?? '')) {
        if (group.length === MAX_COMBINED_SYSTEM_POSTS) endGroup();
        group.push(rowId);
        hasCombined = true;
      } else {
        endGroup();
        rows.push(rowId);
      }
    }
    endGroup();
    return hasCombined ? rows : rowIds;
  });
