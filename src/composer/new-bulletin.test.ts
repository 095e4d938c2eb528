import { applyMiddleware, legacy_createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { getRefusedBulletin, takeBackBulletin } from '@/composer/new-bulletin';
import { appReducers, completeState, createReducer, serviceReducers } from '@/store/root-reducer';

test('a second refused bulletin does not take the words and files of the first', () => {
  const reducer = createReducer(serviceReducers, appReducers);
  const store = legacy_createStore(reducer, completeState({}), applyMiddleware(thunk));
  const makeFile = (clientId: string) => ({ clientId, localPath: '', name: clientId });
  store.dispatch(takeBackBulletin('Picnic', 'On Sunday', 'events', [makeFile('map')]));
  store.dispatch(takeBackBulletin('Lost keys', 'Near the gate', 'notices', [makeFile('keys')]));
  expect(getRefusedBulletin(store.getState())).toMatchObject({
    title: 'Lost keys',
    message: 'Near the gate\nPicnic\nOn Sunday',
    files: [{ clientId: 'keys' }, { clientId: 'map' }],
  });
});
