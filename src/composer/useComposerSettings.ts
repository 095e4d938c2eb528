import { useSelector } from 'react-redux';
import { General } from '@/client/constants/general';
import { getMaxMessageLength } from '@/composer/send-rules';
import { isDirectChannel } from '@/entities/channels/helpers';
import { getAllChannelStats, getChannel, isChannelReadOnlyById } from '@/entities/channels/selectors';
import { getConfig } from '@/entities/general/selectors';
import { hasEmploymentInfo, isGuest } from '@/entities/users/helpers';
import { getCurrentUser, getStatusForUserId } from '@/entities/users/selectors';
import { getChannelMembersForDm } from '@/shell/views/utils';
import type { StoreState } from '@/store/state';

/** What the server, the user and the channel that is written to allow. */
export function useComposerSettings(channelId: string) {
  const config = useSelector(getConfig);
  const channel = useSelector((state: StoreState) => getChannel(state, channelId));
  const user = useSelector(getCurrentUser);
  const status = useSelector((state: StoreState) => getStatusForUserId(state, user?.id ?? ''));
  const isReadOnly = useSelector((state: StoreState) => isChannelReadOnlyById(state, channelId));
  const memberCount = useSelector((state: StoreState) => getAllChannelStats(state)[channelId]?.member_count ?? 0);
  const isTeammateGone = useSelector((state: StoreState) =>
    getChannelMembersForDm(state, channel).some(({ delete_at }) => delete_at !== 0),
  );

  return {
    channelDisplayName: channel?.display_name ?? '',
    channelTeamId: channel?.team_id ?? '',
    channelIsArchived: Boolean(channel?.delete_at),
    channelIsReadOnly: isReadOnly || isGuest(user),
    currentChannelMembersCount: memberCount,
    currentUserId: user?.id ?? '',
    /** Employment information makes up for a missing account. */
    currentUserIsGuest: isGuest(user) && !hasEmploymentInfo(user),
    deactivatedChannel: channel !== undefined && isDirectChannel(channel) && isTeammateGone,
    enableConfirmNotificationsToChannel: config.EnableConfirmNotificationsToChannel === 'true',
    isTimezoneEnabled: config.ExperimentalTimezone === 'true',
    maxMessageLength: getMaxMessageLength(config),
    uploadFileRequestStatus: useSelector((state: StoreState) => state.requests.files.uploadFiles.status),
    userIsOutOfOffice: status === General.OUT_OF_OFFICE,
  };
}
