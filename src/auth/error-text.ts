import type { ActionError } from '@/common/errors';
import type { IntlShape } from '@/i18n/IntlProvider';

/** What a person reads about a failure: the app's own words in their language, else the server's. */
export function getErrorText(intl: Pick<IntlShape, 'formatMessage'>, error: ActionError): string {
  if (error.intl) return intl.formatMessage(error.intl, error.intl.values);
  return error.message || intl.formatMessage({ id: 'mobile.request.invalid_response' });
}
