import { useRef, useState } from 'react';
import { useDispatch } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import { NOTIFY_ALL_MEMBERS } from '@/client/constants/views';
import type { FileInfo, PostRecord } from '@/client/records';
import { EventEmitter } from '@/common/events';
import { useSteady } from '@/common/useSteady';
import type { ComposerText } from '@/composer/composer-text';
import { handleClearFailedFiles, handleClearFiles } from '@/composer/draft-actions';
import { executeCommand } from '@/composer/execute-command';
import { sendPost } from '@/composer/send-post';
import {
  canSend,
  getReactionName,
  getStatusFromSlashCommand,
  getTextLength,
  isSlashCommand,
  isStatusSlashCommand,
  textContainsAtAllAtChannel,
} from '@/composer/send-rules';
import { confirmOutOfOfficeDisabled } from '@/composer/status-alert';
import type { ComposerSettings } from '@/composer/useComposerSettings';
import { useTimezoneCount } from '@/composer/useTimezoneCount';
import { forgetPicked } from '@/entities/files/picked';
import { setStatus } from '@/entities/users/statuses';
import { getErrorText } from '@/i18n/errors';
import type { MessageId } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { alertErrorWithFallback } from '@/shell/alerts';
import { addReactionToLatestPost, hasPostForReaction } from '@/shell/chat/emoji';
import { addRecentSticker } from '@/shell/chat/sticker';
import { notePlace } from '@/shell/navigation/place';
import type { DraftFile, DraftPlace } from '@/store/state';

export type SendingOptions = {
  channelId: string;
  rootId: string;
  text: ComposerText;
  files: readonly DraftFile[];
  /** Where the files are kept. */
  draft: DraftPlace;
  title?: string;
  settings: ComposerSettings;
  /** Called when the text is on its way. */
  onSent: () => void;
  /** Takes the text of a post that the server will never have. */
  onRefused: (message: string) => void;
};

const isUploaded = (file: DraftFile): file is DraftFile & FileInfo => Boolean(file.id) && !file.failed;

/** Sends what has been written, or does what it asks for. */
export function useSending(options: SendingOptions) {
  const { channelId, rootId, text, files, draft, title, settings, onSent, onRefused } = options;
  const dispatch = useDispatch<Dispatch>();
  const intl = useIntl();
  const timezoneCount = useTimezoneCount(channelId);
  const { currentUserId, currentChannelMembersCount, maxMessageLength, uploadFileRequestStatus } = settings;
  const { value } = text;
  const target = { user_id: currentUserId, channel_id: channelId, root_id: rootId, parent_id: rootId };

  // The state redraws the button; the reference stops a second press before that.
  const isSending = useRef(false);
  const [sendingMessage, showSending] = useState(false);
  const setSending = (sending: boolean) => {
    isSending.current = sending;
    showSending(sending);
  };

  const say = (id: MessageId, values?: Record<string, string | number>) => intl.formatMessage({ id }, values);
  const ask = (title: MessageId, message: string, no: MessageId, yes: MessageId) =>
    new Promise<boolean>((answer) =>
      alert(say(title), message, [
        { text: say(no), style: 'cancel', onPress: () => answer(false) },
        { text: say(yes), onPress: () => answer(true) },
      ]),
    );

  const maySend = (attached: readonly DraftFile[]) =>
    // The server would refuse it for good, and nobody could shorten it any more.
    getTextLength(value) <= maxMessageLength &&
    canSend({ text: title ?? value, files: attached, maxMessageLength, uploadFileRequestStatus });
  const isSendButtonEnabled = !sendingMessage && maySend(files);

  async function submitMessage(): Promise<void> {
    const post = { ...target, message: value, ...(title !== undefined && { title }) };
    const emptied = [...text.clear(), ...(files.length ? [handleClearFiles(draft)] : [])];
    const sending = dispatch(sendPost(post, files.filter(isUploaded), emptied));
    onSent();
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

  async function sendCommand(): Promise<void> {
    const status = getStatusFromSlashCommand(value);
    if (settings.userIsOutOfOffice && isStatusSlashCommand(status)) {
      confirmOutOfOfficeDisabled(
        intl,
        status,
        (confirmed) => void dispatch(setStatus({ user_id: currentUserId, status: confirmed })),
      );
      return;
    }
    const place = notePlace();
    const { data, error } = await dispatch(executeCommand(value, channelId, rootId, place));
    // What was written while the command ran stays.
    if (error) alert(say('mobile.commands.error_title'), getErrorText(intl, error));
    // So does one whose form could not open any more, to be sent again.
    else if (text.getValue() === value && !(data.trigger_id && place.isLeft())) text.changeValue('');
  }

  async function sendToAll(): Promise<void> {
    const id = 'mobile.post_textbox.entire_channel';
    const totalMembers = currentChannelMembersCount - 1;
    const message =
      settings.isTimezoneEnabled && timezoneCount
        ? say(`${id}.message.with_timezones`, { totalMembers, timezones: timezoneCount })
        : say(`${id}.message`, { totalMembers });
    if (await ask(`${id}.title`, message, `${id}.cancel`, `${id}.confirm`)) void submitMessage();
  }

  async function sendWithoutFailedFiles(): Promise<void> {
    const isWanted = await ask(
      'mobile.post_textbox.uploadFailedTitle',
      say('mobile.post_textbox.uploadFailedDesc'),
      'mobile.channel_info.alertNo',
      'mobile.channel_info.alertYes',
    );
    if (!isWanted) return;
    dispatch(handleClearFailedFiles(draft));
    void forgetPicked(files.filter((file) => file.failed));
    if (maySend(files.filter((file) => !file.failed))) await sendText();
  }

  function sendText(): Promise<void> | undefined {
    const notifiesMany =
      settings.enableConfirmNotificationsToChannel &&
      currentChannelMembersCount > NOTIFY_ALL_MEMBERS &&
      textContainsAtAllAtChannel(value);
    if (isSlashCommand(value)) return sendCommand();
    if (notifiesMany) return sendToAll();
    // Its outcome shows in the list, and the next message need not wait for it.
    void submitMessage();
    return undefined;
  }

  /** Answers what there is to wait for before anything else can be sent. */
  function send(): Promise<void> | undefined {
    const reaction = getReactionName(value);
    if (reaction && dispatch(hasPostForReaction(rootId))) {
      void dispatch(addReactionToLatestPost(reaction, rootId));
      text.changeValue('');
      return undefined;
    }
    return files.some((file) => file.failed) ? sendWithoutFailedFiles() : sendText();
  }

  function handleSendMessage(): void {
    if (!isSendButtonEnabled || isSending.current) return;
    const undecided = send();
    if (!undecided) return;
    setSending(true);
    void undecided.finally(() => setSending(false));
  }

  return { isSendButtonEnabled, handleSendMessage, submitPicked };
}
