import type { StyleProp, ViewStyle } from 'react-native';
import type { PostRecord } from '@/client/records';
import type { Config as ManagedConfig } from '@/platform/managedConfig/types';

/** What a list hands on to each of its rows. */
export type PostRowProps = {
  /** The rows around this one, of any kind; null at the end of the list. */
  previousPostId?: string | null;
  nextPostId?: string | null;
  beforePrevPostId?: string | null;
  /** Shows which posts belong to one thread. */
  renderReplies?: boolean;
  isSearchResult?: boolean;
  highlightPinnedOrFlagged?: boolean;
  shouldRenderReplyButton?: boolean;
  /** Where the list is, such as "thread". */
  location?: string;
  managedConfig?: ManagedConfig;
  onPress?: (post: PostRecord) => void;
  onHashtagPress?: (hashtag: string) => void;
  onPermalinkPress?: (postId: string, teamName: string) => void;
};

export type PostItemProps = PostRowProps & {
  postId?: string;
  /** In place of the stored post. */
  post?: PostRecord;
  highlight?: boolean;
  /** The newest row of its list. */
  isLastPost?: boolean;
  skipFlaggedHeader?: boolean;
  skipPinnedHeader?: boolean;
  showFullDate?: boolean;
  /** Shows the whole message, in the card of a long post. */
  showLongPost?: boolean;
  onReply?: (post: PostRecord) => void;
  onReplyPress?: (commentedOnPost: PostRecord | null) => void;
  style?: StyleProp<ViewStyle>;
};

/** One post of a list. */
export function PostItem(_props: PostItemProps) {
  return null;
}
