// A list of posts is drawn from row ids, the newest first. A row is a post, under the post's own id, a line with the
// date, the line above new messages, or one row for several people who came and went.

export const DATE_LINE = 'date-';
export const START_OF_NEW_MESSAGES = 'start-of-new-messages';
export const COMBINED_USER_ACTIVITY = 'user-activity-';
export const MAX_COMBINED_SYSTEM_POSTS = 100;

const COMBINED = /^user-activity-[^_]+(?:_[^_]+)*$/;

export const isStartOfNewMessages = (rowId: string): boolean => rowId === START_OF_NEW_MESSAGES;
export const isDateLine = (rowId: string): boolean => rowId.startsWith(DATE_LINE);
export const isCombinedUserActivityPost = (rowId: string): boolean => COMBINED.test(rowId);

/** Some lists write more behind the number. */
export const getDateForDateLine = (rowId: string): number => Number.parseInt(rowId.slice(DATE_LINE.length), 10);

export const getPostIdsForCombinedUserActivityPost = (rowId: string): string[] =>
  rowId.slice(COMBINED_USER_ACTIVITY.length).split('_');

const isLine = (rowId: string): boolean => isStartOfNewMessages(rowId) || isDateLine(rowId);

const postIdsOf = (rowId: string | undefined): string[] => {
  if (rowId === undefined) return [];
  return isCombinedUserActivityPost(rowId) ? getPostIdsForCombinedUserActivityPost(rowId) : [rowId];
};

/** The newest post of the rows. */
export const getFirstPostId = (rowIds: readonly string[]): string =>
  postIdsOf(rowIds.find((rowId) => !isLine(rowId)))[0] ?? '';

/** The oldest post of the rows. */
export const getLastPostId = (rowIds: readonly string[]): string =>
  postIdsOf(rowIds.findLast((rowId) => !isLine(rowId))).at(-1) ?? '';

/** Where the oldest post stands. */
export const getLastPostIndex = (rowIds: readonly string[] | null | undefined): number =>
  Math.max(0, rowIds?.findLastIndex((rowId) => !isLine(rowId)) ?? 0);
