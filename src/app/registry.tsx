import type { FunctionComponent, ReactNode } from 'react';
import { Provider } from 'react-redux';
import type { Store } from 'redux';
import { IntlWrapper } from '@/app/IntlWrapper';
import { type Screen, type ScreenName, screens } from '@/app/screens';
import { type AppStore, getStore } from '@/common/store-holder';
import { registerComponent, setLazyRegistrator } from '@/platform/navigation';
import type { Options, ScreenComponent, ScreenInput } from '@/platform/navigation/types';
import { setKnownScreens } from '@/shell/navigation/known-screens';
import { EMPTY_SCREEN } from '@/shell/navigation/navigation';

const isReduxStore = (store: AppStore): store is AppStore & Store => 'replaceReducer' in store;

/** What every screen, overlay, title and button is drawn in, from the outside in. */
function Providers({ children }: { children: ReactNode }) {
  const store = getStore();
  if (!isReduxStore(store)) throw new Error('The screens need the store that the launch has built');
  return (
    <Provider store={store}>
      <IntlWrapper>{children}</IntlWrapper>
    </Provider>
  );
}

type Drawable = FunctionComponent<ScreenInput> & { options?: Options };

// Whoever opens a screen is checked against what it wants; here only its id is known.
const isDrawable = (screen: unknown): screen is Drawable => typeof screen === 'function' || typeof screen === 'object';

export function withStoreProvider(screen: Screen): ScreenComponent {
  if (!isDrawable(screen)) throw new Error('There is no component to register');
  const Drawn = screen;
  const Wrapped: ScreenComponent = (props) => (
    <Providers>
      <Drawn {...props} />
    </Providers>
  );
  Wrapped.options = Drawn.options;
  return Wrapped;
}

const isScreenName = (name: string): name is ScreenName => Object.hasOwn(screens, name);

/** Fetches the code of the screen that will be wanted next, while the app is still busy with something else. */
export function preloadScreen(name: ScreenName): void {
  // The opening itself tries again, and tells when it fails.
  screens[name]?.().catch(() => {});
}

const NEAR_THE_BOARD: ScreenName[] = [
  'BulletinDetail',
  'PublicChannelList',
  'Channel',
  'BulletinAdd',
  'TopicList',
  'PickerModal',
  'OptionsModal',
];

/** Fetches what can be opened from the board, so that a tap opens it at once, also when the connection is gone. */
export const preloadNearBoard = (): void => NEAR_THE_BOARD.forEach(preloadScreen);

/** Makes every screen known. Its code is loaded when it is opened for the first time. */
export function registerScreens(): void {
  registerComponent(EMPTY_SCREEN, () => null);
  setKnownScreens(Object.keys(screens).filter((name) => isScreenName(name) && screens[name]));
  setLazyRegistrator((name) => {
    const load = isScreenName(name) ? screens[name] : undefined;
    return load?.().then((screen) => ({ component: withStoreProvider(screen) }));
  });
}
