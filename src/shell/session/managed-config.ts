import { getStore } from '@/common/store-holder';
import { AppConfig } from '@/config';
import type { MessageId } from '@/i18n/formatter';
import { createIntl, type IntlShape } from '@/i18n/IntlProvider';
import { alert } from '@/platform/alert';
import type { AlertButton } from '@/platform/alert/types';
import { isAndroid, select } from '@/platform/device';
import * as bridge from '@/platform/managedConfig';
import { getCurrentLocale } from '@/shell/device/locale';
import { BucketStorage } from '@/shell/device/shared-bucket';
import { getAppCredentials } from '@/shell/session/credentials';
import { setServerUrl } from '@/shell/session/session';

export const DEFAULT_VENDOR = 'Corvane';

const currentIntl = (): IntlShape => createIntl(getCurrentLocale(getStore().getState()));

/** A device whose settings cannot be read is a managed one, so it stays locked. */
export async function readConfig(): Promise<bridge.Config> {
  try {
    return await bridge.getConfig();
  } catch (error) {
    console.warn('The managed configuration could not be read', error);
    return { inAppPinCode: 'true', ...bridge.getCachedConfig() };
  }
}

/** Applies what the owner of a managed device has laid down for the app. */
class Handler {
  enabled = false;
  performingAuthentication = false;
  previousAppState: string | null = null;
  inAppPinCode = false;
  blurApplicationScreen = false;
  vendor: string | null = null;
  allowOtherServers = true;
  emmServerUrl: string | null = null;
  /** When the app left the screen; null while it is in front. */
  inBackgroundSince: number | null = null;

  async handleManagedConfig(): Promise<true> {
    // A change in the middle of a check could lift the very lock that is being asked for.
    if (this.performingAuthentication) return true;
    const { dispatch } = getStore();
    if (AppConfig.AutoSelectServerUrl) {
      dispatch(setServerUrl(AppConfig.DefaultServerUrl));
      this.allowOtherServers = false;
    }

    const config = await readConfig();
    if (Object.keys(config).length === 0) return true;
    this.enabled = true;
    this.inAppPinCode = config.inAppPinCode === 'true';
    this.blurApplicationScreen = config.blurApplicationScreen === 'true';
    this.vendor = config.vendor || DEFAULT_VENDOR;
    // A session that is open stays with its server.
    if (!(await getAppCredentials())) {
      this.emmServerUrl = config.serverUrl ?? null;
      if (config.allowOtherServers === 'false') this.allowOtherServers = false;
    }
    if (this.blurApplicationScreen) bridge.blurAppScreen(true);
    if (this.emmServerUrl) dispatch(setServerUrl(this.emmServerUrl));
    return true;
  }

  /** Lets only the owner of the device go on. Without a lock on the device, or when refused, the app quits. */
  async handleAuthentication(prompt = true): Promise<boolean> {
    this.performingAuthentication = true;
    const intl = currentIntl();
    if (!(await bridge.isDeviceSecure())) {
      await this.showNotSecuredAlert(intl);
      bridge.quitApp();
      return false;
    }
    try {
      BucketStorage.setPreference('emm', this.vendor ?? DEFAULT_VENDOR);
      if (prompt) {
        const reason = this.say(intl, 'mobile.managed.secured_by');
        await bridge.authenticate({ reason, fallbackToPasscode: true, suppressEnterPassword: true });
      }
    } catch {
      bridge.quitApp();
      return false;
    }
    this.performingAuthentication = false;
    if (prompt) this.inBackgroundSince = null;
    return true;
  }

  async showNotSecuredAlert(intl: IntlShape): Promise<void> {
    const hasFace = await bridge.supportsFaceId();
    const id = isAndroid
      ? 'mobile.managed.not_secured.android'
      : hasFace
        ? 'mobile.managed.not_secured.ios'
        : 'mobile.managed.not_secured.ios.touchId';
    const settings: AlertButton[] =
      select({
        android: [
          { text: intl.formatMessage({ id: 'mobile.managed.settings' }), onPress: bridge.openSecuritySettings },
        ],
      }) ?? [];
    await this.block(intl, intl.formatMessage({ id }), settings);
  }

  /** Where the device itself cannot be trusted, neither can its lock. */
  async checkIntegrity(): Promise<boolean> {
    if (await bridge.isDeviceTrusted()) return true;
    const intl = currentIntl();
    await this.block(intl, this.say(intl, 'mobile.managed.jailbreak'));
    bridge.quitApp();
    return false;
  }

  private say(intl: IntlShape, id: MessageId): string {
    return intl.formatMessage({ id }, { vendor: this.vendor ?? DEFAULT_VENDOR });
  }

  /** Resolves when the person has read why the app will close. */
  private block(intl: IntlShape, message: string, buttons: AlertButton[] = []): Promise<void> {
    return new Promise((resolve) => {
      const exit: AlertButton = {
        text: intl.formatMessage({ id: 'mobile.managed.exit' }),
        style: 'cancel',
        onPress: resolve,
      };
      alert(this.say(intl, 'mobile.managed.blocked_by'), message, [...buttons, exit], { cancelable: false });
    });
  }
}

export const ManagedConfigHandler = new Handler();
