import type { FunctionComponent, ReactNode } from 'react';
import { Provider } from 'react-redux';
import { IntlWrapper } from '@/app/IntlWrapper';
import { type Screen, type ScreenLoader, type ScreenName, screens } from '@/app/screens';
import { useScreenStore } from '@/app/useScreenStore';
import { getReduxStore } from '@/common/store-holder';
import { registerComponent, setLazyRegistrator } from '@/platform/navigation';
import type { Options, ScreenComponent, ScreenInput } from '@/platform/navigation/types';
import { EMPTY_SCREEN } from '@/shell/navigation/navigation';
import { inBrowser } from '@/ui/touch/environment';

/** What every screen, overlay, title and button is drawn in, from the outside in. */
function Providers({ children }: { children: ReactNode }) {
  return (
    <Provider store={useScreenStore(getReduxStore())}>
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
  screens[name]().catch(() => {});
}

// A notice mostly tells that the connection is gone, and then its own code could not be had any more.
const NEXT_SCREENS: { [shown: string]: ScreenName[] | undefined } = {
  SelectServer: ['DropdownAlert', 'CreateAccount', 'LoginOptions', 'Login'],
  Welcome: ['DropdownAlert', 'Login', 'CreateAccount'],
  Login: ['DropdownAlert', 'CreateAccount', 'MFA'],
  PublicChannelList: ['Channel'],
  Board: [
    'DropdownAlert',
    'BulletinDetail',
    'PublicChannelList',
    'Channel',
    'BulletinAdd',
    'TopicList',
    'PickerModal',
    'OptionsModal',
  ],
};
// By then the board has drawn its first posts.
const BOARD_TIME = 2000;

/** Fetches what can be opened next, so that a tap opens it at once, also when the connection is gone. */
export function preloadNextScreens(shown: string): void {
  const next = NEXT_SCREENS[shown];
  if (!next) return;
  if (shown !== 'Board') next.forEach(preloadScreen);
  else setTimeout(() => void preloadAll(next), BOARD_TIME);
}

async function preloadAll(first: ScreenName[]): Promise<void> {
  first.forEach(preloadScreen);
  // The phone has all code already.
  if (!inBrowser) return;
  for (const load of Object.values<ScreenLoader>(screens)) await load().catch(() => {});
}

/** Makes every screen known. Its code is loaded when it is opened for the first time. */
export function registerScreens(): void {
  registerComponent(EMPTY_SCREEN, () => null);
  setLazyRegistrator((name) => {
    const load = isScreenName(name) ? screens[name] : undefined;
    return load?.().then((screen) => ({ component: withStoreProvider(screen) }));
  });
}
