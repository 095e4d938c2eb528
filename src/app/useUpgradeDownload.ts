import { useSelector } from 'react-redux';
import { useIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { restart } from '@/platform/hotUpdate';
import type { Package } from '@/platform/hotUpdate/types';
import { openURL } from '@/platform/linking';
import { getClientUpgradeConfig } from '@/shell/device/client-upgrade';

/** Gets the newer app: by a restart when it is on the phone already, else in the store. */
export function useUpgradeDownload(pendingPackage: Package | null | undefined): () => Promise<void> {
  const intl = useIntl();
  const { downloadLink } = useSelector(getClientUpgradeConfig);

  return async () => {
    if (pendingPackage) {
      restart(true);
      return;
    }
    try {
      await openURL(downloadLink);
    } catch (error) {
      console.warn('The download page could not be opened', error);
      const text = 'mobile.client_upgrade.download_error';
      alert(intl.formatMessage({ id: `${text}.title` }), intl.formatMessage({ id: `${text}.message` }));
    }
  };
}
