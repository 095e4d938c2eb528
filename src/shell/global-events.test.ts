import { applyMiddleware, legacy_createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { Client4 } from '@/client/client4';
import { EventEmitter } from '@/common/events';
import { StoreHolder } from '@/common/store-holder';
import { alert } from '@/platform/alert';
import { GlobalEventHandler } from '@/shell/global-events';
import { appReducers, completeState, createReducer, serviceReducers } from '@/store/root-reducer';
import { makeUser } from '@/testing/fixtures';

jest.mock('@/platform/alert', () => ({ alert: jest.fn(), toast: jest.fn() }));
const mockRemoveSession = jest.fn(async () => {});
jest.mock('@/shell/session/sign-out', () => ({ removeSession: () => mockRemoveSession() }));

const me = makeUser('me');

beforeAll(() => GlobalEventHandler.start());
beforeEach(() => {
  StoreHolder.store = legacy_createStore(
    createReducer(serviceReducers, appReducers),
    completeState({ entities: { users: { currentUserId: 'me', profiles: { me } } } }),
    applyMiddleware(thunk),
  );
  jest.clearAllMocks();
});

test.each([
  ['3.10.1.3.10.1.abc', 'asks for a newer server'],
  ['5.31.0.5.31.0.abc', 'loads the configuration'],
  ['unknown', 'does nothing'],
])('version %s %s', async (version, outcome) => {
  const load = jest.spyOn(Client4, 'getClientConfigOld').mockResolvedValue({ SiteName: 'Harbour' });
  EventEmitter.emit('server_version_changed', version);
  await new Promise((resolve) => setTimeout(resolve));
  const { config, serverVersion } = StoreHolder.store?.getState().entities.general ?? {};
  expect(alert).toHaveBeenCalledTimes(outcome === 'asks for a newer server' ? 1 : 0);
  expect([load.mock.calls.length, config, serverVersion]).toEqual(
    outcome === 'loads the configuration' ? [1, { SiteName: 'Harbour' }, version] : [0, {}, ''],
  );
});

test('that the server is too old is told once, and again to who signs in', () => {
  for (const [token, alerts] of [
    ['', 1],
    ['', 1],
    ['token', 2],
  ] as const) {
    Client4.setToken(token);
    EventEmitter.emit('server_version_changed', '3.9.0');
    expect(alert).toHaveBeenCalledTimes(alerts);
  }
  Client4.setToken('');
});

test('several lost requests end the session once, and the next session can end too', async () => {
  const launchApp = jest.fn(async () => {});
  GlobalEventHandler.launchApp = launchApp;
  for (const session of [1, 2]) {
    for (let i = 0; i < 3; i++) EventEmitter.emit('NAVIGATION_RESET');
    await GlobalEventHandler.signedOut();
    expect([mockRemoveSession.mock.calls.length, launchApp.mock.calls.length]).toEqual([session, session]);
  }
});
