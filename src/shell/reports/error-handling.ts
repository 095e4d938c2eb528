import { logError } from '@/client/actions/errors';
import { Client4 } from '@/client/client4';
import { type AppStore, getStore } from '@/common/store-holder';
import { createIntl } from '@/i18n/IntlProvider';
import { DEFAULT_LOCALE } from '@/i18n/loader';
import { alert } from '@/platform/alert';
import { crash } from '@/platform/reports';
import { plainStore } from '@/platform/storage';
import { close } from '@/shell/live/websocket';
import { captureException, captureJSException, initializeSentry, LOGGER_NATIVE } from '@/shell/reports/crash-reports';
import { restartApp } from '@/shell/restart';
import { purgeOfflineStore } from '@/shell/root-actions';
import { tellOfLostWords } from '@/shell/session/lost-session';
import { getStateForRelaunch, getStateForReset } from '@/store/persistence/reset';

const RELAUNCHED_AT = 'relaunched-at';
const RIGHT_AFTER = 30_000;

/** Kept outside the state, which may be what makes the app fail. */
async function hasFailedAgain(failedAt: number): Promise<boolean> {
  const sinceRelaunch = failedAt - Number(await plainStore.getItem(RELAUNCHED_AT));
  await plainStore.setItem(RELAUNCHED_AT, `${Date.now()}`);
  return sinceRelaunch >= 0 && sinceRelaunch < RIGHT_AFTER;
}

/**
 * What is drawn may be gone, so the app is loaded again, with nothing stored that could make it fail once more. What the
 * person has written goes only when the app has failed with it, too.
 */
async function relaunch(failedAt: number): Promise<void> {
  const { dispatch } = getStore();
  const isSecond = await hasFailedAgain(failedAt).catch(() => false);
  // What has failed may be the words themselves.
  if (isSecond) await dispatch(tellOfLostWords(createIntl(DEFAULT_LOCALE))).catch(() => undefined);
  dispatch(purgeOfflineStore(isSecond ? getStateForReset : getStateForRelaunch));
  await restartApp();
}

/** Reports what no one caught. After a fatal error the person can start again with emptied data. */
export const JavascriptAndNativeErrorHandler = {
  initializeErrorHandling(store: AppStore): void {
    initializeSentry();
    crash.onScriptError((error, isFatal) => JavascriptAndNativeErrorHandler.errorHandler(error, isFatal, store));
    crash.onNativeError((text) => captureException(text, LOGGER_NATIVE, store));
  },

  errorHandler(error: unknown, isFatal: boolean, store: AppStore): void {
    captureJSException(error, isFatal, store);
    if (Client4.getUrl()) void store.dispatch(logError(error));
    if (!isFatal || !(error instanceof Error)) return;
    store.dispatch(close());

    // Whatever failed may have been in the texts of the person's own language.
    const intl = createIntl(DEFAULT_LOCALE);
    const say = (part: 'title' | 'description' | 'button') =>
      intl.formatMessage({ id: `mobile.error_handler.${part}` as const });
    const failedAt = Date.now();
    const button = { text: say('button'), onPress: () => void relaunch(failedAt) };
    alert(say('title'), say('description'), [button], { cancelable: false });
  },
};
