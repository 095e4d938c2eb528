/** @jest-environment ./server/app-environment.js */

import { Client4 } from '@/client/client4';
import type { PostRecord } from '@/client/records';
import type { AppStore } from '@/common/store-holder';
import * as postActions from '@/entities/posts/actions';
import * as contract from '@/entities/posts/contract-actions';
import { isPostFlagged } from '@/entities/posts/helpers';
import { getPost, getPosts, getPostsAround } from '@/entities/posts/loading';
import { dispatchPart } from '@/testing/fixtures';
import { signedInStore } from '../../../server/app-store';
import { sid } from '../../../server/ids';
import { type StartedServer, startServer } from '../../../server/test-client';

// Raises Jest's limit of five seconds to thirty, for hooks as well as tests, since they wait for a
// running server.
jest.setTimeout(30_000);

const general = sid('chan', 'commons general');
/**
 * The number is padded to three digits, so 70 asks for the id of "general070".
 */
const generalPost = (number: number) => sid('post', `general${String(number).padStart(3, '0')}`);

let server: StartedServer;
let store: AppStore;

// One server serves the whole run; what keeps the tests apart is the reset and the new store
// before each of them.
beforeAll(async () => {
  server = await startServer();
});
afterAll(() => server.stop());
beforeEach(async () => {
  await server.reset();
  store = await signedInStore(server.url);
});

const entities = () => store.getState().entities;
/**
 * Puts the channel and the user's membership in the store before the posts. The membership matters
 * to the unread test, because getUnreadPostData subtracts from its counts.
 */
const loadChannel = async (id: string) => {
  const [channel, member] = await Promise.all([Client4.getChannel(id), Client4.getMyChannelMember(id)]);
  store.dispatch({ type: 'RECEIVED_CHANNEL', data: channel });
  store.dispatch({ type: 'RECEIVED_MY_CHANNEL_MEMBER', data: member });
  await store.dispatch(getPosts(id));
};

// The server edits the post while the stored copy has a local pin, and getPost must bring that
// edit in even though the local clock is ahead.
test('a pin shows, and whatever this clock says, the server’s next copy takes its place', async () => {
  await loadChannel(general);
  const id = generalPost(130);
  // The call is answered here and never reaches the server, whose own copy therefore stays
  // unpinned.
  const pin = jest.spyOn(Client4, 'pinPost').mockResolvedValueOnce({ status: 'OK' });
  // The argument still gets the real time, because the spy passes calls through until it has a
  // value. From then on time stands still one hour ahead, so a local stamp would look newer than
  // the server's edit.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 3_600_000);
  await store.dispatch(contract.pinPost(id));
  expect(entities().posts.posts[id]?.is_pinned).toBe(true);
  await server.as('hugo', 'PUT', `/posts/${id}/patch`, { id, message: 'Changed' });
  await store.dispatch(getPost(id));
  clock.mockRestore();
  expect(entities().posts.posts[id]?.message).toBe('Changed');

  // getPost has replaced the pinned copy with the server's unpinned one, so false below shows that
  // a refused pin changes nothing in the store.
  pin.mockRejectedValueOnce(new Error('No.'));
  expect((await store.dispatch(contract.pinPost(id))).error?.message).toBe('No.');
  expect([entities().posts.posts[id]?.is_pinned, store.getState().requests.posts.editPost.status]).toEqual([
    false,
    'failure',
  ]);
  pin.mockRestore();
});

// Loading a page has to leave out a post that the store still holds but the server has deleted,
// and to keep one that the server has never seen.
test('what was deleted while the app was closed is not listed again, and what could not be sent is', async () => {
  const { id } = await server.as<PostRecord>('ben', 'POST', '/posts', { channel_id: general, message: 'Gone soon' });
  await store.dispatch(getPost(id));
  await server.as('ben', 'DELETE', `/posts/${id}`);
  await loadChannel(general);
  expect(entities().posts.postsInChannel[general]?.[0]?.order[0]).toBe(generalPost(140));

  // The second load shows that the unsent post is neither dropped nor listed twice when a page
  // meets a block that already holds it.
  const random = sid('chan', 'commons random');
  const unsent = { id: 'me:1', pending_post_id: 'me:1', channel_id: random, create_at: 1 };
  dispatchPart(store, { type: 'RECEIVED_NEW_POST', data: unsent });
  await loadChannel(random);
  await loadChannel(random);
  expect(entities().posts.postsInChannel[random]).toEqual([{ order: ['me:1'], recent: true, oldest: true }]);
});

