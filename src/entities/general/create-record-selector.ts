import { createSelectorCreator, lruMemoize } from 'reselect';
import { sameMembers } from '@/common/selectors';

/** A selector of a map that stays the same map while it holds the same records. */
export const createRecordSelector = createSelectorCreator({
  memoize: lruMemoize,
  memoizeOptions: { resultEqualityCheck: sameMembers },
});
