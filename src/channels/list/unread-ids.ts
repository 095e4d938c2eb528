import { General } from '@/client/constants/general';
import { createIdsSelector } from '@/common/selectors';
import { getUnreadChannels } from '@/entities/channels/sidebar';
import { isTablet } from '@/platform/device';
import type { StoreState } from '@/store/state';

const getKeptUnread = (state: StoreState) => (isTablet ? state.views.channel.keepChannelIdAsUnread : null);

export const getUnreadIds = createIdsSelector(
  [(state: StoreState) => getUnreadChannels(state, getKeptUnread(state))],
  (channels) => channels.filter(({ type }) => type !== General.BB_CHANNEL).map(({ id }) => id),
);
