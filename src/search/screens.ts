/** The screens of this room by the names under which navigation opens them. */
export const searchScreens = {
  Search: async () => (await import('@/search/Search')).Search,
  TopicFullList: async () => (await import('@/search/TopicFullList')).TopicFullList,
  Permalink: undefined,
  PinnedPosts: undefined,
  FlaggedPosts: undefined,
  RecentMentions: undefined,
};
