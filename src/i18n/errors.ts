import type { ActionError } from '@/common/errors';
import type { MessageDescriptor, MessageValues } from '@/i18n/formatter';

type Formatter = { formatMessage(message: MessageDescriptor, values?: MessageValues): string };

/** How the connection's own failure is worded by the phone; people are told something better. */
const NO_ANSWER = 'Network request failed';

/** What a person reads about a failure: the app's own words in their language, else the server's, else the fallback. */
export function getErrorText(
  intl: Formatter,
  error: Partial<Pick<ActionError, 'intl' | 'message'>> | null | undefined,
  fallback: MessageDescriptor = { id: 'mobile.request.invalid_response' },
  values?: MessageValues,
): string {
  if (error?.intl) return intl.formatMessage(error.intl, error.intl.values);
  return error?.message && error.message !== NO_ANSWER ? error.message : intl.formatMessage(fallback, values);
}
