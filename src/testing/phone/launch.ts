import type { ComponentType } from 'react';
import { expoModules } from './expo-modules';
import { setOnline } from './network';
import { phone } from './phone';
import { NitroModules, toolkitModules } from './toolkit-modules';

type Library = typeof import('@testing-library/react-native');
type Found = ReturnType<Library['screen']['getByTestId']>;

const TIMEOUT = { timeout: 30_000 };

/** Puts the phone's native side in the place of the empty one that comes with the test tools. */
function plugInPackages() {
  const modules = expoModules();
  const requireOptionalNativeModule = (name: string) => modules.get(name) ?? null;
  const requireNativeModule = (name: string) => {
    if (!modules.has(name)) throw new Error(`No installed package has a native module "${name}".`);
    return modules.get(name);
  };
  // The tests start the app anew themselves.
  globalThis.expo.reloadAppAsync = async () => {};
  jest.doMock('expo-modules-core', () => ({
    ...jest.requireActual('expo-modules-core'),
    ...globalThis.expo,
    requireNativeModule,
    requireOptionalNativeModule,
    requireNativeViewManager: (name: string) => name,
  }));
  jest.doMock('expo-file-system/legacy', () => jest.requireActual('expo-file-system/legacy'));
  for (const name of ['react-native/Libraries/Linking/Linking', 'react-native/Libraries/AppState/AppState'])
    jest.doMock(name, () => jest.requireActual(name));
  jest.doMock('react-native-mmkv/lib/isTest', () => ({ isTest: () => false }));
  jest.doMock('react-native-nitro-modules', () => ({ NitroModules }));
  return modules;
}

function plugInToolkit(): void {
  const { DeviceEventEmitter } = require('react-native');
  const native = require('react-native/Libraries/BatchedBridge/NativeModules').default;
  const played = toolkitModules((name, event) => DeviceEventEmitter.emit(name, event));
  // The objects stay, since the toolkit may have taken hold of them already.
  for (const [name, module] of Object.entries(played)) {
    if (!native[name]) Object.defineProperty(native, name, { value: {} });
    Object.assign(native[name], module);
  }
  require('react-native/Libraries/Core/setUpXHR');
  require('expo/src/winter/runtime.native');
}

/** Starts the app as the system does: of the last run nothing is left but what the phone keeps. */
export function launch() {
  const modules = plugInPackages();
  jest.resetModules();
  phone.start();
  plugInToolkit();
  const library: Library = require('@testing-library/react-native/pure');
  const { AppRegistry, DeviceEventEmitter, StyleSheet } = require('react-native');
  const register = jest.spyOn(AppRegistry, 'registerComponent');
  require('../../app/index');
  const [, getRoot] = register.mock.lastCall as [string, () => ComponentType];
  const openWindow = () => library.render(require('react').createElement(getRoot()));
  let view = openWindow();
  const { fireEvent, act } = library;

  const setState = (state: 'active' | 'background') =>
    act(async () => {
      phone.isInFront = state === 'active';
      DeviceEventEmitter.emit('appStateDidChange', { app_state: state });
    });

  const drawnTexts = () => library.screen.UNSAFE_root.findAll(({ type }) => String(type) === 'Text');
  const texts = () => drawnTexts().flatMap(({ props }) => props.children);
  /** The library's own searches write down the whole screen at each try, which takes longer than the app itself. */
  const wait = <T>(name: string | RegExp, query: () => T | null): Promise<T> =>
    library.waitFor(
      () => {
        const found = query();
        if (!found) throw new Error(`"${name}" has not come.`);
        return found;
      },
      {
        ...TIMEOUT,
        onTimeout: ({ message }) => new Error(`${message} Shown are: ${texts().join(' | ')}`),
      },
    );

  const find = (id: string) => wait(id, () => library.screen.queryByTestId(id));
  return {
    find,
    findRole: (role: 'button' | 'link', name: string) => wait(name, () => library.screen.queryByRole(role, { name })),
    field: (label: string) => wait(label, () => library.screen.queryByLabelText(label)),
    async see(text: string, within?: string) {
      const place = within ? library.within(await find(within)) : library.screen;
      return wait(text, () => place.queryAllByText(text)[0] ?? null);
    },
    gone: (text: RegExp) => wait(`No ${text}`, () => !library.screen.queryByText(text)),
    /** Waits for something outside of the app. */
    until: (what: string, check: () => Promise<boolean>) =>
      library.waitFor(async () => {
        if (!(await check())) throw new Error(`"${what}" has not come.`);
      }, TIMEOUT),
    press: async (found: Promise<Found>) => fireEvent.press(await found),
    enter: async (found: Promise<Found>, text: string) => fireEvent.changeText(await found, text),
    back: () => act(async () => DeviceEventEmitter.emit('hardwareBackPress', {})),
    /** A finger throws a list. Of a fast way the phone leaves out the last steps, but not where it ends. */
    async fling(id: string, seen: number, end: number) {
      const list = await find(id);
      const at = (y: number) => ({
        nativeEvent: {
          contentOffset: { x: 0, y },
          contentSize: { width: 360, height: 4000 },
          layoutMeasurement: { width: 360, height: 600 },
        },
      });
      await act(async () => {
        for (const event of ['scrollBeginDrag', 'scroll']) fireEvent(list, event, at(seen));
        fireEvent(list, 'momentumScrollEnd', at(end));
      });
    },
    act,
    /** Another app shares something into this one while it runs. */
    async share(items: typeof phone.shared) {
      phone.shared = items;
      await act(async () => DeviceEventEmitter.emit('url', { url: 'brevlo://expo-sharing' }));
    },
    /** Flight mode on or off. */
    async setOnline(isConnected: boolean) {
      setOnline(isConnected);
      await act(async () => modules.get('ExpoNetwork')?.emit('onNetworkStateChanged', { isConnected }));
    },
    texts,
    async answer(title: string, button: string) {
      const dialog = await wait(title, () => (phone.dialog?.title === title ? phone.dialog : null));
      phone.dialog = null;
      // People read before they answer.
      await new Promise((resolve) => setTimeout(resolve, 500));
      await act(async () => dialog.answer(button));
    },
    /** The system closes the window, and the app itself goes on. */
    async closeWindow() {
      await setState('background');
      const { dialog } = phone;
      phone.dialog = null;
      await act(async () => dialog?.lose());
      view.unmount();
    },
    async openWindow() {
      view = openWindow();
      await setState('active');
    },
    /** The server sends a push that has nothing to show. */
    push: (data: Record<string, string>) =>
      act(async () => {
        const request = { content: { data }, trigger: { type: 'push', remoteMessage: { notification: null } } };
        modules.get('ExpoNotificationsEmitter')?.emit('onDidReceiveNotification', { request });
      }),
    /** Somebody taps a notification while the app runs. */
    tap: (data: Record<string, string>) =>
      act(async () =>
        modules.get('ExpoNotificationsEmitter')?.emit('onDidReceiveNotificationResponse', phone.tap(data)),
      ),
    /** Texts that the phone would not draw in the app's fonts: each of those is a file for one face. */
    textsInOtherFonts(): string[] {
      return drawnTexts()
        .map(({ props }) => StyleSheet.flatten(props.style) ?? {})
        .filter(({ fontWeight: weight, fontStyle }) => weight === 'bold' || weight >= 700 || fontStyle === 'italic')
        .map(({ fontFamily, fontWeight, fontStyle }) => `${fontFamily} ${fontWeight} ${fontStyle}`);
    },
    kill() {
      view.unmount();
      phone.kill();
    },
  };
}