// The promise is held back on purpose: the flag must be visible before the server answers, and
// gone once the 500 has arrived.
test('a flag that the server refuses is taken back', async () => {
  const id = generalPost(130);
  const isFlagged = () => isPostFlagged(id, entities().preferences.myPreferences);
  await server.fail({ method: 'PUT', path: '/users/*/preferences', status: 500 });
  const flagging = store.dispatch(contract.flagPost(id));
  expect(isFlagged()).toBe(true);
  expect([(await flagging).error?.status_code, isFlagged()]).toEqual([500, false]);
});

// The stored membership starts at 135 messages and 1 mention. The server answers 130 and 1, so the
// differences are 135 - 130 = 5 and 1 - 1 = 0.
test('marking as unread tells how many messages and mentions more there are', async () => {
  // Without a stored membership, deltaMsgs would fall back to the full count of 130.
  await loadChannel(general);
  const me = entities().users.currentUserId;
  // Five are unread, one of them names anna.
  expect((await store.dispatch(postActions.setUnreadPost(me, generalPost(131)))).data).toMatchObject({
    channelId: general,
    msgCount: 130,
    mentionCount: 1,
    deltaMsgs: 5,
    deltaMentions: 0,
  });
  // Viewing the channel makes all 140 messages read and clears the mention. Marking from post 131
  // again then gives 140 - 130 = 10 and 1 - 0 = 1.
  await server.as('anna', 'POST', '/channels/members/me/view', { channel_id: general });
  // Brings the new counts into the store, since the differences are taken from the stored
  // membership and not from the server's.
  await loadChannel(general);
  const { data } = await store.dispatch(postActions.setUnreadPost(me, generalPost(131)));
  expect(data).toMatchObject({ deltaMsgs: 10, deltaMentions: 1 });
});

test('reactions come and go with the server’s word, and unknown emoji are looked up', async () => {
  const id = generalPost(130);
  // Cuts each key after its first hyphen, which leaves the emoji name, even one that has hyphens
  // itself.
  const names = () => Object.keys(entities().posts.reactions[id] ?? {}).map((key) => key.replace(/^.*?-/, ''));
  await store.dispatch(postActions.addReaction(id, 'ship_it'));
  await store.dispatch(postActions.addReaction(id, '+1'));
  // The failure strikes one request: the first removal leaves "+1" in place, and the same call
  // afterwards takes it away.
  await server.fail({ method: 'DELETE', path: '/users/*/posts/*/reactions/*', status: 500 });
  await store.dispatch(postActions.removeReaction(id, '+1'));
  expect(names()).toEqual(['ship_it', '+1']);
  await store.dispatch(postActions.removeReaction(id, '+1'));
  expect(names()).toEqual(['ship_it']);

  // getReactionsForPost starts the lookup without waiting for it, so the spy checks that the
  // request went out, not what came back.
  const asked = jest.spyOn(Client4, 'getCustomEmojiByName');
  expect(await store.dispatch(postActions.getReactionsForPost(id))).toMatchObject([{ emoji_name: 'ship_it' }]);
  expect(asked.mock.calls).toEqual([['ship_it']]);
  asked.mockRestore();
});

// Both pages are asked for at once and both calls succeed, but an answer without url, type, title
// or description is not stored.
test('buttons open dialogs, and only a page with a preview is kept', async () => {
  await store.dispatch(postActions.doPostAction(sid('post', 'attachment'), 'form'));
  expect(entities().integrations.dialogTriggerId).toBeTruthy();
  const known = `${server.url}/pages/articles/mentors.html`;
  const results = [known, 'https://nowhere.example/'].map((url) =>
    store.dispatch(postActions.getOpenGraphMetadata(url)),
  );
  expect(await Promise.all(results)).toEqual([
    { data: expect.objectContaining({ title: expect.any(String) }) },
    { data: {} },
  ]);
  expect(Object.keys(entities().posts.openGraph)).toEqual([known]);
});

// A failure in the thread request alone must fail the whole load and leave no partial block
// behind.
test('a permalink loads the posts around it, or nothing', async () => {
  await server.fail({ method: 'GET', path: '/posts/*/thread', status: 500 });
  expect((await store.dispatch(getPostsAround(general, generalPost(70), 10))).error?.status_code).toBe(500);
  expect(entities().posts.postsInChannel).toEqual({});

  // Post 140 is the newest, so its block is itself and 10 older ones, 130 to 140. Around 70 come
  // 10 on each side, 60 to 80, which makes 21. Posts 81 to 129 are not loaded, so the two blocks
  // must stay apart.
  await store.dispatch(getPostsAround(general, generalPost(140), 10));
  await store.dispatch(getPostsAround(general, generalPost(70), 10));
  const blocks = entities().posts.postsInChannel[general]?.map(({ order, recent, oldest }) => [
    order[0],
    order.length,
    recent,
    oldest,
  ]);
  expect(blocks).toEqual([
    [generalPost(140), 11, true, false],
    [generalPost(80), 21, false, false],
  ]);
});
