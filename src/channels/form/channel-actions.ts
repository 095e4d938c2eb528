import type { PlainThunk, Thunk } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import type { ChannelRecord } from '@/client/records';
import { getCurrentTeamId, getCurrentUserId } from '@/entities/base';
import { createChannel, setChannelAvatar } from '@/entities/channels/actions';
import { generateChannelNameFromDisplayName } from '@/entities/channels/helpers';
import { buildFileUploadData, encodeHeaderURIStringToUTF8 } from '@/entities/files/helpers';
import { createIntl } from '@/i18n/IntlProvider';
import { toViewUrl } from '@/platform/files';
import type { PickedFile } from '@/platform/pickers/types';
import { getCurrentLocale } from '@/shell/device/locale';
import { notePlace } from '@/shell/navigation/place';
import { openChannel } from '@/shell/open-channel';
import { tellRefusal } from '@/shell/tell-refusal';

/** Gives the channel its picture, and tells when the server does not take it. */
export const uploadChannelImage =
  (channelId: string, image: PickedFile): PlainThunk<Promise<boolean>> =>
  async (dispatch, getState) => {
    const place = notePlace();
    const { uri, name, type } = buildFileUploadData(image);
    const part = { uri: await toViewUrl(uri), name: encodeHeaderURIStringToUTF8(name), type };
    const { error } = await dispatch(setChannelAvatar(channelId, part));
    const intl = createIntl(getCurrentLocale(getState()));
    if (error) place.tell(intl, error, { id: 'mobile.request.invalid_response' });
    return !error;
  };

/** Opens a channel that the user has just made; its picture follows. */
export const openNewChannel =
  (channel: ChannelRecord, image: PickedFile | undefined, place = notePlace()): Thunk<ChannelRecord> =>
  async (dispatch) => {
    if (image) void dispatch(uploadChannelImage(channel.id, image));
    await dispatch(openChannel(channel.id, place));
    return { data: channel };
  };

/** Makes a channel in the current team and opens it. */
export const handleCreateChannel =
  (
    displayName: string,
    purpose: string,
    header: string,
    isPrivate: boolean,
    image: PickedFile | undefined,
    password: string,
  ): Thunk<ChannelRecord> =>
  async (dispatch, getState) => {
    const place = notePlace();
    const state = getState();
    const channel = {
      team_id: getCurrentTeamId(state),
      name: generateChannelNameFromDisplayName(displayName),
      display_name: displayName,
      purpose,
      header,
      type: isPrivate ? General.PRIVATE_CHANNEL : General.OPEN_CHANNEL,
    };
    const result = await dispatch(createChannel(channel, null, password, getCurrentUserId(state)));
    if (result.data) return dispatch(openNewChannel(result.data, image, place));
    // The form shows it too, but may be closed by now.
    if (place.isLeft()) dispatch(tellRefusal(result.error));
    return result;
  };
