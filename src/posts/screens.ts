/** The screens of this room by the names under which navigation opens them. */
export const postsScreens = {
  Gallery: async () => (await import('@/posts/viewer/viewers')).Gallery,
  ImagePreview: async () => (await import('@/posts/viewer/viewers')).ImagePreview,
  ExpandedAnnouncementBanner: async () =>
    (await import('@/posts/banner/ExpandedAnnouncementBanner')).ExpandedAnnouncementBanner,
};
