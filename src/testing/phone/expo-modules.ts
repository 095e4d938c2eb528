import crypto from 'node:crypto';
import fs from 'node:fs';
import type http from 'node:http';
import path from 'node:path';
import { send } from './network';
import { readPackages } from './packages';
import { fileOf, phone } from './phone';

const packages = readPackages();

const done = async () => null;

/** `fetch`: one native object asks, another hands over the answer piece by piece. */
function playFetch() {
  class NativeResponse extends globalThis.expo.SharedObject<Record<string, (news?: Uint8Array | string) => void>> {
    address = '';
    message?: http.IncomingMessage;

    get status() {
      return this.message?.statusCode ?? -1;
    }
    get statusText() {
      return this.message?.statusMessage ?? '';
    }
    get url() {
      return this.address;
    }
    get _rawHeaders() {
      return Object.entries(this.message?.headers ?? {}).map(([name, value]) => [name, String(value)]);
    }
    async startStreaming() {
      this.message?.on('data', (piece: Buffer) => this.emit('didReceiveResponseData', new Uint8Array(piece)));
      this.message?.on('end', () => this.emit('didComplete'));
      this.message?.on('error', (error) => this.emit('didFailWithError', error.message));
      return null;
    }
  }

  type Options = { method: string; headers: [string, string][] };

  class NativeRequest extends globalThis.expo.SharedObject {
    private call?: http.ClientRequest;

    constructor(readonly response: NativeResponse) {
      super();
    }
    start(address: string, { method, headers }: Options, body: Uint8Array | null) {
      const all = { ...Object.fromEntries(headers), ...(body && { 'Content-Length': String(body.length) }) };
      return new Promise<void>((resolve, reject) => {
        this.call = send(address, method, all, body, (message) => {
          Object.assign(this.response, { address, message });
          resolve();
        }).on('error', reject);
      });
    }
    cancel() {
      this.call?.destroy();
    }
  }

  return { NativeRequest, NativeResponse };
}

/** Loads what lies at an address into a file. */
const download = (address: string, uri: string, _id: string, { headers = {} }: { headers?: Record<string, string> }) =>
  new Promise((resolve, reject) => {
    send(address, 'GET', headers, null, (message) => {
      const { statusCode: status, headers: answered } = message;
      const file = fs.createWriteStream(fileOf(uri)).on('error', reject);
      file.on('finish', () => resolve({ uri, status, headers: answered, mimeType: answered['content-type'] ?? null }));
      message.pipe(file);
    }).on('error', reject);
  });

/** The app's own folders. */
const files = {
  documentDirectory: `file://${phone.folder}/files/`,
  cacheDirectory: `file://${phone.folder}/cache/`,
  getInfoAsync: async (uri: string) => {
    const stat = fs.statSync(fileOf(uri), { throwIfNoEntry: false });
    return { exists: Boolean(stat), isDirectory: stat?.isDirectory() ?? false, size: stat?.size ?? 0 };
  },
  deleteAsync: async (uri: string) => fs.rmSync(fileOf(uri), { recursive: true, force: true }),
  moveAsync: async ({ from, to }: { from: string; to: string }) => fs.renameSync(fileOf(from), fileOf(to)),
  downloadResumableStartAsync: download,
  networkTaskCancelAsync: done,
  readDirectoryAsync: async (uri: string) => fs.readdirSync(fileOf(uri)),
  makeDirectoryAsync: async (uri: string) => void fs.mkdirSync(fileOf(uri), { recursive: true }),
};

/** Passwords and keys, which outlive the app. */
const keychain = {
  getValueWithKeyAsync: async (key: string) => phone.keychain.get(key) ?? null,
  setValueWithKeyAsync: async (value: string, key: string) => void phone.keychain.set(key, value),
  deleteValueWithKeyAsync: async (key: string) => void phone.keychain.delete(key),
};

const image = { uri: 'file:///picture.png', width: 24, height: 24, scale: 1 };

