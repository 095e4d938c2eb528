import { createIdsSelector } from '@/common/selectors';
import { isArchivedChannel } from '@/entities/channels/helpers';
import { filterPostIds } from '@/entities/channels/selectors';
import { getConfig } from '@/entities/general/selectors';
import { isDateLine } from '@/posts/list/row-ids';
import { makePreparePostIdsForSearchPosts } from '@/search/posts/rows';
import type { StoreState } from '@/store/state';

const NOTHING: readonly string[] = [];

const getResults = (state: StoreState): readonly string[] => state.entities.search.results;

export const showsArchivedChannels = (state: StoreState): boolean =>
  getConfig(state).ExperimentalViewArchivedChannels === 'true';

/** The posts that were found, in the server's order, without those that are not to be seen. */
export const makeGetFoundPostIds = () => {
  const getRows = makePreparePostIdsForSearchPosts();
  const getArchived = filterPostIds(isArchivedChannel);
  return createIdsSelector(
    [
      (state: StoreState) => getRows(state, getResults(state)),
      (state: StoreState) => (showsArchivedChannels(state) ? NOTHING : getArchived(state, getResults(state))),
    ],
    (rows, hidden) => rows.filter((id) => !isDateLine(id) && !hidden.includes(id)),
  );
};
