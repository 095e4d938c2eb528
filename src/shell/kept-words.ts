import { toError } from '@/common/errors';
import { getErrorText } from '@/i18n/errors';
import type { IntlShape } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { copyText } from '@/platform/sharing';

export const copyWords = (intl: IntlShape, words: string): void =>
  void copyText(words).catch((error) => alert('', getErrorText(intl, toError(error))));

/** Tells that a place is closed now. Whoever was writing there can take the words along. */
export function tellWithWords(intl: IntlShape, title: string, message: string, words: string): void {
  const copy = {
    text: intl.formatMessage({ id: 'mobile.post_info.copy_text' }),
    onPress: () => copyWords(intl, words),
  };
  const isWritten = words.trim() !== '';
  alert(title, isWritten ? `${message}\n\n${words}` : message, isWritten ? [copy, { text: 'OK' }] : undefined);
}
