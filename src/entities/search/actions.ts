import { SearchTypes } from '@/client/action-types/posts';
import { failRequest } from '@/client/actions/helpers';
import type { Dispatch, GetState, StageType, StoreAction, Thunk, ThunkResult } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { ViewTypes } from '@/client/constants/views';
import type { Dict, OrderedPosts, PostRecord, SearchedPosts, SearchParams } from '@/client/records';
import { perSession } from '@/common/per-session';
import { getCurrentTeamId, getCurrentUserId } from '@/entities/base';
import { getChannelAndMyMember, getChannelMembers } from '@/entities/channels/loading';
import { getProfilesAndStatusesForPosts } from '@/entities/posts/loading';
import { receivedPosts } from '@/entities/posts/received';
import { request, storing } from '@/entities/request';
import { getCurrentUserMentionKeys } from '@/entities/users/selectors';

const CHANNEL_WIDE = ['@channel', '@all', '@here'];

type Posts = Dict<PostRecord> | null | undefined;

/** Loads the channels that the posts stand in, and their members, where the store lacks them. */
export const getMissingChannelsFromPosts =
  (posts: Posts): ((dispatch: Dispatch, getState: GetState) => Promise<ThunkResult[]>) =>
  (dispatch, getState) => {
    const { channels, myMembers, membersInChannel } = getState().entities.channels;
    const channelIds = new Set(Object.values(posts ?? {}).map((post) => post.channel_id));
    return Promise.all(
      [...channelIds].flatMap((id): Promise<ThunkResult>[] => [
        ...(channels[id] && myMembers[id] ? [] : [dispatch(getChannelAndMyMember(id))]),
        ...(membersInChannel[id] ? [] : [dispatch(getChannelMembers(id))]),
      ]),
    );
  };

/** Everything that the posts need to be drawn, so that a list appears whole. */
const loadNeeds = ({ posts }: OrderedPosts, dispatch: Dispatch): Promise<unknown> =>
  Promise.all([getProfilesAndStatusesForPosts(posts, dispatch), dispatch(getMissingChannelsFromPosts(posts))]);

type Search<T> = {
  call: (getState: GetState) => Promise<T>;
  /** Puts the result where the screen looks for it. */
  show: (result: T) => StoreAction;
  /** False once something else is to stand there. */
  isWanted?: () => boolean;
  onRequest?: StageType;
  onSuccess: StageType;
  onFailure: StageType;
  batch: string;
};

const findPosts =
  <T extends OrderedPosts>({ call, show, isWanted = () => true, onSuccess, ...steps }: Search<T>): Thunk<T> =>
  (dispatch, getState) =>
    dispatch(
      request({
        ...steps,
        call: async () => {
          const result = await call(getState);
          await loadNeeds(result, dispatch);
          return result;
        },
        store: (result) => [...(isWanted() ? [show(result)] : []), receivedPosts(result), { type: onSuccess }],
      }),
    );

// --- Search by words ---

/** Until its first page is stored, the search in the store is the one before. */
type WordSearch = { isFirstPage: boolean; isStored: boolean };

type Searches = {
  /** The newest search by words; null after the results were cleared. */
  newest: WordSearch | null;
  /** The load that fills the list of results, be it a search or the recent mentions. */
  filling: object | null;
};
const searches = perSession((): Searches => ({ newest: null, filling: null }));

export const searchPostsWithParams =
  (teamId: string, params: SearchParams): Thunk<SearchedPosts> =>
  async (dispatch, getState) => {
    const isGettingMore = (params.page ?? 0) > 0;
    dispatch({ type: SearchTypes.SEARCH_POSTS_REQUEST, isGettingMore, data: { teamId, params } });
    const search: WordSearch = { isFirstPage: !isGettingMore, isStored: false };
    searches.current.newest = search;
    searches.current.filling = search;
    /** A late answer must not replace that of a newer search, nor end the waiting for it. */
    const isReplaced = () => searches.current.newest !== null && searches.current.newest !== search;

    const outcome = await dispatch(
      request({
        call: async () => {
          const result = await Client4.searchPostsWithParams(teamId, params);
          await loadNeeds(result, dispatch);
          return result;
        },
        store: (result) => {
          if (isReplaced()) return receivedPosts(result);
          const success = { type: SearchTypes.SEARCH_POSTS_SUCCESS };
          if (searches.current.filling !== search) return [receivedPosts(result), success];
          const isEnd = params.per_page !== undefined && result.order.length < params.per_page;
          return [
            { type: SearchTypes.RECEIVED_SEARCH_POSTS, data: result, isGettingMore },
            receivedPosts(result),
            { type: SearchTypes.RECEIVED_SEARCH_TERM, data: { teamId, params, isEnd } },
            success,
          ];
        },
        batch: 'SEARCH_POST_BATCH',
        fail: (thrown) =>
          failRequest(thrown, dispatch, getState, isReplaced() ? undefined : SearchTypes.SEARCH_POSTS_FAILURE),
      }),
    );
    search.isStored = !outcome.error;
    return outcome;
  };

