/** The screens of this room by the names under which navigation opens them. */
export const postsScreens = {
  PostOptions: undefined,
  ReactionList: undefined,
  ReportPost: undefined,
  LongPost: undefined,
  Gallery: undefined,
  ImagePreview: undefined,
};
