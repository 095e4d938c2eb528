import { useState } from 'react';
import { useDispatch, useSelector } from 'react-redux';
import { ChannelForm, type ChannelValues } from '@/channels/form/ChannelForm';
import { handleCreateChannel } from '@/channels/form/channel-actions';
import type { Dispatch } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import { ViewTypes } from '@/client/constants/views';
import type { ActionError } from '@/common/errors';
import { useOneTask } from '@/common/useOneTask';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import type { IconImage } from '@/platform/icons/types';
import { dismiss } from '@/platform/keyboard';
import type { PickedFile } from '@/platform/pickers/types';
import { useCloseButton } from '@/ui/screens/useCloseButton';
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
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const isPrivate = channelType === General.PRIVATE_CHANNEL;
  const [values, setValues] = useState<ChannelValues>({ displayName: '', purpose: '', isPrivate, password: '' });
  const [avatar, setAvatar] = useState<PickedFile>();
  const [error, setError] = useState<ActionError>();
  const [creating, run] = useOneTask();
  useNavigatorStyles(componentId, theme);

  const create = () =>
    run(async () => {
      dismiss();
      setError(undefined);
      const { displayName, purpose, password } = values;
      const action = handleCreateChannel(displayName, purpose, '', values.isPrivate, avatar, password);
      setError((await dispatch(action)).error);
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