/** What the phone's packages do natively, by the name of the native module. */
const PLAYED: Record<string, object> = {
  ExponentConstants: { manifest: fs.readFileSync('app.json', 'utf8') },
  ExpoApplication: {
    applicationName: 'Brevlo',
    applicationId: 'com.ambrell.brevlo',
    nativeApplicationVersion: '1.0.0',
  },
  ExpoCrypto: { getRandomValues: (array: Uint8Array) => void crypto.randomFillSync(array) },
  ExpoDevice: {
    osVersion: '15',
    platformApiLevel: 35,
    deviceType: 1,
    modelName: 'Phone',
    isDevice: true,
    getMaxMemoryAsync: async () => 2 ** 29,
  },
  ExpoDocumentPicker: {
    getDocumentAsync: async () => {
      const { size } = fs.statSync(phone.picture);
      const file = { uri: `file://${phone.picture}`, name: 'me.png', mimeType: 'image/png', size };
      return { canceled: false, assets: [file] };
    },
  },
  ExpoFontLoader: {
    getLoadedFonts: () => fs.readdirSync('assets/fonts').map((name) => path.parse(name).name),
    loadAsync: done,
  },
  ExpoFontUtils: { renderToImageAsync: async () => image },
  ExpoHaptics: { impactAsync: done },
  ExpoImage: { loadAsync: async () => image },
  ExpoKeepAwake: { activate: done, deactivate: done },
  ExpoLinking: {
    getLinkingURL: () => phone.link,
    clearInitialURL: () => {
      phone.link = null;
    },
  },
  ExpoLocalization: {
    getLocales: () => [{ languageCode: 'en', regionCode: 'US' }],
    getCalendars: () => [{ timeZone: 'UTC' }],
  },
  ExpoNetwork: { getNetworkStateAsync: async () => ({ isConnected: phone.isOnline }) },
  ExpoScreenOrientation: { lockAsync: done },
  ExpoSecureStore: keychain,
  ExpoSharing: {
    getSharedPayloads: () => phone.shared,
    getResolvedSharedPayloadsAsync: async () =>
      phone.shared.map((item) => ({ ...item, contentUri: encodeURI(item.value), contentMimeType: item.mimeType })),
    clearSharedPayloads: () => {
      phone.shared = [];
    },
  },
  ExponentFileSystem: files,

  ExponentImagePicker: {
    // The person never comes back to the same run of the app.
    launchImageLibraryAsync: () =>
      new Promise(() => {
        const asset = { uri: `file://${phone.picture}`, type: 'image', fileName: 'me.png', width: 512, height: 512 };
        phone.pickedLate = { canceled: false, assets: [asset] };
      }),
    getPendingResultAsync: async () => {
      const result = phone.pickedLate;
      phone.pickedLate = null;
      return result;
    },
  },

  // Pushes: the phone has a token, and may have been woken by a tap on a notification.
  ExpoNotificationChannelManager: { setNotificationChannelAsync: done },
  ExpoNotificationPermissionsModule: { requestPermissionsAsync: async () => ({ granted: true, status: 'granted' }) },
  ExpoNotificationPresenter: { getPresentedNotificationsAsync: async () => [] },
  ExpoNotificationScheduler: { cancelAllScheduledNotificationsAsync: done },
  ExpoNotificationsEmitter: {
    getLastNotificationResponse: () => phone.tapped,
    clearLastNotificationResponse: () => {
      phone.tapped = null;
    },
  },
  ExpoPushTokenManager: { getDevicePushTokenAsync: async () => 'phone' },
  NotificationsServerRegistrationModule: { getRegistrationInfoAsync: done },
};

type NativeModule = InstanceType<typeof globalThis.expo.NativeModule<Record<string, (event: object) => void>>>;

function fail(name: string) {
  // Some packages extend a native class, which an arrow function cannot play.
  return function missing() {
    phone.missing.add(name);
    throw new Error(`The phone of the tests does not play ${name}.`);
  };
}

function play(name: string, parts: string[], played: object = {}): NativeModule {
  const invented = Object.entries(played).find(([key, value]) => typeof value === 'function' && !parts.includes(key));
  if (invented) throw new Error(`A phone has no ${name}.${invented[0]}.`);
  const others = Object.fromEntries(parts.map((part) => [part, fail(`${name}.${part}`)]));
  const module = Object.assign(new globalThis.expo.NativeModule(), others, played, { __expo_module_name__: name });
  return new Proxy(module, {
    get(known, key) {
      // The package's own code looks for a function that only another system has.
      if (/Async$/.test(String(key)) && !(key in known)) phone.missing.add(`${name}.${String(key)}`);
      return Reflect.get(known, key);
    },
  });
}

/** Every native module of the installed packages. What nobody plays is in `phone.missing` once it was asked for. */
export function expoModules(): Map<string, NativeModule> {
  const played: Record<string, object> = { ...PLAYED, ExpoFetchModule: playFetch() };
  return new Map([...packages].map(([name, parts]) => [name, play(name, parts, played[name])]));
}
