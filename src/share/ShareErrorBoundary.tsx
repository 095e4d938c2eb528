import { Component, type ReactNode } from 'react';
import { StoreHolder } from '@/common/store-holder';
import { createIntl } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import { locales } from '@/platform/device';
import { close } from '@/platform/shareTarget';
import { getCurrentLocale } from '@/shell/device/locale';
import { captureException, initializeSentry, LOGGER_EXTENSION } from '@/shell/reports/crash-reports';

/** Reports what went wrong, and leaves nothing to do but to close. */
export function showShareError(error: unknown): void {
  console.error('Nothing can be shared', error);
  const { store } = StoreHolder;
  if (store) captureException(error, LOGGER_EXTENSION, store);
  const intl = createIntl(store ? getCurrentLocale(store.getState()) : (locales[0]?.languageCode ?? ''));
  alert(
    intl.formatMessage({ id: 'mobile.share_extension.error_title' }),
    intl.formatMessage({ id: 'mobile.share_extension.error_message' }),
    [{ text: intl.formatMessage({ id: 'mobile.share_extension.error_close' }), onPress: () => void close(null) }],
    { cancelable: false },
  );
}

/** Stands around the screens of the share root, which has nobody else to catch their faults. */
export class ShareErrorBoundary extends Component<{ children: ReactNode }> {
  override state = { hasFailed: false };

  constructor(props: { children: ReactNode }) {
    super(props);
    initializeSentry();
  }

  static getDerivedStateFromError = () => ({ hasFailed: true });

  override componentDidCatch(error: unknown): void {
    showShareError(error);
  }

  override render(): ReactNode {
    return this.state.hasFailed ? null : this.props.children;
  }
}
