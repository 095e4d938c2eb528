import { applyMiddleware, legacy_createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { Client4 } from '@/client/client4';
import type { SearchedPosts } from '@/client/records';
import type { AppStore } from '@/common/store-holder';
import { clearSearch, getMorePostsForSearch, getRecentMentions } from '@/entities/search/actions';
import { searchPosts } from '@/entities/search/contract-actions';
import { appReducers, completeState, createReducer, serviceReducers } from '@/store/root-reducer';

type Answer = (order: string[]) => void;

const found = (order: string[]): SearchedPosts => ({
  order,
  posts: {},
  matches: {},
  next_post_id: '',
  prev_post_id: '',
});

/** Every request waits until the test answers it. */
function start(): { store: AppStore; words: Answer[]; mentions: Answer[] } {
  const reducer = createReducer(serviceReducers, appReducers);
  const state = completeState({ entities: { teams: { currentTeamId: 'team' } } });
  const words: Answer[] = [];
  const mentions: Answer[] = [];
  const waitIn = (answers: Answer[]) => () =>
    new Promise<SearchedPosts>((resolve) => answers.push((order) => resolve(found(order))));
  jest.spyOn(Client4, 'searchPostsWithParams').mockImplementation(waitIn(words));
  jest.spyOn(Client4, 'searchPosts').mockImplementation(waitIn(mentions));
  return { store: legacy_createStore(reducer, state, applyMiddleware(thunk)), words, mentions };
}

const results = (store: AppStore) => store.getState().entities.search.results;
const settle = () => new Promise((resolve) => setTimeout(resolve, 0));
const twenty = (word: string) => Array.from({ length: 20 }, (_, index) => `${word}${index}`);

afterEach(() => jest.restoreAllMocks());

test('a further page of the last search does not come in the way of a new one', async () => {
  const { store, words } = start();
  void store.dispatch(searchPosts('team', 'interview', false, false));
  words[0]?.(twenty('interview'));
  await settle();
  void store.dispatch(searchPosts('team', 'pay', false, false));
  await store.dispatch(getMorePostsForSearch());
  expect(words).toHaveLength(2);
  words[1]?.(twenty('pay'));
  await settle();
  expect(results(store)).toEqual(twenty('pay'));
  void store.dispatch(getMorePostsForSearch());
  words[2]?.(['pay20']);
  await settle();
  expect(results(store)).toEqual([...twenty('pay'), 'pay20']);
});

test('late mentions do not replace the results of a search, nor the other way round', async () => {
  const { store, words, mentions } = start();
  void store.dispatch(getRecentMentions());
  void store.dispatch(clearSearch());
  void store.dispatch(searchPosts('team', 'pay', false, false));
  words[0]?.(['pay']);
  await settle();
  mentions[0]?.(['mention']);
  await settle();
  expect(results(store)).toEqual(['pay']);

  void store.dispatch(searchPosts('team', 'rent', false, false));
  void store.dispatch(getRecentMentions());
  mentions[1]?.(['mention']);
  words[1]?.(['rent']);
  await settle();
  expect(results(store)).toEqual(['mention']);
  expect(store.getState().entities.search.isSearchingTerm).toBe(false);
});

test('words whose search has failed are remembered, but bring no further page', async () => {
  const { store, words } = start();
  void store.dispatch(searchPosts('team', 'rent', false, false));
  words[0]?.(twenty('rent'));
  await settle();
  const fail = jest.spyOn(Client4, 'searchPostsWithParams').mockRejectedValue(new Error('No line.'));
  await store.dispatch(searchPosts('team', 'pay', false, false));
  await store.dispatch(getMorePostsForSearch());
  expect(fail.mock.calls.map(([, { terms }]) => terms)).toEqual(['rent', 'pay']);
  expect(store.getState().entities.search.recent.team?.map(({ terms }) => terms)).toEqual(['rent', 'pay']);
});
