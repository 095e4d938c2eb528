import type { PlainThunk } from '@/client/actions/types';
import { General } from '@/client/constants/general';
import type { ActionError } from '@/common/errors';
import { getErrorText } from '@/i18n/errors';
import { createIntl } from '@/i18n/IntlProvider';
import { getCurrentLocale } from '@/shell/device/locale';
import { flashMessage } from '@/shell/navigation/navigation';

/** Tells that something was taken back which had shown already, wherever the user is by now. */
export const tellRefusal =
  (error: ActionError): PlainThunk =>
  (_dispatch, getState) => {
    const text = getErrorText(createIntl(getCurrentLocale(getState())), error);
    flashMessage(General.FEEDBACK_TYPES.ERROR, '', text, 'mobile.flash_message.oops');
  };
