import type { Theme } from '@/entities/preferences/theme';

export type PostReactionsProps = {
  postId: string;
  /** The row ends at the right, under the own message. */
  isOwnerPost: boolean;
  theme: Theme;
};

/** How people have answered a post with emoji. Nothing is drawn yet. */
export function PostReactions(_: PostReactionsProps) {
  return null;
}