/** The next page of the current team's search, as long as there is one. */
export const getMorePostsForSearch = (): Thunk<SearchedPosts | true> => async (dispatch, getState) => {
  const { newest } = searches.current;
  if (newest?.isFirstPage && !newest.isStored) return { data: true };
  const teamId = getCurrentTeamId(getState());
  const search = getState().entities.search.current[teamId];
  if (!search || search.isEnd) return { data: true };
  const { params } = search;
  return dispatch(searchPostsWithParams(teamId, { ...params, page: (params.page ?? 0) + 1 }));
};

export const clearSearch = (): Thunk<true> => async (dispatch) => {
  searches.current.newest = null;
  searches.current.filling = null;
  return dispatch(storing({ type: SearchTypes.REMOVE_SEARCH_POSTS }));
};
/** What stands in the search field, whether it was searched for or not. */
export const handleSearchDraftChanged = (text: string) => ({ type: ViewTypes.SEARCH_DRAFT_CHANGED, text });
export const removeSearchTerms = (teamId: string, terms: string) =>
  storing({ type: SearchTypes.REMOVE_SEARCH_TERM, data: { teamId, terms } });

// --- Fixed lists ---

export const getFlaggedPosts = () =>
  findPosts({
    call: (getState) => Client4.getFlaggedPosts(getCurrentUserId(getState()), '', getCurrentTeamId(getState())),
    show: (result) => ({ type: SearchTypes.RECEIVED_SEARCH_FLAGGED_POSTS, data: result }),
    onRequest: SearchTypes.SEARCH_FLAGGED_POSTS_REQUEST,
    onSuccess: SearchTypes.SEARCH_FLAGGED_POSTS_SUCCESS,
    onFailure: SearchTypes.SEARCH_FLAGGED_POSTS_FAILURE,
    batch: 'SEARCH_FLAGGED_POSTS_BATCH',
  });

export const getPinnedPosts = (channelId: string) =>
  findPosts({
    call: () => Client4.getPinnedPosts(channelId),
    show: (result) => ({ type: SearchTypes.RECEIVED_SEARCH_PINNED_POSTS, data: { pinned: result, channelId } }),
    onRequest: SearchTypes.SEARCH_PINNED_POSTS_REQUEST,
    onSuccess: SearchTypes.SEARCH_PINNED_POSTS_SUCCESS,
    onFailure: SearchTypes.SEARCH_PINNED_POSTS_FAILURE,
    batch: 'SEARCH_PINNED_POSTS_BATCH',
  });

/** The posts that name the user, and not just everybody. */
export const getRecentMentions = (): Thunk<OrderedPosts> => (dispatch) => {
  const mentions = {};
  searches.current.filling = mentions;
  return dispatch(
    findPosts({
      isWanted: () => searches.current.filling === mentions,
      call: (getState) => {
        const keys = getCurrentUserMentionKeys(getState()).map(({ key }) => key);
        const terms = `${keys
          .filter((key) => !CHANNEL_WIDE.includes(key))
          .join(' ')
          .trim()} `;
        return Client4.searchPosts(getCurrentTeamId(getState()), terms, true);
      },
      show: (result) => ({ type: SearchTypes.RECEIVED_SEARCH_POSTS, data: result }),
      onRequest: SearchTypes.SEARCH_RECENT_MENTIONS_REQUEST,
      onSuccess: SearchTypes.SEARCH_RECENT_MENTIONS_SUCCESS,
      onFailure: SearchTypes.SEARCH_RECENT_MENTIONS_FAILURE,
      batch: 'SEARCH_RECENT_MENTIONS_BATCH',
    }),
  );
};
