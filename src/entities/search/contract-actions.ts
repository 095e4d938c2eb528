import { SearchTypes } from '@/client/action-types/posts';
import { storing } from '@/entities/request';
import { searchPostsWithParams } from '@/entities/search/actions';

// Operations that the app offers to callers outside its own screens.

const SEARCH_PAGE = 20;

export const searchPosts = (teamId: string, terms: string, isOrSearch: boolean, includeDeletedChannels: boolean) =>
  searchPostsWithParams(teamId, {
    terms,
    is_or_search: isOrSearch,
    include_deleted_channels: includeDeletedChannels,
    page: 0,
    per_page: SEARCH_PAGE,
  });

export const clearPinnedPosts = (channelId: string) =>
  storing({ type: SearchTypes.REMOVE_SEARCH_PINNED_POSTS, data: { channelId } });
