import { useEffect, useRef, useState } from 'react';
import { useDispatch } from 'react-redux';
import type { Dispatch } from '@/client/actions/types';
import type { ComposerText } from '@/composer/composer-text';
import { userTyping } from '@/composer/draft-actions';
import { useAttachments } from '@/composer/files/useAttachments';
import { getTextLength, insertAt } from '@/composer/send-rules';
import { mayHaveSuggestions } from '@/composer/suggestions/triggers';
import { useComposerSettings } from '@/composer/useComposerSettings';
import { useInsertedText } from '@/composer/useInsertedText';
import { useSending } from '@/composer/useSending';
import { useIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { isAndroid } from '@/platform/device';
import { onHide } from '@/platform/keyboard';
import type { ComposerInputHandle } from '@/platform/keyboard/types';
import type { DraftFile, DraftPlace } from '@/store/state';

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
  const { maxMessageLength } = settings;
  const input = useRef<ComposerInputHandle>(null);
  const cursor = useRef(0);
  const [cursorPosition, setCursorPosition] = useState(0);
  const longMessageAlertShown = useRef(false);
  const attachments = useAttachments(draft, files.length, settings.maxFileSize);
  const { value } = text;

  const blur = () => input.current?.blur();
  const focus = () => input.current?.focus();

  function checkMessageLength(next: string): void {
    const count = getTextLength(next);
    const isTooLong = count > maxMessageLength;
    if (isTooLong && !longMessageAlertShown.current) {
      alert(
        intl.formatMessage({ id: 'mobile.message_length.title' }),
        intl.formatMessage({ id: 'mobile.message_length.message' }, { count, max: maxMessageLength }),
      );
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

  const sending = useSending({
    channelId,
    rootId,
    text,
    files,
    draft,
    title,
    settings,
    onSent: () => input.current?.resetKeyboard(),
    onRefused,
  });

  useInsertedText((inserted) => {
    const current = text.getValue();
    text.changeValue(current ? insertAt(current, cursor.current, inserted) : inserted);
  });
  useEffect(() => {
    if (!isAndroid) return;
    const hidden = onHide(() => input.current?.blur());
    return () => hidden.remove();
  }, []);

  return {
    screenId,
    draft: {
      input,
      value,
      cursorPosition,
      blur,
      focus,
      checkMessageLength,
      handleTextChange,
      handleInputQuickAction,
      handlePostDraftSelectionChanged,
    },
    attachments: { ...attachments, files, place: draft },
    sending,
    settings,
  };
}

export type Composer = ReturnType<typeof useComposer>;
