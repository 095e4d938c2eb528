/** The screens of this room by the names under which navigation opens them. */
export const searchScreens = {
  Search: async () => (await import('@/search/Search')).Search,
  ChannelSuggestion: async () => (await import('@/search/ChannelSuggestion')).ChannelSuggestion,
  Permalink: async () => (await import('@/search/posts/Permalink')).Permalink,
  PinnedPosts: async () => (await import('@/search/posts/PinnedPosts')).PinnedPosts,
  FlaggedPosts: async () => (await import('@/search/posts/FlaggedPosts')).FlaggedPosts,
  RecentMentions: async () => (await import('@/search/posts/RecentMentions')).RecentMentions,
};
