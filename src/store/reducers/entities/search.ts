import { PostTypes, SearchTypes } from '@/client/action-types/posts';
import { PreferenceTypes } from '@/client/action-types/preferences';
import { UserTypes } from '@/client/action-types/users';
import { Preferences } from '@/client/constants/preferences';
import type { Dict, PostRecord, PreferenceRecord, SearchParams } from '@/client/records';
import { combine, each, keyReducer, type With } from '@/store/reducers/create';
import { keep, without } from '@/store/reducers/lists';
import { omit, put } from '@/store/reducers/maps';
import { assign } from '@/store/reducers/records';
import type { RecentSearch, SearchState } from '@/store/state';

type OnePost = With<{ data: PostRecord }>;
type Term = With<{ data?: { teamId: string; params: SearchParams } }>;

const flaggedIn = (preferences: PreferenceRecord[]) =>
  preferences
    .filter((preference) => preference.category === Preferences.CATEGORY_FLAGGED_POST)
    .map((preference) => preference.name);

const removePost = (ids: string[], { data }: OnePost) => without(ids, data.id);

function unpin(pinned: Dict<string[]>, { data }: OnePost): Dict<string[]> {
  const ids = pinned[data.channel_id];
  return ids ? put(pinned, data.channel_id, without(ids, data.id)) : pinned;
}

function receivePinned(pinned: Dict<string[]>, action: OnePost): Dict<string[]> {
  const { id, channel_id, is_pinned } = action.data;
  if (!is_pinned) return unpin(pinned, action);
  const ids = pinned[channel_id] ?? [];
  return ids.includes(id) ? pinned : put(pinned, channel_id, [id, ...ids]);
}

function rememberTerm(recent: Dict<RecentSearch[]>, { data }: Term): Dict<RecentSearch[]> {
  if (!data) return recent;
  const { teamId, params } = data;
  const search = { terms: params.terms, isOrSearch: params.is_or_search };
  const searches = recent[teamId] ?? [];
  const isKnown = searches.some((other) => other.terms === search.terms);
  return put(
    recent,
    teamId,
    isKnown ? searches.map((other) => (other.terms === search.terms ? search : other)) : [...searches, search],
  );
}

export const search = combine<SearchState>({
  flagged: keyReducer<string[]>([], {
    [SearchTypes.RECEIVED_SEARCH_FLAGGED_POSTS]: (_, { data }) => data.order,
    [PreferenceTypes.RECEIVED_PREFERENCES]: (state, { data = [] }) => {
      const added = new Set(flaggedIn(data).filter((id) => !state.includes(id)));
      return added.size ? [...[...added].reverse(), ...state] : state;
    },
    [PreferenceTypes.DELETED_PREFERENCES]: (state, { data = [] }) => {
      const gone = flaggedIn(data);
      return keep(state, (id) => !gone.includes(id));
    },
    [PostTypes.POST_REMOVED]: removePost,
    ...each<string[]>([SearchTypes.REMOVE_SEARCH_POSTS, UserTypes.LOGOUT_SUCCESS], 'initial'),
  }),
  pinned: keyReducer<Dict<string[]>>(
    {},
    {
      [SearchTypes.RECEIVED_SEARCH_PINNED_POSTS]: (state, { data }) =>
        put(state, data.channelId, [...data.pinned.order].reverse()),
      [PostTypes.RECEIVED_POST]: receivePinned,
      ...each<Dict<string[]>>([PostTypes.POST_DELETED, PostTypes.POST_REMOVED], unpin),
      [SearchTypes.REMOVE_SEARCH_PINNED_POSTS]: (state, { data }) => omit(state, data.channelId),
      [UserTypes.LOGOUT_SUCCESS]: 'initial',
    },
  ),
  results: keyReducer<string[]>([], {
    [SearchTypes.RECEIVED_SEARCH_POSTS]: (state, { data, isGettingMore }) =>
      isGettingMore ? [...new Set([...state, ...data.order])] : data.order,
    [PostTypes.POST_REMOVED]: removePost,
    ...each<string[]>([SearchTypes.REMOVE_SEARCH_POSTS, UserTypes.LOGOUT_SUCCESS], 'initial'),
  }),
  matches: keyReducer<Dict<string[]>>(
    {},
    {
      [SearchTypes.RECEIVED_SEARCH_POSTS]: (state, { data, isGettingMore }) =>
        isGettingMore ? assign(state, data.matches ?? {}) : (data.matches ?? {}),
      [PostTypes.POST_REMOVED]: (state, { data }) => omit(state, data.id),
      ...each<Dict<string[]>>([SearchTypes.REMOVE_SEARCH_POSTS, UserTypes.LOGOUT_SUCCESS], 'initial'),
    },
  ),
  recent: keyReducer<Dict<RecentSearch[]>>(
    {},
    {
      // Words whose search fails need not be typed again.
      ...each([SearchTypes.SEARCH_POSTS_REQUEST, SearchTypes.RECEIVED_SEARCH_TERM], rememberTerm),
      [SearchTypes.REMOVE_SEARCH_TERM]: (state, { data }) => {
        const searches = state[data.teamId];
        return searches
          ? put(
              state,
              data.teamId,
              keep(searches, (other) => other.terms !== data.terms),
            )
          : state;
      },
      [UserTypes.LOGOUT_SUCCESS]: 'initial',
    },
  ),
  current: keyReducer<SearchState['current']>(
    {},
    {
      [SearchTypes.RECEIVED_SEARCH_TERM]: (state, { data: { teamId, params, isEnd } }) =>
        put(state, teamId, { params, isEnd }),
      [UserTypes.LOGOUT_SUCCESS]: 'initial',
    },
  ),
  isSearchingTerm: keyReducer<boolean>(false, {
    [SearchTypes.SEARCH_POSTS_REQUEST]: (_, { isGettingMore }) => !isGettingMore,
    ...each<boolean>([SearchTypes.SEARCH_POSTS_SUCCESS, SearchTypes.SEARCH_POSTS_FAILURE], 'initial'),
  }),
  isSearchGettingMore: keyReducer<boolean>(false, {
    [SearchTypes.SEARCH_POSTS_REQUEST]: (_, { isGettingMore }) => Boolean(isGettingMore),
    ...each<boolean>([SearchTypes.SEARCH_POSTS_SUCCESS, SearchTypes.SEARCH_POSTS_FAILURE], 'initial'),
  }),
});
