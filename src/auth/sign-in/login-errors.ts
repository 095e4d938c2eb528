import type { ActionError } from '@/common/errors';
import { getErrorText } from '@/i18n/errors';
import type { MessageId } from '@/i18n/formatter';
import type { IntlShape } from '@/i18n/IntlProvider';

/** The server's ids for a sign-in that needs a token besides the password. */
export const mfaExpectedErrors = [
  'mfa.validate_token.authenticate.app_error',
  'ent.mfa.validate_token.authenticate.app_error',
];

const userNotFound = 'login.userNotFound';
const invalidPassword = 'login.invalidPassword';

const TEXTS = new Map<string, MessageId>([
  ['store.sql_user.get_for_login.app_error', userNotFound],
  ['ent.ldap.do_login.user_not_registered.app_error', userNotFound],
  ['api.user.check_user_password.invalid.app_error', invalidPassword],
  ['ent.ldap.do_login.invalid_password.app_error', invalidPassword],
  // The first answer with one of these asks for the token; a later one means that it was wrong.
  ...mfaExpectedErrors.map((id): [string, MessageId] => [id, 'mobile.flash_message.correct_verification_code']),
]);

export const isTokenExpected = (error: ActionError): boolean => mfaExpectedErrors.includes(error.server_error_id ?? '');

export const isPasswordWrong = (error: ActionError): boolean =>
  TEXTS.get(error.server_error_id ?? '') === invalidPassword;

export function getLoginErrorMessage(intl: Pick<IntlShape, 'formatMessage'>, error: ActionError): string {
  const id = TEXTS.get(error.server_error_id ?? '');
  return id ? intl.formatMessage({ id }) : getErrorText(intl, error);
}
