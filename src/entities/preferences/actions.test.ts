import { applyMiddleware, legacy_createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { Client4 } from '@/client/client4';
import type { AppStore } from '@/common/store-holder';
import { savePreferences } from '@/entities/preferences/actions';
import { buildPreference } from '@/entities/preferences/helpers';
import { appReducers, completeState, createReducer, serviceReducers } from '@/store/root-reducer';

test('of two choices for the same thing the later one reaches the server last', async () => {
  const store: AppStore = legacy_createStore(
    createReducer(serviceReducers, appReducers),
    completeState({ entities: { users: { currentUserId: 'me' } } }),
    applyMiddleware(thunk),
  );
  const seen: string[] = [];
  jest.spyOn(Client4, 'savePreferences').mockImplementation(async (_, [preference]) => {
    seen.push(`asked for ${preference?.value}`);
    await new Promise((resolve) => setTimeout(resolve));
    seen.push(`answered ${preference?.value}`);
    return { status: 'OK' };
  });
  const choose = (value: string) =>
    store.dispatch(savePreferences('me', [buildPreference('display_settings', 'me', 'use_military_time', value)]));

  await Promise.all([choose('true'), choose('false')]);
  expect(seen).toEqual(['asked for true', 'answered true', 'asked for false', 'answered false']);
});
