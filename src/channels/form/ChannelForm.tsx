import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { useSelector } from 'react-redux';
import { ViewTypes } from '@/client/constants/views';
import { AttachmentButton } from '@/composer/files/AttachmentButton';
import { getAllowedServerMaxFileSize, getFormattedFileSize } from '@/entities/files/helpers';
import { getConfig } from '@/entities/general/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import type { MessageDescriptor } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { CachedImage } from '@/platform/image';
import { dismiss, KeyboardScrollView } from '@/platform/keyboard';
import type { PickedFile } from '@/platform/pickers/types';
import { isLandscape } from '@/shell/device/device';
import { FormattedText } from '@/ui/FormattedText';
import { ErrorText, type ShownError } from '@/ui/forms/ErrorText';
import { TextInputWithLocalizedPlaceholder } from '@/ui/forms/TextInputWithLocalizedPlaceholder';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { formColumn } from '@/ui/layout/columns';
import { paddingHorizontal } from '@/ui/layout/insets';
import { ThemedStatusBar } from '@/ui/layout/ThemedStatusBar';
import { WorkingLayout } from '@/ui/layout/WorkingLayout';
import { changeOpacity, getKeyboardAppearanceFromTheme, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { Touchable } from '@/ui/touch/Touchable';

export type ChannelValues = { displayName: string; purpose: string; isPrivate: boolean; password: string };

type ChannelFormProps = {
  values: ChannelValues;
  onChange: (values: ChannelValues) => void;
  avatar?: PickedFile;
  onAvatarChange: (avatar: PickedFile) => void;
  saving: boolean;
  error?: ShownError | null;
  /** Who can find a channel is settled when it is made. */
  editing?: boolean;
  isPasswordProtected?: boolean;
};

const titles = {
  name: { id: 'channel_modal.group_name', defaultMessage: 'GROUP NAME' },
  purpose: { id: 'channel_modal.group_purpose', defaultMessage: 'THIS GROUP IS ABOUT' },
  privacy: { id: 'channel_modal.group_privacy', defaultMessage: 'GROUP PRIVACY' },
  password: { id: 'channel_modal.group_password', defaultMessage: 'GROUP PASSWORD' },
} as const;

/** What can be said about a channel when it is made or changed. */
export function ChannelForm(props: ChannelFormProps) {
  const { values, onChange, avatar, onAvatarChange, saving, error, editing = false, isPasswordProtected } = props;
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const inset = paddingHorizontal(useSelector(isLandscape), 16);
  const change = (changed: Partial<ChannelValues>) => onChange({ ...values, ...changed });
  const input = {
    placeholderTextColor: changeOpacity(theme.colors.textHighlighted, 0.5),
    keyboardAppearance: getKeyboardAppearanceFromTheme(theme),
    autoCapitalize: 'none',
    underlineColorAndroid: 'transparent',
  } as const;

  return (
    <View style={style.screen}>
      <ThemedStatusBar />
      <WorkingLayout isWorking={saving}>
        <ErrorText error={error} textStyle={style.error} />
        <KeyboardScrollView contentContainerStyle={[style.form, inset]}>
          <Avatar avatar={avatar} onChange={onAvatarChange} />
          <Field title={titles.name}>
            <TextInputWithLocalizedPlaceholder
              {...input}
              accessibilityLabel={intl.formatMessage(titles.name)}
              testID="channel-name"
              value={values.displayName}
              onChangeText={(displayName) => change({ displayName })}
              placeholder={{ id: 'channel_modal.nameEx' }}
              maxLength={ViewTypes.MAX_CHANNELNAME_LENGTH}
              autoCorrect={false}
              style={style.input}
            />
          </Field>
          <Field title={titles.purpose}>
            <PurposeInput
              {...input}
              accessibilityLabel={intl.formatMessage(titles.purpose)}
              value={values.purpose}
              onChangeText={(purpose) => change({ purpose })}
            />
            <FormattedText
              id="channel_modal.group_purpose_help"
              defaultMessage="This will help other people to find your group. For example: If your group is about all things Video Game, don’t forget to include sub-terms like Dota, CS, PUBG etc."
              style={style.help}
            />
          </Field>
          {!editing && (
            <Field title={titles.privacy}>
              <Privacy isPrivate={values.isPrivate} onChange={(isPrivate) => change({ isPrivate })} />
            </Field>
          )}
          <Field title={titles.password}>
            <PasswordInput
              {...input}
              value={values.password}
              onChangeText={(password) => change({ password })}
              placeholder={
                isPasswordProtected
                  ? { id: 'channel_modal.edit_password', defaultMessage: 'Change password' }
                  : { id: 'channel_modal.create_password', defaultMessage: 'Create password' }
              }
            />
          </Field>
        </KeyboardScrollView>
      </WorkingLayout>
    </View>
  );
}

function Field({ title, children }: { title: MessageDescriptor; children: ReactNode }) {
  const style = getStyleSheet(useSelector(getTheme));
  return (
    <View style={style.field}>
      <FormattedText {...title} style={style.title} />
      {children}
    </View>
  );
}

function Avatar({ avatar, onChange }: { avatar?: PickedFile; onChange: (avatar: PickedFile) => void }) {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const maxFileSize = getAllowedServerMaxFileSize(useSelector(getConfig));
  const tellTooLarge = (filename: string) => {
    const max = getFormattedFileSize({ size: maxFileSize });
    alert('Error', intl.formatMessage({ id: 'file_upload.fileAbove' }, { max, filename }));
  };
  return (
    <View style={style.avatar}>
      <AttachmentButton
        wrapper
        canTakeVideo={false}
        canBrowseVideoLibrary={false}
        canBrowseFiles={false}
        maxFileCount={1}
        maxFileSize={maxFileSize}
        blurTextBox={dismiss}
        uploadFiles={([file]) => file && onChange(file)}
        onShowFileSizeWarning={tellTooLarge}
      >
        <View style={style.circle}>
          {avatar ? (
            <CachedImage source={{ uri: avatar.uri }} testID="channel-image" style={style.picture} />
          ) : (
            <FormattedText id="channel_modal.upload_image" defaultMessage="Upload Image" style={style.upload} />
          )}
        </View>
        <View style={style.pick}>
          <AmbrellIcon name="channel-image-pick-regular" size={18} color={theme.colors.textMuted} />
        </View>
      </AttachmentButton>
    </View>
  );
}

type InputProps = Omit<React.ComponentProps<typeof TextInputWithLocalizedPlaceholder>, 'placeholder' | 'style'>;

function PurposeInput(props: InputProps) {
  const style = getStyleSheet(useSelector(getTheme));
  return (
    <TextInputWithLocalizedPlaceholder
      {...props}
      testID="channel-purpose"
      placeholder={{ id: 'channel_modal.group_purpose_ex', defaultMessage: 'eg. #lorem #ipsum #dolor #sit #amet' }}
      multiline
      submitBehavior="newline"
      textAlignVertical="top"
      style={[style.input, style.purpose]}
    />
  );
}

function PasswordInput(props: InputProps & { placeholder: MessageDescriptor }) {
  const style = getStyleSheet(useSelector(getTheme));
  const [showPassword, setShowPassword] = useState(false);
  return (
    <View style={style.password}>
      <TextInputWithLocalizedPlaceholder
        {...props}
        testID="channel-password"
        secureTextEntry={!showPassword}
        // The browser would fill in the address and the password of the person's own account.
        autoComplete="new-password"
        autoCorrect={false}
        style={[style.input, { flex: 1 }]}
      />
      <Touchable onPress={() => setShowPassword(!showPassword)} style={style.show}>
        <FormattedText
          {...(showPassword
            ? { id: 'button_hide', defaultMessage: 'Hide' }
            : { id: 'button_show', defaultMessage: 'Show' })}
          style={style.showText}
        />
      </Touchable>
    </View>
  );
}

const PRIVACIES = [
  {
    isPrivate: false,
    title: { id: 'channel_modal.public_group', defaultMessage: 'Discoverable' },
    text: { id: 'channel_modal.public_group_des', defaultMessage: 'Anyone can search and join this group' },
  },
  {
    isPrivate: true,
    title: { id: 'channel_modal.private_group', defaultMessage: 'Hidden Group' },
    text: { id: 'channel_modal.private_group_des', defaultMessage: 'Only people with invitation can join' },
  },
];

function Privacy({ isPrivate, onChange }: { isPrivate: boolean; onChange: (isPrivate: boolean) => void }) {
  const theme = useSelector(getTheme);
  const { statePositive, textDisabled } = theme.colors;
  const style = getStyleSheet(theme);
  return PRIVACIES.map((choice) => {
    const isChosen = choice.isPrivate === isPrivate;
    return (
      <Touchable
        key={choice.title.id}
        accessibilityRole="radio"
        aria-checked={isChosen}
        onPress={() => onChange(choice.isPrivate)}
        style={style.choice}
      >
        <AmbrellIcon
          name={isChosen ? 'radio-on-filled' : 'radio-off-regular'}
          size={24}
          color={isChosen ? statePositive : textDisabled}
        />
        <View style={style.choiceTexts}>
          <FormattedText {...choice.title} style={style.choiceTitle} />
          <FormattedText {...choice.text} style={style.help} />
        </View>
      </Touchable>
    );
  });
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  screen: { flex: 1, backgroundColor: colors.layoutTop },
  error: { marginHorizontal: 8, fontSize: 14 },
  form: { ...formColumn, paddingHorizontal: 16, paddingBottom: 32 },
  field: { marginTop: 24 },
  title: { marginBottom: 8, fontSize: 12, fontWeight: '700', color: colors.textDisabled },
  input: {
    minHeight: 46,
    paddingHorizontal: 12,
    borderRadius: 8,
    fontSize: 16,
    color: colors.textHighlighted,
    backgroundColor: colors.layoutBottom,
  },
  purpose: { height: 110, paddingVertical: 12 },
  // No height of the lines: a browser that enlarges small texts would lay them over each other.
  help: { marginTop: 4, fontSize: 12, color: colors.textMuted },
  avatar: { alignItems: 'center', marginTop: 24 },
  circle: {
    width: 94,
    height: 94,
    borderRadius: 47,
    borderWidth: 4,
    borderStyle: 'dotted',
    borderColor: colors.layoutBottom,
    alignItems: 'center',
    justifyContent: 'center',
    overflow: 'hidden',
  },
  picture: { width: 86, height: 86, borderRadius: 43 },
  upload: { fontSize: 12, textAlign: 'center', color: colors.textMuted },
  pick: {
    position: 'absolute',
    right: -4,
    bottom: -4,
    width: 32,
    height: 32,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: colors.layoutBottom,
  },
  choice: { flexDirection: 'row', alignItems: 'center', minHeight: 70 },
  choiceTexts: { flex: 1, marginLeft: 12 },
  choiceTitle: { fontSize: 16, color: colors.textHighlighted },
  password: { flexDirection: 'row', alignItems: 'center' },
  show: { paddingLeft: 12, paddingVertical: 12 },
  showText: { fontSize: 14, fontWeight: '500', color: colors.primaryMain },
}));
