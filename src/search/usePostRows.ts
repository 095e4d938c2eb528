import { useState } from 'react';
import { useSelector } from 'react-redux';
import { RequestStatus } from '@/client/constants/values';
import { makeGetFoundPostIds } from '@/search/found-posts';
import { hasPostsFor } from '@/search/useSearch';
import type { StoreState } from '@/store/state';

export type PostRow = { kind: 'searching' | 'nothing' | 'failed' } | { kind: 'post'; id: string };

/** What stands under the title of the posts: those that were found, or how the search for them stands. */
export function usePostRows(searchedTerm: string): readonly PostRow[] {
  const [getIds] = useState(makeGetFoundPostIds);
  const ids = useSelector(getIds);
  const status = useSelector((state: StoreState) => state.requests.search.searchPosts.status);
  const isGettingMore = useSelector((state: StoreState) => state.entities.search.isSearchGettingMore);
  const areTheirs = useSelector((state: StoreState) => hasPostsFor(state, searchedTerm));

  if (!searchedTerm) return [];
  const posts = ids.map((id) => ({ kind: 'post', id }) as const);
  switch (status) {
    case RequestStatus.STARTED:
      return isGettingMore ? posts : [{ kind: 'searching' }];
    case RequestStatus.SUCCESS:
      if (!areTheirs) return [{ kind: 'searching' }];
      return posts.length ? posts : [{ kind: 'nothing' }];
    case RequestStatus.FAILURE:
      // The posts of an earlier search say nothing of this one; those before a failed page stay.
      return posts.length && areTheirs ? posts : [{ kind: 'failed' }];
    default:
      return [{ kind: 'searching' }];
  }
}
