import { useState } from 'react';
import { useDispatch, useSelector, useStore } from 'react-redux';
import { ChannelForm, type ChannelValues } from '@/channels/form/ChannelForm';
import { uploadChannelImage } from '@/channels/form/channel-actions';
import { checkDisplayName } from '@/channels/form/check-name';
import type { AboutChannelProps } from '@/channels/info/ChannelInfo';
import type { Dispatch } from '@/client/actions/types';
import { useOneTask } from '@/common/useOneTask';
import { getChannel, patchChannel } from '@/entities/channels/actions';
import { isDirectChannel, isGroupChannel } from '@/entities/channels/helpers';
import { getAllChannels } from '@/entities/channels/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { dismiss } from '@/platform/keyboard';
import type { PickedFile } from '@/platform/pickers/types';
import type { StoreState } from '@/store/state';
import type { ShownError } from '@/ui/forms/ErrorText';
import { useFormEnd } from '@/ui/screens/useFormEnd';
import { useKeepChanges } from '@/ui/screens/useKeepChanges';
import { useTopBarButtons } from '@/ui/screens/useTopBarButtons';
import { useNavigatorStyles } from '@/ui/theme/theme';

const MIN_PASSWORD_LENGTH = 3;
const SHORT_PASSWORD = 'Password must have at least 3 chars';
const ALREADY_ARCHIVED = 'store.sql_channel.update.archived_channel.app_error';

/** Changes what is said about a channel. Its picture is changed as soon as one is picked. */
export function EditChannel({ componentId, channelId }: AboutChannelProps) {
  const dispatch = useDispatch<Dispatch>();
  const store = useStore<StoreState>();
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const [channel] = useState(() => getAllChannels(store.getState())[channelId]);
  const old = { displayName: channel?.display_name ?? '', purpose: channel?.purpose ?? '', isPrivate: false };
  const [values, setValues] = useState<ChannelValues>({ ...old, password: '' });
  const [avatar, setAvatar] = useState<PickedFile>();
  const [error, setError] = useState<ShownError>();
  const [updating, run] = useOneTask();
  const end = useFormEnd();
  useNavigatorStyles(componentId, theme);

  const isPersonal = channel && (isDirectChannel(channel) || isGroupChannel(channel));
  const password = values.password.trim();
  const hasNewName = values.displayName !== old.displayName;
  const hasNewPurpose = values.purpose !== old.purpose;
  const isChanged = hasNewName || hasNewPurpose || values.password !== '';
  useKeepChanges(componentId, isChanged);

  const findMistake = (): ShownError | undefined => {
    if (password && password.length < MIN_PASSWORD_LENGTH) return SHORT_PASSWORD;
    const mistake = isPersonal ? undefined : checkDisplayName(values.displayName);
    return mistake && intl.formatMessage({ id: mistake.id }, mistake.values);
  };

  const save = () =>
    run(async () => {
      dismiss();
      const mistake = findMistake();
      setError(mistake);
      if (mistake) return;
      // Others may have changed the rest meanwhile.
      const patch = {
        ...(hasNewName && !isPersonal && { display_name: values.displayName }),
        ...(hasNewPurpose && { purpose: values.purpose }),
        ...(password && { password }),
      };
      const result = await dispatch(patchChannel(channelId, patch));
      end(result.error);
      if (!result.error) return;
      setError(result.error);
      if (result.error.server_error_id === ALREADY_ARCHIVED) await dispatch(getChannel(channelId));
    });

  const handleAvatarChange = async (picked: PickedFile) => {
    if (await dispatch(uploadChannelImage(channelId, picked))) setAvatar(picked);
  };

  useTopBarButtons(componentId, {
    right: {
      id: 'edit-channel',
      text: intl.formatMessage({ id: 'mobile.edit_channel' }),
      color: theme.colors.textHighlighted,
      enabled: isChanged && !updating,
      onPress: () => void save(),
    },
  });

  return (
    <ChannelForm
      values={values}
      onChange={setValues}
      avatar={avatar}
      onAvatarChange={(picked) => void handleAvatarChange(picked)}
      saving={updating}
      error={error}
      editing
      isPasswordProtected={channel?.password_protected}
    />
  );
}
