import { shallowEqual, useSelector } from 'react-redux';
import { General } from '@/client/constants/general';
import { getMaxMessageLength } from '@/composer/send-rules';
import { getCurrentUser } from '@/entities/base';
import { isDirectChannel } from '@/entities/channels/helpers';
import { getAllChannelStats, getChannel, isChannelReadOnlyById } from '@/entities/channels/selectors';
import { getAllowedServerMaxFileSize } from '@/entities/files/helpers';
import { canUploadFilesOnMobile, getConfig } from '@/entities/general/selectors';
import { hasEmploymentInfo, isGuest } from '@/entities/users/helpers';
import { getStatusForUserId } from '@/entities/users/selectors';
import { getChannelMembersForDm } from '@/shell/chat/selectors';
import type { StoreState } from '@/store/state';

/** Only plain values, so that a composer is not drawn again for each message that comes. */
function getComposerSettings(state: StoreState, channelId: string) {
  const config = getConfig(state);
  const channel = getChannel(state, channelId);
  const user = getCurrentUser(state);
  const isDirect = channel !== undefined && isDirectChannel(channel);
  return {
    canUploadFiles: canUploadFilesOnMobile(state),
    channelDisplayName: channel?.display_name ?? '',
    channelTeamId: channel?.team_id ?? '',
    channelIsArchived: Boolean(channel?.delete_at),
    channelIsReadOnly: isChannelReadOnlyById(state, channelId) || isGuest(user),
    currentChannelMembersCount: getAllChannelStats(state)[channelId]?.member_count ?? 0,
    currentUserId: user?.id ?? '',
    /** Employment information makes up for a missing account. */
    currentUserIsGuest: isGuest(user) && !hasEmploymentInfo(user),
    deactivatedChannel: isDirect && getChannelMembersForDm(state, channel).some(({ delete_at }) => Boolean(delete_at)),
    enableConfirmNotificationsToChannel: config.EnableConfirmNotificationsToChannel === 'true',
    isTimezoneEnabled: config.ExperimentalTimezone === 'true',
    maxFileSize: getAllowedServerMaxFileSize(config),
    maxMessageLength: getMaxMessageLength(config),
    uploadFileRequestStatus: state.requests.files.uploadFiles.status,
    userIsOutOfOffice: getStatusForUserId(state, user?.id ?? '') === General.OUT_OF_OFFICE,
  };
}

export type ComposerSettings = ReturnType<typeof getComposerSettings>;

/** What the server, the user and the channel that is written to allow. */
export const useComposerSettings = (channelId: string) =>
  useSelector((state: StoreState) => getComposerSettings(state, channelId), shallowEqual);
