import { applyMiddleware, legacy_createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { Client4 } from '@/client/client4';
import { EventEmitter } from '@/common/events';
import { renewSession } from '@/common/per-session';
import type { AppStore } from '@/common/store-holder';
import { AppConfig } from '@/config';
import { getCurrentUser } from '@/entities/base';
import { deletePreferences, savePreferences } from '@/entities/preferences/actions';
import { buildPreference } from '@/entities/preferences/helpers';
import { getMyPreferences } from '@/entities/preferences/selectors';
import { receivedMe } from '@/entities/users/received';
import { getCurrentLocale } from '@/shell/device/locale';
import { autoUpdateTimezone } from '@/shell/device/time-zone';
import { handleEvent } from '@/shell/live/events';
import { toServerEvent } from '@/shell/live/frame';
import { forceLogoutIfNecessary, loadMe } from '@/shell/session/session';
import { appReducers, completeState, createReducer, serviceReducers } from '@/store/root-reducer';
import { makeUser } from '@/testing/fixtures';

jest.mock('@/config', () => ({
  AppConfig: { ...jest.requireActual('@/config').AppConfig, JapanServerUrl: 'https://jp.example' },
}));

const SERVER = 'https://chat.example';

function storeOf(user: ReturnType<typeof makeUser>, language = ''): AppStore {
  const preference = { category: 'language_settings', name: user.id, user_id: user.id, value: language };
  const myPreferences = language ? { [`language_settings--${user.id}`]: preference } : {};
  return legacy_createStore(
    createReducer(serviceReducers, appReducers),
    completeState({
      entities: { users: { currentUserId: user.id, profiles: { [user.id]: user } }, preferences: { myPreferences } },
    }),
    applyMiddleware(thunk),
  );
}

beforeEach(() => {
  Client4.setUrl(SERVER);
  Client4.setToken('token');
});
afterEach(() => jest.restoreAllMocks());

test.each([
  ['a lost session', { status_code: 401, url: `${SERVER}/api/v4/users/me` }, 'token', true],
  ['a refused sign-in', { status_code: 401, url: `${SERVER}/api/v4/users/login` }, 'token', false],
  ['a missing right', { status_code: 403, url: `${SERVER}/api/v4/users/me` }, 'token', false],
  ['an error of the app', { status_code: 401 }, 'token', false],
  ['a request after the sign-out', { status_code: 401, url: `${SERVER}/api/v4/users/me` }, '', false],
])('%s', async (_name, members, token, ends) => {
  Client4.setToken(token);
  const emit = jest.spyOn(EventEmitter, 'emit').mockImplementation();
  const error = Object.assign(new Error('No.'), members);
  expect(await storeOf(makeUser('me')).dispatch(forceLogoutIfNecessary(error))).toBe(ends);
  expect(emit).toHaveBeenCalledTimes(ends ? 1 : 0);
});

test.each([
  ['nobody', makeUser(''), '', SERVER, 'mn'],
  ['somebody who never chose', makeUser('me', { locale: 'fr' }), '', SERVER, 'mn'],
  ['somebody who chose German', makeUser('me'), 'de', SERVER, 'de'],
  ['the same person in Japan', makeUser('me'), 'de', AppConfig.JapanServerUrl, 'ja'],
])('the language of %s', (_name, user, language, url, expected) => {
  Client4.setUrl(url);
  expect(getCurrentLocale(storeOf(user, language).getState())).toBe(expected);
});

test.each([
  ['true', 'Asia/Tokyo', 1],
  ['true', 'Europe/Berlin', 0],
  ['false', 'Asia/Tokyo', 0],
])('the time zone, followed: %s, in %s', async (useAutomaticTimezone, zone, times) => {
  const timezone = { useAutomaticTimezone, automaticTimezone: 'Europe/Berlin', manualTimezone: 'Asia/Hovd' };
  const user = makeUser('me', { nickname: 'Anna', timezone });
  const patch = jest.spyOn(Client4, 'patchMe').mockResolvedValue(user);
  await storeOf(user).dispatch(autoUpdateTimezone(zone));
  expect(patch.mock.calls).toEqual(times ? [[{ timezone: { ...timezone, automaticTimezone: zone } }]] : []);
});

test('a refused choice brings back what this session had, not what the last one was still saving', async () => {
  const save = jest.spyOn(Client4, 'savePreferences').mockReturnValue(new Promise(() => {}));
  const choose = (store: AppStore, value: string) =>
    store.dispatch(savePreferences('me', [buildPreference('language_settings', 'me', 'me', value)]));
  void choose(storeOf(makeUser('me'), 'de'), 'fr');
  renewSession();

  save.mockRejectedValue(new Error('No.'));
  const store = storeOf(makeUser('me'), 'ja');
  await choose(store, 'ko');
  expect(getCurrentLocale(store.getState())).toBe('ja');
});

test('what is saved while the session is loaded anew stays', async () => {
  for (const load of [
    'getMyTeams',
    'getMyTeamMembers',
    'getMyTeamUnreads',
    'getSubscribedChannels',
    'getIndustries',
    'getOccupations',
    'getRolesByNames',
  ] as const) {
    jest.spyOn(Client4, load).mockResolvedValue([]);
  }
  jest.spyOn(Client4, 'getClientConfigOld').mockResolvedValue({});
  jest.spyOn(Client4, 'getMe').mockResolvedValue(makeUser('me', { nickname: 'Anna', update_at: 1 }));
  jest.spyOn(Client4, 'savePreferences').mockResolvedValue({ status: 'OK' });
  jest.spyOn(Client4, 'deletePreferences').mockResolvedValue({ status: 'OK' });
  const store = storeOf(makeUser('me', { update_at: 1 }), 'de');
  const star = buildPreference('favorite_channel', 'me', 'chat', 'true');
  await store.dispatch(savePreferences('me', [star]));
  jest.spyOn(Client4, 'getMyPreferences').mockImplementation(async () => {
    store.dispatch(receivedMe(makeUser('me', { nickname: 'Annie', update_at: 2 })));
    await store.dispatch(savePreferences('me', [buildPreference('language_settings', 'me', 'me', 'fr')]));
    await store.dispatch(deletePreferences('me', [star]));
    return [buildPreference('language_settings', 'me', 'me', 'de'), star];
  });
  expect((await store.dispatch(loadMe())).error).toBeUndefined();
  expect(getCurrentUser(store.getState())?.nickname).toBe('Annie');
  expect(getCurrentLocale(store.getState())).toBe('fr');
  expect(getMyPreferences(store.getState())).not.toHaveProperty('favorite_channel--chat');
});

test('somebody who is blocked again at once stays blocked when the events of both choices come late', async () => {
  let answer = () => {};
  const answered = new Promise<void>((resolve) => {
    answer = resolve;
  });
  jest.spyOn(Client4, 'savePreferences').mockReturnValue(answered.then(() => ({ status: 'OK' })));
  const store = storeOf(makeUser('me'));
  const preferences = [buildPreference('block_user', 'me', 'ben', 'true')];
  const blocked = store.dispatch(savePreferences('me', preferences));
  for (const event of ['preferences_deleted', 'preferences_changed']) {
    const data = { preferences: JSON.stringify(preferences) };
    await store.dispatch(handleEvent(toServerEvent({ event, data })));
  }
  answer();
  await blocked;
  expect(getMyPreferences(store.getState())).toHaveProperty('block_user--ben');
});
