import { PostTypes } from '@/client/action-types/posts';
import type { Dict, OrderedPosts, PostMetadata, PostRecord } from '@/client/records';
import { each, type With } from '@/store/reducers/create';
import { addMissing } from '@/store/reducers/records';

/** What happens to a map whenever posts arrive. */
export function onPosts<T>(next: (state: T, posts: PostRecord[]) => T) {
  return {
    ...each<T>([PostTypes.RECEIVED_NEW_POST, PostTypes.RECEIVED_POST], (state, { data }: With<{ data: PostRecord }>) =>
      next(state, [data]),
    ),
    ...each<T>([PostTypes.RECEIVED_POSTS], (state, { data }: With<{ data: OrderedPosts }>) =>
      next(state, Object.values(data.posts)),
    ),
  };
}

/** Adds the records that arriving posts bring along. Those already held may be newer and stay. */
export function fromPosts<T extends { id: string }>(read: (metadata: PostMetadata) => T[] | null | undefined) {
  return onPosts<Dict<T>>((state, posts) =>
    addMissing(
      state,
      posts.flatMap((post) => (post.metadata && read(post.metadata)) ?? []),
    ),
  );
}
