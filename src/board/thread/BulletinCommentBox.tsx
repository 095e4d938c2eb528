import { type Ref, useImperativeHandle, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch, useSelector } from 'react-redux';
import { useChannelStats } from '@/board/useChannelStats';
import type { Dispatch } from '@/client/actions/types';
import { ComposerFrame } from '@/composer/ComposerFrame';
import { ArchivedNotice, DeactivatedNotice, LoginNotice } from '@/composer/ComposerNotices';
import { useDraft } from '@/composer/composer-text';
import { takeBack } from '@/composer/draft-actions';
import { useComposer } from '@/composer/useComposer';
import { useSendAndWriteOn } from '@/composer/useSendAndWriteOn';
import { getCurrentUser } from '@/entities/base';
import { getPost } from '@/entities/posts/selectors';
import { getTheme } from '@/entities/preferences/selectors';
import { isGuest } from '@/entities/users/helpers';
import { useIntl } from '@/i18n/IntlProvider';
import { ComposerInput } from '@/platform/keyboard';
import { resetToChannel } from '@/shell/navigation/navigation';
import type { StoreState } from '@/store/state';
import { FormattedText } from '@/ui/FormattedText';
import { readingColumn } from '@/ui/layout/columns';
import { Typography } from '@/ui/styles/global-styles';
import { getKeyboardAppearanceFromTheme, makeStyleSheetFromTheme } from '@/ui/theme/theme';
import { DisabledCover } from '@/ui/touch/DisabledCover';
import { keepsFocus } from '@/ui/touch/focus';
import { Touchable } from '@/ui/touch/Touchable';

export type CommentBoxHandle = {
  /** Begins a comment that answers the person with this name. */
  replyTo(name: string): void;
};

export type BulletinCommentBoxProps = {
  rootId: string;
  channelId?: string;
  screenId: string;
  ref?: Ref<CommentBoxHandle>;
};

/** The box under a thread in which a comment is written, or the reason why none can be. */
export function BulletinCommentBox({ rootId, channelId: givenId = '', screenId, ref }: BulletinCommentBoxProps) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const theme = useSelector(getTheme);
  const style = getStyleSheet(theme);
  const channelId = useSelector((state: StoreState) => getPost(state, rootId)?.channel_id) ?? givenId;
  const isUserGuest = isGuest(useSelector(getCurrentUser));
  const written = useDraft({ channelId, rootId });
  const { getValue } = written.text;
  const onRefused = (message: string) =>
    dispatch(
      takeBack(
        { channelId, rootId },
        message,
        written.files.filter((file) => !file.failed),
      ),
    );
  const composer = useComposer({ channelId, rootId, screenId, onRefused, ...written });
  const { draft, settings } = composer;
  const { focus, handleTextChange } = draft;
  const { isSendButtonEnabled } = composer.sending;
  const handleSend = useSendAndWriteOn(composer);

  useChannelStats(channelId);

  const lastMention = useRef('');
  useImperativeHandle(ref, () => ({
    replyTo: (name) => {
      const mention = `@${name} `;
      const text = getValue();
      // What was typed before stays behind the name; a name that nothing was written to makes room.
      const typed = text === lastMention.current ? '' : text;
      focus();
      if (!typed.startsWith(mention)) handleTextChange(mention + typed);
      lastMention.current = mention;
    },
  }));

  if (settings.deactivatedChannel) return <DeactivatedNotice words={draft.value} />;
  if (settings.channelIsArchived) {
    const onCloseChannel = () => void resetToChannel({ disableTermsModal: true });
    return <ArchivedNotice words={draft.value} onCloseChannel={onCloseChannel} />;
  }
  if (isUserGuest) return <LoginNotice />;

  const placeholder = intl.formatMessage({
    id: 'mobile.push_notification_reply.placeholder',
  });
  return (
    <View style={style.box}>
      {/* Not around the rest: Android scrolls nothing that stands out of a view with a colour, as the suggestions do. */}
      <View style={style.ground} />
      <View style={readingColumn}>
        <ComposerFrame composer={composer}>
          <View style={style.row}>
            <ComposerInput
              ref={draft.input}
              testID="comment-input"
              accessibilityLabel={placeholder}
              placeholder={placeholder}
              placeholderTextColor={theme.colors.textDisabled}
              value={draft.value}
              onChangeText={handleTextChange}
              onSelectionChange={draft.handlePostDraftSelectionChanged}
              onPasteFiles={composer.attachments.handlePasteFiles}
              editable={!settings.channelIsReadOnly}
              disableFullscreenUI
              keyboardAppearance={getKeyboardAppearanceFromTheme(theme)}
              submitBehavior="newline"
              underlineColorAndroid="transparent"
              style={style.input}
            />
            <View {...keepsFocus}>
              <Touchable testID="comment-send" onPress={handleSend} disabled={!isSendButtonEnabled} style={style.send}>
                <FormattedText
                  id="mobile.bulletin.comment.reply"
                  style={[style.sendText, isSendButtonEnabled && style.sendTextActive]}
                />
              </Touchable>
              {!isSendButtonEnabled && <DisabledCover />}
            </View>
          </View>
        </ComposerFrame>
      </View>
    </View>
  );
}

const getStyleSheet = makeStyleSheetFromTheme(({ colors }) => ({
  box: { paddingTop: 1 },
  ground: {
    ...StyleSheet.absoluteFill,
    backgroundColor: colors.layoutTop,
    borderTopColor: colors.layoutDivider,
    borderTopWidth: 1,
  },
  row: { flexDirection: 'row', alignItems: 'flex-end', paddingLeft: 16 },
  input: {
    ...Typography.Small,
    color: colors.textHighlighted,
    flex: 1,
    outlineStyle: 'solid',
    outlineWidth: 0,
    paddingVertical: 13,
  },
  send: { justifyContent: 'center', minHeight: 48, paddingHorizontal: 16 },
  sendText: { ...Typography.Small, fontWeight: '700', color: colors.textDisabled },
  sendTextActive: { color: colors.primaryMain },
}));
