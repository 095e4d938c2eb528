/** The screens of this room by the names under which navigation opens them. */
export const searchScreens = {
  Search: async () => (await import('@/ui/screens/EmptyScreen')).emptyScreen('Search'),
  TopicFullList: undefined,
  Permalink: undefined,
  PinnedPosts: undefined,
  FlaggedPosts: undefined,
  RecentMentions: undefined,
};
