import { useEffect, useRef, useState } from 'react';
import { useDispatch } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { NOTIFY_ALL_MEMBERS } from '@/client/constants/views';
import type { FileInfo, PostRecord } from '@/client/records';
import { EventEmitter } from '@/common/events';
import { useSteady } from '@/common/useSteady';
import type { ComposerText } from '@/composer/composer-text';
import { handleClearFailedFiles, handleClearFiles, userTyping } from '@/composer/draft-actions';
import { executeCommand } from '@/composer/execute-command';
import { useAttachments } from '@/composer/files/useAttachments';
import { sendPost } from '@/composer/send-post';
import {
  canSend,
  getReactionName,
  getStatusFromSlashCommand,
  getTextLength,
  insertAt,
  isStatusSlashCommand,
  textContainsAtAllAtChannel,
} from '@/composer/send-rules';
import { confirmOutOfOfficeDisabled } from '@/composer/status-alert';
import { mayHaveSuggestions } from '@/composer/suggestions/triggers';
import { useComposerSettings } from '@/composer/useComposerSettings';
import { useInsertedText } from '@/composer/useInsertedText';
import { getChannelTimezones } from '@/entities/channels/actions';
import { forgetPicked } from '@/entities/files/picked';
import { setStatus } from '@/entities/users/statuses';
import { getErrorText } from '@/i18n/errors';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { isAndroid } from '@/platform/device';
import { onHide } from '@/platform/keyboard';
import type { ComposerInputHandle } from '@/platform/keyboard/types';
import { afterInteractions } from '@/platform/navigation';
import { alertErrorWithFallback } from '@/shell/alerts';
import { addReactionToLatestPost, hasPostForReaction } from '@/shell/chat/emoji';
import { addRecentSticker } from '@/shell/chat/sticker';
import type { DraftFile, DraftPlace } from '@/store/state';
import { inBrowser } from '@/ui/touch/environment';

export type ComposerOptions = {
  /** Where messages go, and whose rules count. */
  channelId: string;
  /** The post that is answered. */
  rootId?: string;
  text: ComposerText;
  files?: readonly DraftFile[];
  /** Where the files are kept, when that is not the draft of the channel or thread. */
  draft?: DraftPlace;
  /** The screen that the composer stands on. */
  screenId: string;
  /** Given by composers with a title field. It decides in place of the text whether there is something to send. */
  title?: string;
  /** Takes the text of a post that the server will never have. */
  onRefused: (message: string) => void;
  /** Tells the others in the channel that the user is writing. */
  reportsTyping?: boolean;
};

const NO_FILES: readonly DraftFile[] = [];

const isUploaded = (file: DraftFile): file is DraftFile & FileInfo => Boolean(file.id) && !file.failed;

