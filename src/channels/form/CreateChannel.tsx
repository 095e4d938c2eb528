import { useRef, useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { ChannelForm, type ChannelValues } from '@/channels/form/ChannelForm';
import { handleCreateChannel, openNewChannel } from '@/channels/form/channel-actions';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { ViewTypes } from '@/client/constants/views';
import { type ActionError, isRefused } from '@/common/errors';
import { useOneTask } from '@/common/useOneTask';
import { getCurrentUserId } from '@/entities/base';
import { getAllChannels } from '@/entities/channels/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import type { IconImage } from '@/platform/icons/types';
import { dismiss } from '@/platform/keyboard';
import type { PickedFile } from '@/platform/pickers/types';
import type { StoreState } from '@/store/state';
import { useCloseButton } from '@/ui/screens/useCloseButton';
import { useKeepChanges } from '@/ui/screens/useKeepChanges';
import { useTopBarButtons } from '@/ui/screens/useTopBarButtons';
import { useNavigatorStyles } from '@/ui/theme/theme';

export type CreateChannelProps = {
  componentId: string;
  /** What the privacy is set to at first. */
  channelType?: string;
  /** For a modal. */
  closeButton?: IconImage;
};

/** Makes a new channel. */
export function CreateChannel({ componentId, channelType, closeButton }: CreateChannelProps) {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const isPrivate = channelType === General.PRIVATE_CHANNEL;
  const [values, setValues] = useState<ChannelValues>({ displayName: '', purpose: '', isPrivate, password: '' });
  const [avatar, setAvatar] = useState<PickedFile>();
  const [error, setError] = useState<ActionError>();
  const [creating, run] = useOneTask();
  /** A try of which nobody knows whether it arrived, with the channels that there were before. */
  const unanswered = useRef<{ values: ChannelValues; known: ReturnType<typeof getAllChannels> }>(undefined);
  useNavigatorStyles(componentId, theme);
  useKeepChanges(componentId, Boolean(values.displayName || values.purpose || values.password || avatar));

  const create = () =>
    run(async () => {
      dismiss();
      setError(undefined);
      const { displayName, purpose, password } = values;
      const state = store.getState();
      const channels = getAllChannels(state);
      const known = unanswered.current?.values === values ? unanswered.current.known : channels;
      const made = Object.values(channels).find(
        ({ id, creator_id, display_name }) =>
          !known[id] && creator_id === getCurrentUserId(state) && display_name === displayName,
      );
      const action = made
        ? openNewChannel(made, avatar)
        : handleCreateChannel(displayName, purpose, '', values.isPrivate, avatar, password);
      const result = await dispatch(action);
      if (result.error && !isRefused(result.error)) unanswered.current = { values, known };
      setError(result.error);
    });

  const left = useCloseButton('close-new-channel', closeButton);
  useTopBarButtons(componentId, {
    left: closeButton && left,
    right: {
      id: 'create-channel',
      text: intl.formatMessage({ id: 'mobile.create_channel' }),
      color: theme.colors.textHighlighted,
      enabled: !creating && values.displayName.length >= ViewTypes.MIN_CHANNELNAME_LENGTH,
      onPress: () => void create(),
    },
  });

  return (
    <ChannelForm
      values={values}
      onChange={setValues}
      avatar={avatar}
      onAvatarChange={setAvatar}
      saving={creating}
      error={error}
    />
  );
}
