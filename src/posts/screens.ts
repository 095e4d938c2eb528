/** The screens of this room by the names under which navigation opens them. */
export const postsScreens = {
  PostOptions: async () => (await import('@/posts/options/PostOptions')).PostOptions,
  ReactionList: async () => (await import('@/posts/reactions/ReactionList')).ReactionList,
  ReportPost: async () => (await import('@/posts/report/ReportPost')).ReportPost,
  LongPost: async () => (await import('@/posts/long/LongPost')).LongPost,
  Gallery: async () => (await import('@/posts/viewer/viewers')).Gallery,
  ImagePreview: async () => (await import('@/posts/viewer/viewers')).ImagePreview,
  ExpandedAnnouncementBanner: async () =>
    (await import('@/posts/banner/ExpandedAnnouncementBanner')).ExpandedAnnouncementBanner,
};
