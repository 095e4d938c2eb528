import { useSelector } from 'react-redux';
import type { Thunk } from '@/client/actions/types';
import { clearSearch, getRecentMentions } from '@/entities/search/actions';
import { useIntl } from '@/i18n/IntlProvider';
import { FoundPosts } from '@/search/posts/FoundPosts';
import type { StoreState } from '@/store/state';

/** They take the place of what was searched for last. */
const loadMentions = (): Thunk => async (dispatch) => {
  await dispatch(clearSearch());
  return dispatch(getRecentMentions());
};

/** The posts that name the user. */
export function RecentMentions() {
  const intl = useIntl();
  return (
    <FoundPosts
      load={loadMentions}
      postIds={useSelector((state: StoreState) => state.entities.search.results)}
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
