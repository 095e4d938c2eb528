import { useState } from 'react';
import type { Thunk } from '@/client/actions/types';
import { clearSearch, getRecentMentions } from '@/entities/search/actions';
import { useIntl } from '@/i18n/IntlProvider';
import { FoundPosts } from '@/search/posts/FoundPosts';

/** The posts that name the user. */
export function RecentMentions() {
  const intl = useIntl();
  // A search that is opened from here replaces the list in the store.
  const [postIds, setPostIds] = useState<readonly string[]>();
  const loadMentions = (): Thunk => async (dispatch) => {
    await dispatch(clearSearch());
    const answer = await dispatch(getRecentMentions());
    if (answer.data) setPostIds(answer.data.order);
    return answer;
  };
  return (
    <FoundPosts
      load={loadMentions}
      postIds={postIds}
      withChannelNames
      skipPinnedHeader
      empty={{
        iconName: 'ios-at',
        title: intl.formatMessage({ id: 'mobile.recent_mentions.empty_title' }),
        description: intl.formatMessage({ id: 'mobile.recent_mentions.empty_description' }),
      }}
    />
  );
}
