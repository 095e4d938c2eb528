import { GeneralTypes } from '@/client/action-types/general';
import type { PlainThunk } from '@/client/actions/types';
import { Client4 } from '@/client/client4';
import { General } from '@/client/constants/general';
import { getCurrentUser, getCurrentUserId } from '@/entities/base';
import { getConfig } from '@/entities/general/selectors';
import { getSessions } from '@/entities/users/actions';
import type { IntlShape } from '@/i18n/IntlProvider';
import { postLocal } from '@/platform/push';
import { flashMessage, resetToChannel } from '@/shell/navigation/navigation';
import { loadServerConfig } from '@/shell/root-actions';
import { setCSRFFromCookie } from '@/shell/session/csrf';
import { completeLogin } from '@/shell/session/session';

const REMINDER_DELAY = 10_000;
const DAY = 24 * 60 * 60 * 1000;

/** Finishes on the device what the server has accepted. False when there is nobody to sign in. */
export const handleSuccessfulLogin = (): PlainThunk<Promise<boolean>> => async (dispatch, getState) => {
  await dispatch(loadServerConfig());
  const user = getCurrentUser(getState());
  if (!user) return false;

  const url = Client4.getUrl();
  await setCSRFFromCookie(url);
  await dispatch(completeLogin(user, getState().entities.general.deviceToken));
  dispatch({ type: GeneralTypes.RECEIVED_APP_CREDENTIALS, data: { url } });
  return true;
};

/** The last step of a sign-in: finishes it and opens the app. */
export const openApp = (): PlainThunk<Promise<void>> => async (dispatch) => {
  if (await dispatch(handleSuccessfulLogin())) return resetToChannel();
  const text = 'mobile.authentication_error';
  flashMessage(General.FEEDBACK_TYPES.ERROR, '', '', `${text}.title`, `${text}.message`);
};

/** Has the phone tell the person when this device's session is over. */
export const scheduleExpiredNotification =
  (intl: Pick<IntlShape, 'formatMessage'>): PlainThunk =>
  (dispatch, getState) => {
    const userId = getCurrentUserId(getState());
    const { deviceToken } = getState().entities.general;
    const { SiteName: siteName = '' } = getConfig(getState());

    const schedule = async () => {
      // Whoever has signed out meanwhile has no session to be reminded of.
      if (getCurrentUserId(getState()) !== userId) return;
      const { data: sessions } = await dispatch(getSessions(userId));
      if (!Array.isArray(sessions)) return;
      const expiresAt = sessions.find((session) => session.device_id === deviceToken)?.expires_at;
      if (!expiresAt) return;

      const daysCount = Math.ceil(Math.abs(expiresAt - Date.now()) / DAY);
      const body = intl.formatMessage({ id: 'mobile.session_expired' }, { siteName, daysCount });
      postLocal({ fireDate: expiresAt, body, userInfo: { localNotification: true, local: true } });
    };
    setTimeout(() => void schedule(), REMINDER_DELAY);
  };