/** What every composer does with its text: from the first letter to the post. How it looks is left to the caller. */
export function useComposer({
  channelId,
  rootId = '',
  text,
  files = NO_FILES,
  draft = { channelId, rootId },
  screenId,
  title,
  onRefused,
  reportsTyping = true,
}: ComposerOptions) {
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const settings = useComposerSettings(channelId);
  const { currentUserId, maxMessageLength, currentChannelMembersCount, uploadFileRequestStatus } = settings;
  const input = useRef<ComposerInputHandle>(null);
  const cursor = useRef(0);
  const [cursorPosition, setCursorPosition] = useState(0);
  const longMessageAlertShown = useRef(false);
  const [keyboardType, setKeyboardType] = useState<'default' | 'email-address'>('default');
  const timezoneCount = useTimezoneCount(channelId);
  const attachments = useAttachments(draft, files.length, settings.maxFileSize);
  const { value } = text;

  // The state redraws the button; the reference stops a second press before that.
  const isSending = useRef(false);
  const [sendingMessage, showSending] = useState(false);
  const setSending = (sending: boolean) => {
    isSending.current = sending;
    showSending(sending);
  };

  const say = (id: MessageId, values?: Record<string, string | number>) => intl.formatMessage({ id }, values);

  const maySend = (attached: readonly DraftFile[]) =>
    canSend({ text: title ?? value, files: attached, maxMessageLength, uploadFileRequestStatus });
  const isSendButtonEnabled = !sendingMessage && maySend(files);

  const blur = () => input.current?.blur();
  const focus = () => input.current?.focus();

  function checkMessageLength(next: string): void {
    const count = getTextLength(next);
    const isTooLong = count > maxMessageLength;
    if (isTooLong && !longMessageAlertShown.current) {
      alert(say('mobile.message_length.title'), say('mobile.message_length.message', { count, max: maxMessageLength }));
    }
    longMessageAlertShown.current = isTooLong;
  }

  function handleTextChange(next: string, fromAutocomplete = false): void {
    if (fromAutocomplete) input.current?.resetKeyboard();
    checkMessageLength(next);
    text.changeValue(next);
    if (next && reportsTyping) void dispatch(userTyping({ channelId, rootId }));
  }

  function handlePostDraftSelectionChanged(event: { nativeEvent: { selection: { end: number } } }): void {
    cursor.current = event.nativeEvent.selection.end;
    // Only suggestions are drawn by it.
    if (mayHaveSuggestions(text.getValue())) setCursorPosition(cursor.current);
  }

  /** Takes over the text that a suggestion makes of the present one. */
  function handleInputQuickAction(next: string): void {
    input.current?.setText(next, true);
    focus();
  }

  const emptyText = () => text.changeValue('');

  const target = { user_id: currentUserId, channel_id: channelId, root_id: rootId, parent_id: rootId };

  async function doSubmitMessage(): Promise<void> {
    const post = { ...target, message: value, ...(title !== undefined && { title }) };
    const emptied = [...text.clear(), ...(files.length ? [handleClearFiles(draft)] : [])];
    const sending = dispatch(sendPost(post, files.filter(isUploaded), emptied));
    setSending(false);
    // Another keyboard and back makes it forget the word that it was completing.
    if (isAndroid && !inBrowser) setKeyboardType('email-address');
    EventEmitter.emit('scroll-to-bottom');

    const { error } = await sending;
    if (!error) return;
    // Nothing is left of the post.
    onRefused(value);
    alertErrorWithFallback(intl, error, { id: 'mobile.flash_message.oops' });
  }

  /** Sends what was picked on a keyboard. What is being written stays. */
  const submitPicked = useSteady(async (picked: Pick<PostRecord, 'message'> & Partial<PostRecord>): Promise<void> => {
    const { stickerId } = picked.props ?? {};
    const recent = typeof stickerId === 'string' ? [addRecentSticker(stickerId)] : [];
    const sending = dispatch(sendPost({ ...target, ...picked }, [], recent));
    EventEmitter.emit('scroll-to-bottom');
    const { error } = await sending;
    if (error) alertErrorWithFallback(intl, error, { id: 'mobile.flash_message.oops' });
  });

  async function sendCommand(command: string): Promise<void> {
    const status = getStatusFromSlashCommand(command);
    if (settings.userIsOutOfOffice && isStatusSlashCommand(status)) {
      confirmOutOfOfficeDisabled(
        intl,
        status,
        (confirmed) => void dispatch(setStatus({ user_id: currentUserId, status: confirmed })),
      );
      setSending(false);
      return;
    }
    const { error } = await dispatch(executeCommand(command, channelId, rootId));
    if (error) {
      alert(say('mobile.commands.error_title'), getErrorText(intl, error));
    } else if (text.getValue() === command) {
      // What was written while the command ran stays.
      emptyText();
    }
    setSending(false);
  }

  function showSendToAllOrChannelAlert(): void {
    const id = 'mobile.post_textbox.entire_channel';
    const totalMembers = currentChannelMembersCount - 1;
    const message =
      settings.isTimezoneEnabled && timezoneCount
        ? say(`${id}.message.with_timezones`, { totalMembers, timezones: timezoneCount })
        : say(`${id}.message`, { totalMembers });
    alert(say(`${id}.title`), message, [
      { text: say(`${id}.cancel`), style: 'cancel', onPress: () => setSending(false) },
      { text: say(`${id}.confirm`), onPress: () => void doSubmitMessage() },
    ]);
  }

  function sendMessage(): void {
    const notifiesMany =
      settings.enableConfirmNotificationsToChannel &&
      currentChannelMembersCount > NOTIFY_ALL_MEMBERS &&
      textContainsAtAllAtChannel(value);
    if (value.startsWith('/')) void sendCommand(value);
    else if (notifiesMany) showSendToAllOrChannelAlert();
    else void doSubmitMessage();
  }

  function sendWithoutFailedFiles(): void {
    alert(say('mobile.post_textbox.uploadFailedTitle'), say('mobile.post_textbox.uploadFailedDesc'), [
      { text: say('mobile.channel_info.alertNo'), style: 'cancel', onPress: () => setSending(false) },
      {
        text: say('mobile.channel_info.alertYes'),
        onPress: () => {
          dispatch(handleClearFailedFiles(draft));
          void forgetPicked(files.filter((file) => file.failed));
          if (maySend(files.filter((file) => !file.failed))) sendMessage();
          else setSending(false);
        },
      },
    ]);
  }

  function handleSendMessage(): void {
    if (!isSendButtonEnabled || isSending.current) return;
    setSending(true);
    const reaction = getReactionName(value);
    if (reaction && dispatch(hasPostForReaction(rootId))) {
      void dispatch(addReactionToLatestPost(reaction, rootId));
      emptyText();
      setSending(false);
    } else if (files.some((file) => file.failed)) {
      sendWithoutFailedFiles();
    } else {
      sendMessage();
    }
  }

  useInsertedText((inserted) => {
    const current = text.getValue();
    text.changeValue(current ? insertAt(current, cursor.current, inserted) : inserted);
  });
  useEffect(() => {
    if (keyboardType !== 'default') setKeyboardType('default');
  }, [keyboardType]);
  useEffect(() => {
    if (!isAndroid) return;
    const hidden = onHide(() => input.current?.blur());
    return () => hidden.remove();
  }, []);

  return {
    ...settings,
    ...attachments,
    files,
    draft,
    screenId,
    input,
    value,
    cursorPosition,
    keyboardType,
    isSendButtonEnabled,
    blur,
    focus,
    checkMessageLength,
    handleTextChange,
    handleInputQuickAction,
    handlePostDraftSelectionChanged,
    handleSendMessage,
    submitPicked,
  };
}

export type Composer = ReturnType<typeof useComposer>;

/** Only the wording of a question hangs on it, so it is asked for once. */
function useTimezoneCount(channelId: string): number {
  const dispatch = useDispatch<Dispatch>();
  const [count, setCount] = useState(0);
  useEffect(() => {
    if (!channelId) return undefined;
    let isCurrent = true;
    const asking = afterInteractions(async () => {
      const { data } = await dispatch(getChannelTimezones(channelId));
      if (isCurrent) setCount(data?.length ?? 0);
    });
    return () => {
      isCurrent = false;
      asking.remove();
    };
  }, [dispatch, channelId]);
  return count;
}
