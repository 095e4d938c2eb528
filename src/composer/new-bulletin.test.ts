import { applyMiddleware, legacy_createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { changeBulletinTitle, getNewBulletinTitle, openBulletin, takeBackBulletin } from '@/composer/new-bulletin';
import { NEW_BULLETIN } from '@/shell/chat/drafts';
import { appReducers, completeState, createReducer, serviceReducers } from '@/store/root-reducer';

test('refused bulletins leave alone what is being written, and none takes the place of another', () => {
  const reducer = createReducer(serviceReducers, appReducers);
  const store = legacy_createStore(reducer, completeState({}), applyMiddleware(thunk));
  const makeFile = (clientId: string) => ({ clientId, localPath: '', name: clientId });
  store.dispatch(changeBulletinTitle('Choir'));
  store.dispatch(takeBackBulletin('Picnic', 'On Sunday', [makeFile('map')]));
  store.dispatch(takeBackBulletin('Lost keys', 'Near the gate', [makeFile('keys')]));
  expect(getNewBulletinTitle(store.getState())).toBe('Choir');

  store.dispatch(openBulletin());
  expect(store.getState().views.thread.drafts[NEW_BULLETIN]).toMatchObject({
    draft: 'Near the gate\nPicnic\nOn Sunday\nChoir',
    files: [{ clientId: 'keys' }, { clientId: 'map' }],
    bulletin: { title: 'Lost keys' },
  });
});
