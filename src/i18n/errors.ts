import type { ActionError } from '@/common/errors';
import type { MessageDescriptor, MessageId, MessageValues } from '@/i18n/formatter';
import { wasConnected } from '@/platform/connectivity';

type Formatter = { formatMessage(message: MessageDescriptor, values?: MessageValues): string };

/** How the connection's own failure is worded by the phone; people are told something better. */
const NO_ANSWER = 'Network request failed';
/** Says that something went wrong, but not what. */
const UNKNOWN: MessageId = 'mobile.request.invalid_response';

/**
 * What a person reads about a failure: the app's own words in their language, else the server's, else the fallback.
 * Where these say nothing and there is no connection, it says that.
 */
export function getErrorText(
  intl: Formatter,
  error: Partial<Pick<ActionError, 'intl' | 'message'>> | null | undefined,
  fallback: MessageDescriptor = { id: UNKNOWN },
  values?: MessageValues,
): string {
  const own = error?.intl;
  if (!own && error?.message && error.message !== NO_ANSWER) return error.message;
  const text = own ?? fallback;
  if (text.id === UNKNOWN && !wasConnected()) return intl.formatMessage({ id: 'mobile.offlineIndicator.offline' });
  return intl.formatMessage(text, own ? own.values : values);
}
