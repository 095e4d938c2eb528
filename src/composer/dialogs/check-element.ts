import type { DialogElement, Dict } from '@/client/records';
import { isEmail } from '@/common/email';
import type { MessageDescriptor, MessageValues } from '@/i18n/formatter';
import { t } from '@/i18n/t';
import { isValidUrl } from '@/ui/links/urls';

/** What is held for an element. A number is not-a-number while its field holds none. */
export type DialogValue = string | number | null;
export type DialogMessage = MessageDescriptor & { values?: MessageValues };

const REQUIRED = { id: 'mobile.dialog.error.required', defaultMessage: 'This field is required.' };
const BAD_EMAIL = { id: t('password_send.error') };
const BAD_URL = { id: t('mobile.flash_message.url_requirement') };
const TOO_SHORT = { id: 'mobile.dialog.error.too_short', defaultMessage: 'Please enter at least {count} characters.' };
const NOT_OFFERED = { id: 'mobile.dialog.error.not_offered', defaultMessage: 'Please choose one of the options.' };

const isEmpty = (value: DialogValue | undefined): boolean =>
  value === undefined || value === null || value === '' || Number.isNaN(value);

/** What is wrong with a value before it is sent, or nothing. */
export function checkDialogElementForError(
  element: DialogElement,
  value: DialogValue | undefined,
): DialogMessage | undefined {
  const { type, subtype, optional, min_length: minLength = 0, options, data_source: source } = element;
  // A switch that nobody touched is off, and that is an answer.
  if (isEmpty(value)) return optional || type === 'bool' ? undefined : REQUIRED;
  const text = String(value);
  if (type === 'text' || type === 'textarea') {
    if (subtype === 'email' && !isEmail(text)) return BAD_EMAIL;
    if (subtype === 'url' && !isValidUrl(text)) return BAD_URL;
    if (subtype !== 'number' && text.length < minLength) return { ...TOO_SHORT, values: { count: minLength } };
  }
  const isChoice = type === 'radio' || (type === 'select' && source !== 'users' && source !== 'channels');
  return isChoice && !options?.some((option) => option.value === text) ? NOT_OFFERED : undefined;
}

/** Whether what an integration objects to stands in the dialog, so that it can be shown there. */
export const checkIfErrorsMatchElements = (errors: Dict<string>, elements: readonly DialogElement[]): boolean =>
  elements.some(({ name }) => Object.hasOwn(errors, name));
