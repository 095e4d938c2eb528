export type ChannelPostListProps = {
  channelId: string;
  /** The newest first. */
  postIds?: readonly string[] | null;
  lastViewedAt?: number;
  /** Whether the server may have older posts. */
  loadMorePostsVisible: boolean;
  refreshing: boolean;
  channelRefreshingFailed?: boolean;
  /** Called when an empty list has got posts. */
  updateNativeScrollView?: () => void;
};

/** The posts of the open channel, with what loads more of them and what tells of a failure. */
export function ChannelPostList(_props: ChannelPostListProps) {
  return null;
}
