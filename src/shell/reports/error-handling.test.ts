/*
 * Plays two fatal errors in a row against a real store and compares what is left after each
 * relaunch. The store is filled with a sent post, an unsent one with a file, and two drafts. After
 * the first relaunch only what the person wrote may remain; after the second, which follows at
 * once, nothing may. Alert and restart are mocked, so the test presses the buttons itself and
 * waits for the restart call.
 */
import { alert } from '@/platform/alert';
import { restart } from '@/platform/hotUpdate';
import { plainStore } from '@/platform/storage';
import { JavascriptAndNativeErrorHandler } from '@/shell/reports/error-handling';
import { configureStore } from '@/store/configure';
import { waitForHydration } from '@/store/persistence/hydration';
import { dispatchPart } from '@/testing/fixtures';

jest.mock('@/platform/alert', () => ({ alert: jest.fn(), toast: jest.fn() }));
jest.mock('@/platform/hotUpdate', () => ({ restart: jest.fn() }));

test('a relaunch after a fatal error keeps what was written, unless the app fails right after', async () => {
  // The time of the last relaunch is kept in this storage; one left over could make the first
  // failure count as a repeated one.
  await plainStore.clear();
  const setItem = jest.fn<Promise<void>, [string, object]>(async () => {});
  const { store } = configureStore({ getItem: async () => null, setItem, removeItem: async () => {} });
  // The posts and drafts are dispatched only after hydration, so that restoring the state cannot
  // interfere with them.
  await new Promise<void>((done) => waitForHydration(store, done));
  const sent = { id: 'sent', channel_id: 'far' };
  const page = { order: ['sent'], posts: { sent } };
  dispatchPart(store, { type: 'RECEIVED_POSTS', data: page });
  dispatchPart(store, { type: 'RECEIVED_POSTS_IN_CHANNEL', channelId: 'far', data: page, recent: true });
  // A post that never reached the server: its id is still the pending one. It must outlive the
  // first relaunch, unlike the post named sent.
  const post = { id: 'me:1', pending_post_id: 'me:1', channel_id: 'far', root_id: 'root', failed: true };
  store.dispatch({ type: 'POST_DRAFT_CHANGED', channelId: 'chat', draft: 'half a sen' });
  store.dispatch({ type: 'COMMENT_DRAFT_CHANGED', rootId: 'root', draft: 'half an ans' });
  dispatchPart(store, { type: 'RECEIVED_FILES_FOR_POST', postId: 'me:1', data: [{ id: 'photo' }] });
  dispatchPart(store, { type: 'RECEIVED_NEW_POST', data: post });
  const read = () => {
    const { entities, views } = store.getState();
    const { posts, postsInChannel, postsInThread, writtenPostIds } = entities.posts;
    const places = [postsInChannel.far?.[0]?.order, postsInThread.root, writtenPostIds.far];
    const drafts = [views.channel.drafts.chat?.draft, views.thread.drafts.root?.draft];
    return [Object.keys(posts), entities.files.fileIdsByPostId, Object.keys(entities.files.files), places, drafts];
  };

  // An error that is not fatal is reported without disturbing the person.
  JavascriptAndNativeErrorHandler.errorHandler(new Error('A small one'), false, store);
  expect(alert).not.toHaveBeenCalled();

  // Reads the latest alert at each call, since a second alert can replace the first while the test
  // waits.
  const buttons = () => jest.mocked(alert).mock.lastCall?.[2] ?? [];
  const relaunch = async (isSecond = false) => {
    JavascriptAndNativeErrorHandler.errorHandler(new Error('A big one'), true, store);
    expect(jest.mocked(alert).mock.lastCall?.[0]).toBe('Unexpected error occurred');
    // Cleared so that the waiting loop below ends on this round's restart and not on the one
    // before.
    jest.mocked(restart).mockClear();
    buttons()[0]?.onPress?.();
    if (isSecond) {
      // The error alert has one button and the alert about lost words has two, so a count of two
      // tells that the second has opened.
      while (buttons().length < 2) await new Promise((resolve) => setTimeout(resolve));
      expect(jest.mocked(alert).mock.lastCall?.[1]).toContain('half a sen');
      expect(buttons()[0]?.text).toBe('Copy Text');
      // The purge waits for this alert to be answered, so without this press the restart would
      // never come.
      buttons()[1]?.onPress?.();
    }
    // The press returns at once while the relaunch goes on through several awaits; each timeout
    // gives them a turn.
    while (!jest.mocked(restart).mock.calls.length) await new Promise((resolve) => setTimeout(resolve));
    expect(setItem).toHaveBeenCalled();
  };
  // No relaunch time is stored yet, which reads as 0. The difference is then far above 30,000 ms,
  // so this counts as a first failure.
  await relaunch();
  expect(read()).toEqual([
    ['me:1'],
    { 'me:1': ['photo'] },
    ['photo'],
    [['me:1'], ['me:1'], ['me:1']],
    ['half a sen', 'half an ans'],
  ]);
  // The time stored by the first relaunch is at most moments old, well under 30,000 ms, so the
  // drafts and the unsent post go as well.
  await relaunch(true);
  expect(read()).toEqual([[], {}, [], [undefined, undefined, undefined], [undefined, undefined]]);
});
