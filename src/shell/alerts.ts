import type { ThunkResult } from '@/client/actions/types';
import type { ActionError } from '@/common/errors';
import { getErrorText } from '@/i18n/errors';
import type { MessageDescriptor, MessageValues } from '@/i18n/formatter';
import { alert } from '@/platform/alert';
import type { AlertButton } from '@/platform/alert/types';

type Formatter = { formatMessage(message: MessageDescriptor, values?: MessageValues): string };

export function alertErrorWithFallback(
  intl: Formatter,
  error: Partial<ActionError> | null | undefined,
  fallbackMessage: MessageDescriptor,
  values?: MessageValues,
  buttons?: AlertButton[],
): void {
  alert('', getErrorText(intl, error, fallbackMessage, values), buttons);
}

/** Tells of the first result that failed for want of a permission. */
export function alertErrorIfInvalidPermissions(results: ThunkResult | readonly ThunkResult[]): void {
  const refused = [results].flat().find(({ error }) => error?.status_code === 403);
  if (refused?.error) alert(refused.error.message);
}
