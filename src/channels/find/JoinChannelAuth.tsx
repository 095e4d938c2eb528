import { type RefObject, useEffect, useRef, useState } from 'react';
import { Image, useWindowDimensions, View } from 'react-native';
import { useSelector } from 'react-redux';
import type { ChannelRecord } from '@/client/records';
import { useOneTask } from '@/common/useOneTask';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { dismiss } from '@/platform/keyboard';
import { useClose } from '@/platform/navigation';
import { Text } from '@/platform/text';
import { dismissModal } from '@/shell/navigation/navigation';
import { leavePlace } from '@/shell/navigation/place';
import { FormTextInput, type FormTextInputHandle } from '@/ui/forms/FormTextInput';
import { AmbrellIcon } from '@/ui/icons/AmbrellIcon';
import { ChannelIcon } from '@/ui/images/ChannelIcon';
import { Button } from '@/ui/kit/Button';
import { formColumn } from '@/ui/layout/columns';
import { SlideUpPanel } from '@/ui/sheets/SlideUpPanel';
import { makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { inBrowser } from '@/ui/touch/environment';
import { Touchable } from '@/ui/touch/Touchable';

export type JoinChannelAuthProps = {
  channel: ChannelRecord;
  /** Joins, tells of a refusal itself, and closes the sheet once the user is in. */
  joinChannel?: (password: string | undefined, close: () => void) => unknown;
};

/** The keyboard needs the lower half for a password, and on a phone it lies over whatever reaches down there. */
const PASSWORD_POSITION = inBrowser ? 0.9 : 1;

/** Whoever closes it has changed their mind, and is not taken there any more. */
const cancel = () => {
  leavePlace();
  void dismissModal();
};

/** Asks whether to join a channel, and for its password when it has one. */
export function JoinChannelAuth({ channel, joinChannel }: JoinChannelAuthProps) {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const { width } = useWindowDimensions();
  const isProtected = channel.password_protected;
  const input = useRef<FormTextInputHandle>(null);
  const [password, setPassword] = useState('');
  const [joining, run] = useOneTask();
  const close = useClose();

  const join = () => {
    if (isProtected) dismiss();
    if (isProtected && !password) input.current?.focus();
    else void run(async () => void (await joinChannel?.(isProtected ? password : undefined, close)));
  };

  return (
    <SlideUpPanel
      theme={theme}
      allowStayMiddle={false}
      marginFromTop={0}
      initialPosition={isProtected ? PASSWORD_POSITION : 0.5}
      onRequestClose={cancel}
    >
      <Image
        source={require('../../../assets/images/join_channel_header.png')}
        resizeMode="stretch"
        style={[style.picture, { width }]}
      />
      <Touchable onPress={cancel} accessibilityLabel={intl.formatMessage({ id: 'close' })} style={style.close}>
        <AmbrellIcon name="close-navigation-regular" size={20} color={theme.colors.textMuted} />
      </Touchable>
      <View style={style.body}>
        <ChannelIcon channelId={channel.id} size={60} containerStyle={style.icon} />
        <Text numberOfLines={1} accessibilityRole="header" style={style.name}>
          {channel.display_name}
        </Text>
        <Text style={style.purpose}>{channel.purpose}</Text>
        {isProtected && <PasswordInput inputRef={input} onChangeText={setPassword} onSubmit={join} />}
        <Button
          id="group.join_channel"
          defaultMessage="Join Channel"
          theme={theme}
          loading={joining}
          onPress={join}
          testID="join-channel"
        />
      </View>
    </SlideUpPanel>
  );
}

type PasswordInputProps = {
  inputRef: RefObject<FormTextInputHandle | null>;
  onChangeText: (text: string) => void;
  onSubmit: () => void;
};

function PasswordInput({ inputRef, onChangeText, onSubmit }: PasswordInputProps) {
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const [showPassword, setShowPassword] = useState(false);
  useEffect(() => {
    // A sheet that opens takes the focus first.
    const frame = requestAnimationFrame(() => inputRef.current?.focusInPlace());
    return () => cancelAnimationFrame(frame);
  }, [inputRef]);
  const toggleLabel = showPassword
    ? { id: 'button_hide', defaultMessage: 'Hide' }
    : { id: 'button_show', defaultMessage: 'Show' };
  return (
    <View style={style.password}>
      <FormTextInput
        inputRef={inputRef}
        testID="channel-password"
        placeholder={intl.formatMessage({ id: 'join_group.password', defaultMessage: 'Enter password to join' })}
        returnKeyType="go"
        secureTextEntry={!showPassword}
        // The browser would fill in the password of the account, and offer to save this one beside it.
        autoComplete="one-time-code"
        onChangeText={onChangeText}
        onSubmitEditing={onSubmit}
        additionalView={
          <Touchable
            accessibilityLabel={intl.formatMessage(toggleLabel)}
            onPress={() => setShowPassword((isShown) => !isShown)}
          >
            <AmbrellIcon
              name={showPassword ? 'eye-hide-solid' : 'eye-show-solid'}
              size={20}
              color={theme.colors.textMuted}
            />
          </Touchable>
        }
      />
      <Text style={style.tip}>Owner has set password to make this group private.</Text>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  picture: { position: 'absolute', top: 0, left: 0, height: 128 },
  close: { position: 'absolute', top: 16, left: 16, padding: 8, zIndex: 1 },
  body: { ...formColumn, marginTop: 64, paddingHorizontal: 16, paddingBottom: 16 },
  icon: { marginRight: 0 },
  name: { marginTop: 12, fontSize: 26, textAlign: 'center', color: colors.textHighlighted },
  purpose: { marginTop: 4, marginBottom: 16, fontSize: 14, textAlign: 'center', color: colors.textDisabled },
  // The field brings room of its own, and is to be as wide as the button.
  password: { marginBottom: 16, marginHorizontal: -8 },
  tip: { paddingHorizontal: 8, fontSize: 12, lineHeight: 16, color: colors.textMuted },
}));
