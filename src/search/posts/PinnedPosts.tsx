import { useSelector } from 'react-redux';
import { getPinnedPosts } from '@/entities/search/actions';
import { useIntl } from '@/i18n/IntlProvider';
import { FoundPosts } from '@/search/posts/FoundPosts';
import type { StoreState } from '@/store/state';

const PIN = require('../../../assets/images/no_results/pin.png');

export type PinnedPostsProps = { componentId: string; currentChannelId: string };

/** What everybody in a channel should have seen. */
export function PinnedPosts({ currentChannelId }: PinnedPostsProps) {
  const intl = useIntl();
  return (
    <FoundPosts
      load={() => getPinnedPosts(currentChannelId)}
      postIds={useSelector((state: StoreState) => state.entities.search.pinned[currentChannelId])}
      highlightPinnedOrFlagged
      skipPinnedHeader
      empty={{
        image: PIN,
        title: intl.formatMessage({ id: 'mobile.pinned_posts.empty_title' }),
        description: intl.formatMessage({ id: 'mobile.pinned_posts.empty_description' }),
      }}
    />
  );
}
