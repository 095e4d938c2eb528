import { useCallback, useState } from 'react';
import { useStore } from 'react-redux';
import type { StoreState } from '@/store/state';

/** A list draws all rows up to the one that it opens at, so it opens no further back than this. */
export const MOST_POSTS = 50;

type PostIds = readonly string[] | null | undefined;

/**
 * Of the posts of a channel, the newest first, those that it opens with. Where more of them are new, the others wait
 * until somebody goes there, and `showAll` brings them.
 */
export function useFirstPosts(channelId: string, postIds: PostIds, lastViewedAt = 0) {
  const store = useStore<StoreState>();
  const opened = postIds?.length ? channelId : '';
  const [first, setFirst] = useState({ opened: '', oldest: '' });
  if (first.opened !== opened) {
    const { posts } = store.getState().entities.posts;
    const [oldest = '', next = ''] = postIds?.slice(MOST_POSTS - 1, MOST_POSTS + 1) ?? [];
    const isNew = lastViewedAt > 0 && (posts[next]?.create_at ?? 0) > lastViewedAt;
    setFirst({ opened, oldest: isNew ? oldest : '' });
  }
  const showAll = useCallback(() => setFirst({ opened, oldest: '' }), [opened]);
  const count = first.oldest ? (postIds?.indexOf(first.oldest) ?? -1) + 1 : 0;
  return { shownIds: count ? postIds?.slice(0, count) : postIds, showAll: count ? showAll : undefined };
}
