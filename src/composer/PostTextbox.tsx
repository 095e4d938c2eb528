import { type Ref, useEffect, useImperativeHandle } from 'react';
import { View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { cutText } from '@/common/cut-text';
import { EventEmitter } from '@/common/events';
import { useSteady } from '@/common/useSteady';
import { ComposerFrame } from '@/composer/ComposerFrame';
import { ArchivedNotice, DeactivatedNotice, LoginNotice } from '@/composer/ComposerNotices';
import { useDraft } from '@/composer/composer-text';
import { SendButton } from '@/composer/controls/SendButton';
import { TypingIndicator } from '@/composer/controls/TypingIndicator';
import { takeBack } from '@/composer/draft-actions';
import { KeyboardAccessories } from '@/composer/keyboards/KeyboardAccessories';
import { StickerButton } from '@/composer/keyboards/StickerButton';
import { useKeyboards } from '@/composer/keyboards/useKeyboards';
import { useComposer } from '@/composer/useComposer';
import { useSendAndWriteOn } from '@/composer/useSendAndWriteOn';
import { useTypingNames } from '@/composer/useTypingNames';
import { getTheme } from '@/entities/preferences/selectors';
import { useIntl } from '@/i18n/IntlProvider';
import { ComposerInput } from '@/platform/keyboard';
import { isLandscape } from '@/shell/device/device';
import { readingColumn } from '@/ui/layout/columns';
import { paddingHorizontal } from '@/ui/layout/insets';
import { ProfilePicture } from '@/ui/people/ProfilePicture';
import { changeOpacity, getKeyboardAppearanceFromTheme, makeStyleSheetFromTheme } from '@/ui/theme/theme';

export type PostTextboxHandle = {
  blur(): void;
  handleTextChange(text: string, fromAutocomplete?: boolean): void;
};

export type PostTextboxProps = {
  channelId: string;
  screenId: string;
  /** The post that is answered. */
  repliedPostId?: string;
  /** Called when the user leaves an archived channel. */
  onCloseChannel?: () => void;
  ref?: Ref<PostTextboxHandle>;
};

/** While nothing is written in it. */
export const POST_TEXTBOX_HEIGHT = 97;

const LONGEST_NAME = 24;

/** An empty input is one line high, and a hint does not cut itself. */
const cut = (name: string): string => (name.length > LONGEST_NAME ? `${cutText(name, LONGEST_NAME).trim()}…` : name);

/** Where messages are written in a channel, or the reason why none can be. */
export function PostTextbox({ channelId, screenId, repliedPostId = '', onCloseChannel, ref }: PostTextboxProps) {
  const dispatch = useDispatch<Dispatch>();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const intl = useIntl();
  const sides = paddingHorizontal(useSelector(isLandscape));
  const written = useDraft({ channelId, rootId: repliedPostId });
  // A refused answer is none any more, and the box shows what is written to the channel.
  const onRefused = (message: string) =>
    dispatch(
      takeBack(
        { channelId },
        message,
        written.files.filter((file) => !file.failed),
      ),
    );
  const composer = useComposer({ channelId, rootId: repliedPostId, screenId, onRefused, ...written });
  const { draft, attachments, sending, settings } = composer;
  const keyboards = useKeyboards(settings);
  const typing = useTypingNames(channelId, repliedPostId);
  const { input, blur, handleTextChange } = draft;
  const { channelIsReadOnly, channelDisplayName } = settings;
  useImperativeHandle(ref, () => ({ blur, handleTextChange }));
  const sendAndWriteOn = useSendAndWriteOn(composer);
  const handleSend = useSteady(() => {
    sendAndWriteOn();
    // The message shows where the photos were picked.
    keyboards.resetKeyboardView();
  });
  useEffect(() => EventEmitter.on('answer_begun', () => input.current?.focus()), [input]);

  if (settings.deactivatedChannel) return <DeactivatedNotice words={draft.value} />;
  if (settings.channelIsArchived) return <ArchivedNotice words={draft.value} onCloseChannel={onCloseChannel} />;
  if (settings.currentUserIsGuest) return <LoginNotice />;

  function getPlaceHolder(): string {
    if (channelIsReadOnly) return intl.formatMessage({ id: 'mobile.create_post.read_only' });
    if (repliedPostId) return intl.formatMessage({ id: 'create_comment.addComment' });
    return intl.formatMessage({ id: 'create_post.write' }, { channelDisplayName: cut(channelDisplayName) });
  }

  return (
    <View style={[readingColumn, sides]}>
      <TypingIndicator typing={typing} />
      <ComposerFrame composer={composer}>
        <View style={style.row}>
          <View style={style.picture}>
            <ProfilePicture userId={settings.currentUserId} size={28} showStatus={false} />
          </View>
          <View style={style.inputContainer}>
            <ComposerInput
              ref={input}
              testID="message-input"
              value={draft.value}
              editable={!channelIsReadOnly}
              placeholder={getPlaceHolder()}
              placeholderTextColor={changeOpacity(theme.colors.textHighlighted, 0.5)}
              keyboardAppearance={getKeyboardAppearanceFromTheme(theme)}
              submitBehavior="newline"
              disableFullscreenUI
              underlineColorAndroid="transparent"
              onChangeText={handleTextChange}
              onSelectionChange={draft.handlePostDraftSelectionChanged}
              onPasteFiles={attachments.handlePasteFiles}
              style={style.input}
            />
            <StickerButton input={input} keyboards={keyboards} />
          </View>
          <SendButton handleSendMessage={handleSend} disabled={!sending.isSendButtonEnabled} />
        </View>
        <KeyboardAccessories
          input={input}
          screenId={screenId}
          fileOwner={attachments.fileOwner}
          submitPicked={sending.submitPicked}
          keyboards={keyboards}
        />
      </ComposerFrame>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  row: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    paddingHorizontal: 10,
    paddingVertical: 8,
    borderTopWidth: 1,
    borderTopColor: colors.layoutDivider,
  },
  picture: { paddingVertical: 4 },
  inputContainer: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'flex-end',
    minHeight: 36,
    marginLeft: 10,
    marginRight: 5,
    borderRadius: 18,
    backgroundColor: colors.layoutBottom,
  },
  input: {
    flex: 1,
    paddingHorizontal: 14,
    paddingVertical: 8,
    fontSize: 14,
    lineHeight: 20,
    color: colors.textHighlighted,
    outlineStyle: 'solid',
    outlineWidth: 0,
  },
}));
