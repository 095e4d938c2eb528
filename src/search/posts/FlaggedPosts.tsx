import { useSelector } from 'react-redux';
import { getFlaggedPosts } from '@/entities/search/actions';
import { useIntl } from '@/i18n/IntlProvider';
import { FoundPosts } from '@/search/posts/FoundPosts';
import type { StoreState } from '@/store/state';

/** The posts that the user wants to come back to. */
export function FlaggedPosts() {
  const intl = useIntl();
  return (
    <FoundPosts
      load={getFlaggedPosts}
      postIds={useSelector((state: StoreState) => state.entities.search.flagged)}
      withChannelNames
      highlightPinnedOrFlagged={false}
      skipFlaggedHeader
      skipPinnedHeader
      empty={{
        iconName: 'ios-flag',
        title: intl.formatMessage({ id: 'mobile.flagged_posts.empty_title' }),
        description: intl.formatMessage({ id: 'mobile.flagged_posts.empty_description' }),
      }}
    />
  );
}
