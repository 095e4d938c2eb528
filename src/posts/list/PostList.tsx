import type { ReactElement } from 'react';
import type { PostRowProps } from '@/posts/row/PostItem';

type HandedOn = Omit<
  PostRowProps,
  'previousPostId' | 'nextPostId' | 'beforePrevPostId' | 'managedConfig' | 'onPress' | 'onPermalinkPress'
>;

export type PostListProps = HandedOn & {
  /** The newest first. */
  postIds?: readonly string[] | null;
  channelId?: string;
  /** With `indicateNewMessages`, the line above new messages stands before the first post after this time. */
  lastViewedAt?: number;
  indicateNewMessages?: boolean;
  /** Drawn in another colour, and scrolled to when the list opens. */
  highlightPostId?: string;
  onPostPress?: PostRowProps['onPress'];
  /** In place of opening the post over the screen. The second argument says that the list asks. */
  onPermalinkPress?: (postId: string, fromList: true) => void;
  /** Asked to load older posts, also several times in a row. */
  onLoadMoreUp?: () => void;
  onRefresh?: () => void;
  refreshing?: boolean;
  /** Drawn above the oldest post. */
  renderFooter?: () => ReactElement | null;
  /** Draws the rows anew when it changes; older posts are asked for while the rows do not fill the list. */
  extraData?: unknown;
  scrollViewNativeID?: string;
};

/** The posts of a channel or thread, the newest at the bottom. */
export function PostList(_props: PostListProps) {
  return null;
}
