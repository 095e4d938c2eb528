import { StoreHolder } from '@/common/store-holder';
import { onAppeared, registerComponent, setRoot, testing } from '@/platform/navigation';
import {
  flashMessage,
  goToScreen,
  resetToChannel,
  resetToLogin,
  resetToScreen,
  showModal,
} from '@/shell/navigation/navigation';
import { AppRuntimeState } from '@/shell/navigation/runtime-state';
import { completeState } from '@/store/root-reducer';

let mockIcons: Promise<void> = Promise.resolve();
jest.mock('@/platform/icons', () => ({
  keepLoadingIconSet: async () => {},
  getImageSource: async () => {
    await mockIcons;
    return { uri: '', width: 1, height: 1, scale: 1 };
  },
}));

beforeAll(async () => {
  StoreHolder.store = { dispatch: jest.fn(), subscribe: jest.fn(), getState: () => completeState({}) };
  for (const name of ['Board', 'JobBoard', 'Search', 'NotificationList', 'TopBarTitle', 'Login', 'DropdownAlert']) {
    registerComponent(name, () => null);
  }
  onAppeared(({ componentId, kind }) => kind === 'screen' && AppRuntimeState.addNavigationComponentId(componentId));
  await setRoot({ stack: [{ name: 'Board', id: 'Board' }] });
});

test('a screen that does not exist changes nothing', async () => {
  await goToScreen('About', '');
  await showModal('About', '');
  expect(testing.ids()).toEqual(['Board']);
  expect(AppRuntimeState.modalComponentIdStack).toEqual([]);
});

test('tabs that were asked for before a sign-out do not come after it', async () => {
  let drawn = () => {};
  mockIcons = new Promise((resolve) => {
    drawn = resolve;
  });
  const tabs = resetToChannel();
  await resetToLogin();
  const [login] = testing.ids();
  drawn();
  await tabs;
  expect(testing.ids()).toEqual([login]);
});

test('a second message stays for its whole time', async () => {
  jest.useFakeTimers({ doNotFake: ['queueMicrotask'] });
  flashMessage('info', 'First');
  await jest.advanceTimersByTimeAsync(2000);
  flashMessage('info', 'Second');
  await jest.advanceTimersByTimeAsync(2000);
  expect(testing.ids()).toContain('DropdownAlert');
  await jest.advanceTimersByTimeAsync(1000);
  expect(testing.ids()).not.toContain('DropdownAlert');
  jest.useRealTimers();
});

test('the way goes on from a screen that took the place of another', async () => {
  resetToScreen('Login');
  await goToScreen('Search', '');
  expect(testing.ids()).toEqual(['Search']);
});
