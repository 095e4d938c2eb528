import { useEffect, useState } from 'react';
import { Provider } from 'react-redux';
import { Client4 } from '@/client/client4';
import { getReduxStore, getStore, StoreHolder } from '@/common/store-holder';
import { IntlProvider } from '@/i18n/IntlProvider';
import { isSharing } from '@/platform/shareTarget';
import { setLanguage } from '@/platform/text';
import { extensionSelectTeamId } from '@/share/actions';
import { ShareErrorBoundary, showShareError } from '@/share/ShareErrorBoundary';
import { ShareNavigator } from '@/share/ShareNavigator';
import { getFirstTarget } from '@/share/selectors';
import { getCurrentLocale } from '@/shell/device/locale';
import { startNetwork } from '@/shell/live/network';
import { configureStore } from '@/store/configure';
import { waitForHydration } from '@/store/persistence/hydration';
import { getStorage } from '@/store/persistence/storage';

/** Takes the app's store, or opens what it has stored, only to read it. Resolves when the state is back. */
async function openStore(): Promise<void> {
  // The app writes its store, so it has to build it itself, also when something is shared while it starts.
  while (!isSharing && !StoreHolder.store) await new Promise((resolve) => setTimeout(resolve, 50));
  if (!StoreHolder.store) {
    startNetwork();
    configureStore(await getStorage('default'), {}, { writes: false });
  }
  await new Promise<void>((resolve) => waitForHydration(getStore(), resolve));
  const { dispatch, getState } = getStore();
  dispatch(extensionSelectTeamId(getFirstTarget(getState()).teamId));
}

/** The app's second root: what people see who share something into the app from another one. */
export function ShareRoot() {
  const [locale, setLocale] = useState('');
  useEffect(() => {
    openStore().then(() => {
      const current = getCurrentLocale(getStore().getState());
      Client4.setAcceptLanguage(current);
      setLanguage(current);
      setLocale(current);
    }, showShareError);
  }, []);
  if (!locale) return null;
  return (
    <Provider store={getReduxStore()}>
      <IntlProvider locale={locale}>
        <ShareErrorBoundary>
          <ShareNavigator />
        </ShareErrorBoundary>
      </IntlProvider>
    </Provider>
  );
}
