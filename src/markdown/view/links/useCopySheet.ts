import { useCallback } from 'react';
import type { MessageDescriptor } from '@/i18n/formatter';
import { useIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { getCachedConfig } from '@/platform/managedConfig';
import { copyText } from '@/platform/sharing';
import { BottomSheet } from '@/ui/sheets/BottomSheet';

const CANCEL = 1;

/** Offers to copy a text, unless the owner of the device forbids it. */
export function useCopySheet() {
  const intl = useIntl();
  return useCallback(
    (label: MessageDescriptor, text: string) => {
      if (getCachedConfig().copyAndPasteProtection === 'true') return;
      const options = [intl.formatMessage(label), intl.formatMessage({ id: 'mobile.post.cancel' })];
      BottomSheet.showBottomSheetWithOptions({ options, cancelButtonIndex: CANCEL }, (index) => {
        if (index !== CANCEL) copyText(text).catch((error: Error) => alert('', error.message));
      });
    },
    [intl],
  );
}
