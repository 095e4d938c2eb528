/*
 * Sends posts through a real store while `Client4.createPost` is replaced, and checks what the
 * channel shows, what stays pending and what the request carries. `Network` plays a server with
 * unreliable delivery for the long random test; the other tests script single answers. The thunks
 * run on promises, so a test must await the dispatch, call `settle` or move the timers before it
 * looks at the result.
 */
import { applyMiddleware, legacy_createStore } from 'redux';
import { thunk } from 'redux-thunk';
import { Client4 } from '@/client/client4';
import type { FileInfo, OrderedPosts, PostRecord } from '@/client/records';
import { ClientError } from '@/client/rest/client-error';
import { renewSession } from '@/common/per-session';
import type { AppStore } from '@/common/store-holder';
import { createPostImmediately } from '@/entities/posts/contract-actions';
import { EMPTY_POST, receivedNewPost, receivedPosts, receivedPostsInChannel } from '@/entities/posts/received';
import { createPost, type NewPost } from '@/entities/posts/sending';
import { cleanUpState } from '@/store/persistence/clean-up';
import { appReducers, completeState, createReducer, serviceReducers } from '@/store/root-reducer';
import type { PartialState } from '@/store/state';

const openStore = (state: PartialState): AppStore =>
  legacy_createStore(createReducer(serviceReducers, appReducers), completeState(state), applyMiddleware(thunk));

const CHAT = { id: 'chat', type: 'O', name: 'chat', team_id: 'team', total_msg_count: 5 };
/**
 * `JSON.parse` returns any, which lets these incomplete records pass as state. The channel begins
 * with 5 messages of which 3 are read, and both lists have an empty recent block for new posts to
 * go into.
 */
const start = (channel = {}): PartialState =>
  JSON.parse(
    JSON.stringify({
      entities: {
        users: { currentUserId: 'me' },
        channels: {
          channels: { chat: { ...CHAT, ...channel } },
          myMembers: { chat: { channel_id: 'chat', user_id: 'me', msg_count: 3, mention_count: 0 } },
        },
        posts: {
          postsInChannel: {
            chat: [{ order: [], recent: true }],
            thisisazarndefaultbulletin: [{ order: [], recent: true }],
          },
        },
      },
      views: { team: { lastChannelForTeam: { team: ['chat'] } } },
    }),
  );

/**
 * Without arguments this is a request that got no answer from the server; with an id and a status
 * it is the server's own no.
 */
const refusal = (server_error_id?: string, status_code?: number) =>
  new ClientError('http://s', { message: 'No.', server_error_id, status_code, url: 'http://s/api/v4/posts' });
/**
 * Runs promise callbacks only. Whatever waits for a timer is still waiting afterwards, and a chain
 * longer than twelve turns would not be finished.
 */
const settle = async () => {
  for (let turn = 0; turn < 12; turn++) await Promise.resolve();
};
/**
 * Reads through all blocks and keeps repeats, so a message listed under two ids shows up twice.
 */
const shown = (store: AppStore) => {
  const { posts, postsInChannel } = store.getState().entities.posts;
  return (postsInChannel.chat ?? []).flatMap(({ order }) => order.map((id) => posts[id]?.message));
};

afterEach(() => jest.restoreAllMocks());

/** A server that knows a post by its pending id, and a network that delivers when it is told to. */
class Network {
  readonly posts: PostRecord[] = [];
  /**
   * Deliveries are taken out in random order, so an event can overtake the answer to the same
   * request, or a page can arrive late.
   */
  readonly waiting: (() => void)[] = [];
  store = openStore(start());

  constructor(readonly random: (below: number) => number) {
    // Spying again on a spied method keeps the spy and replaces its implementation, so requests go
    // to the network built last.
    jest.spyOn(Client4, 'createPost').mockImplementation((post) => this.take(post));
  }

  private take(sent: Partial<PostRecord>): Promise<PostRecord> {
    return new Promise((resolve, reject) => {
      const lose = () => reject(refusal());
      this.waiting.push(() => {
        // The request is lost, or only its answer, or neither.
        const fate = this.random(4);
        // Of the fates 0 to 3, 0 loses the request before the server sees it. With 1 the server
        // has the post although the sender is told of a failure, and 2 and 3 answer properly.
        if (fate === 0) return lose();
        const post = this.accept(sent);
        this.waiting.push(fate === 1 ? lose : () => resolve(post));
      });
    });
  }

  accept(sent: Partial<PostRecord>): PostRecord {
    // Sending again yields the post already accepted, without a second event. The check for an id
    // comes first so that posts without one are not taken for each other.
    const known = this.posts.find((post) => sent.pending_post_id && post.pending_post_id === sent.pending_post_id);
    if (known) return known;
    // The server's clock is far behind this device's.
    const create_at = 1000 + this.posts.length;
    const post = { ...EMPTY_POST, channel_id: 'chat', ...sent, id: `s${create_at}`, create_at, update_at: create_at };
    this.posts.push(post);
    // The store is looked up on delivery, so an event that was under way during a restart reaches
    // the new store. The copy keeps the server's record apart from the stored one.
    this.waiting.push(() => this.store.dispatch(receivedNewPost({ ...post })));
    return post;
  }

  page(): OrderedPosts {
    const order = this.posts.map(({ id }) => id).reverse();
    const posts = Object.fromEntries(this.posts.map((post) => [post.id, { ...post }]));
    return { order, posts, next_post_id: '', prev_post_id: '' };
  }

  reload(): void {
    // The page is made when it is asked for, not when it arrives. By then it may lack posts that
    // the server has accepted since.
    const page = this.page();
    this.waiting.push(() => {
      this.store.dispatch(receivedPosts(page));
      this.store.dispatch(receivedPostsInChannel(page, 'chat', true, true));
    });
  }

  /** Answers to the requests of the earlier run go nowhere. */
  restart(): void {
    // A thunk of the earlier run still dispatches to the store it was started from, which nobody
    // reads any more.
    this.store = openStore(cleanUpState(this.store.getState()));
  }

  resend(): void {
    for (const post of Object.values(this.store.getState().entities.posts.posts)) {
      // The pending id stays in the post, as it is how the server recognises a message it already
      // has.
      const { id: _id, failed, ...again } = post;
      if (failed) void this.store.dispatch(createPost(again));
    }
  }
}

test('whatever order answers, events, reloads and restarts come in, every message shows exactly once', async () => {
  // The fixed seed makes every run take the same path. The products stay below 2^53, so they are
  // exact. The first draw is 7 * 48271 = 337897, whose remainder by 3 is 1, so the first step
  // tries a delivery and finds none waiting.
  let seed = 7;
  const random = (below: number) => {
    seed = (seed * 48271) % 2147483647;
    return seed % below;
  };
  for (let round = 0; round < 100; round++) {
    const network = new Network(random);
    const written: string[] = [];
    const steps = [
      () => {
        written.push(`mine ${written.length}`);
        void network.store.dispatch(createPost({ channel_id: 'chat', message: written.at(-1) }));
      },
      () => network.accept({ user_id: 'ben', message: 'from ben' }),
      () => network.reload(),
      () => network.resend(),
      () => network.restart(),
    ];
    for (let step = 0; step < 25; step++) {
      // Two steps in three deliver something and the third does something new. The `|| 1` avoids a
      // remainder by zero when nothing is waiting.
      const next = random(3) ? network.waiting.splice(random(network.waiting.length || 1), 1)[0] : steps[random(5)];
      next?.();
      await settle();
      // Posts from ben are left out, since they may rightly be missing until their event arrives.
      // The user's own must be there after every single step.
      const mine = shown(network.store).filter((message) => message?.startsWith('mine'));
      expect(mine.sort()).toEqual([...written].sort());
    }

    // In the end all is delivered and sent again until the server has it.
    const isUnsent = () => Object.values(network.store.getState().entities.posts.posts).some(({ failed }) => failed);
    // Resending can itself fail, so both conditions are checked each turn. With nothing waiting
    // the index is NaN, which `splice` takes as 0, and the turn merely lets the resent posts go
    // out.
    while (network.waiting.length || isUnsent()) {
      network.resend();
      network.waiting.splice(random(network.waiting.length), 1)[0]?.();
      await settle();
    }
    network.reload();
    // The loop has emptied `waiting`, so the last entry is the page just asked for.
    network.waiting.pop()?.();
    const { posts, pendingPostIds, postsInChannel } = network.store.getState().entities.posts;
    const { order } = network.page();
    expect([postsInChannel.chat?.map((block) => block.order), pendingPostIds]).toEqual([[order], []]);
    // No copy under a temporary id may be left beside the server's post.
    expect(Object.keys(posts).sort()).toEqual([...order].sort());
    expect(network.posts.filter(({ message }) => message.startsWith('mine'))).toHaveLength(written.length);
  }
});

test('a second tap while a post is being sent sends nothing', async () => {
  const request = jest.spyOn(Client4, 'createPost').mockImplementation(async () => {
    await new Promise((resolve) => setTimeout(resolve));
    throw refusal();
  });
  const store = openStore(start());
  const post: NewPost = { channel_id: 'chat', message: 'Hi', pending_post_id: 'me:1' };
  void store.dispatch(createPost(post));
  // Taken after the first dispatch has made its changes, so `toBe` below proves that the second
  // one changes nothing at all.
  const state = store.getState();
  expect(await store.dispatch(createPost(post))).toEqual({ data: true });
  expect(store.getState()).toBe(state);
  await settle();
  expect(request).toHaveBeenCalledTimes(1);
  expect(request.mock.calls[0]?.[0]).toMatchObject({ create_at: 0, pending_post_id: 'me:1', message: 'Hi' });
  expect(request.mock.calls[0]?.[0]).not.toHaveProperty('id');
});

test('messages arrive in the order in which they were written, however slow the first one is', async () => {
  const arrived: (string | undefined)[] = [];
  let pause = 20;
  jest.spyOn(Client4, 'createPost').mockImplementation(async ({ message }) => {
    // The pauses are 10, 5 and 2.5 ms, so requests sent side by side would arrive in reverse. Each
    // one also fails, which must not stop those behind it.
    pause /= 2;
    await new Promise((resolve) => setTimeout(resolve, pause));
    arrived.push(message);
    throw refusal();
  });
  const store = openStore(start());
  await Promise.all(
    ['one', 'two', 'three'].map((message) => store.dispatch(createPost({ channel_id: 'chat', message }))),
  );
  expect(arrived).toEqual(['one', 'two', 'three']);
});

test('what waits behind an unanswered message is not sent by the next person, whose own does not wait', async () => {
  jest.useFakeTimers();
  const request = jest.spyOn(Client4, 'createPost').mockReturnValue(new Promise(() => {}));
  const write = (store: AppStore, message: string) => void store.dispatch(createPost({ channel_id: 'chat', message }));
  const store = openStore(start());
  write(store, 'one');
  await jest.advanceTimersByTimeAsync(2000);
  write(store, 'two');
  write(store, 'three');
  renewSession();
  write(store, 'from the next person');
  await jest.advanceTimersByTimeAsync(1000);
  // Recorded 3000 ms after 'one' was sent and 1000 ms after the session changed. The time that
  // follows only lets remaining timers run out before the real clock returns.
  const sent = request.mock.calls.map(([post]) => post.message);
  await jest.advanceTimersByTimeAsync(3000);
  jest.useRealTimers();
  expect(sent).toEqual(['one', 'from the next person']);
});

// The first two refusals take the post away, while any other id here leaves it in the channel. The
// caller gets `data: true` either way, so the failure is visible only in the store.
test.each([
  ['api.post.create_post.root_id.app_error', []],
  ['plugin.message_will_be_posted.dismiss_post', []],
  ['api.post.other', ['Hi']],
])('after the refusal %s the channel shows %j', async (id, expected) => {
  jest.spyOn(Client4, 'createPost').mockRejectedValue(refusal(id, 400));
  const store = openStore(start());
  expect(await store.dispatch(createPost({ channel_id: 'chat', message: 'Hi' }))).toEqual({ data: true });
  expect(shown(store)).toEqual(expected);
  expect(store.getState().entities.posts.pendingPostIds).toEqual([]);
  expect(store.getState().requests.posts.createPost.status).toBe('failure');
});

test('files stay with a post that is sent again, also those that the store has lost', async () => {
  const request = jest.spyOn(Client4, 'createPost').mockRejectedValueOnce(refusal());
  const file: FileInfo = JSON.parse('{"id":"f1","name":"a.png"}');
  const store = openStore(start());
  await store.dispatch(createPost({ channel_id: 'chat', message: 'Hi' }, [file]));
  const [failed] = Object.values(store.getState().entities.posts.posts);
  if (!failed) throw new Error('The failed post is gone');
  expect([failed.failed, failed.file_ids]).toEqual([true, ['f1']]);

  request.mockImplementationOnce(async (post) => ({ ...failed, ...post, id: 's1', failed: undefined }));
  // The store knows no file 'lost', yet the request must still name it. Only 'f1' is then recorded
  // for the new post, and 's1' replaces the failed copy.
  await store.dispatch(createPost({ ...failed, file_ids: ['f1', 'lost'] }));
  expect(request.mock.calls[1]?.[0].file_ids).toEqual(['f1', 'lost']);
  const { posts, files } = store.getState().entities;
  expect(Object.keys(posts.posts)).toEqual(['s1']);
  expect(files.fileIdsByPostId.s1).toEqual(['f1']);
});

// Only a root post on a board reaches the home feed. Total and read count both grow by one, from 5
// and 3 to 6 and 4, so two messages stay unread.
test.each([
  ['a post on a board', ['s1'], { type: 'B' }, ''],
  ['a reply on a board', [], { type: 'B' }, 'root'],
  ['a private message', [], { type: 'D' }, ''],
])('of %s the home feed gets %j', async (_name, expected, channel, root_id) => {
  const answer = async (post: Partial<PostRecord>) => ({ ...EMPTY_POST, channel_id: 'chat', ...post, id: 's1' });
  jest.spyOn(Client4, 'createPost').mockImplementation(answer);
  const store = openStore(start(channel));
  await store.dispatch(createPost({ channel_id: 'chat', message: 'Hi', root_id }));
  const { channels, posts } = store.getState().entities;
  expect(posts.postsInChannel.thisisazarndefaultbulletin?.[0]?.order).toEqual(expected);
  // The channel has as many unread messages as before.
  expect([channels.channels.chat?.total_msg_count, channels.myMembers.chat?.msg_count]).toEqual([6, 4]);
});

// Unlike `createPost`, a refusal comes back as an error and leaves no failed post behind. The
// pending id 'old' is replaced by a fresh one for the user.
test('a post that must be sent at once is answered, or gone', async () => {
  const store = openStore(start());
  const request = jest.spyOn(Client4, 'createPost').mockRejectedValueOnce(refusal('api.no', 403));
  const post = { channel_id: 'chat', message: 'Hi', pending_post_id: 'old' };
  expect((await store.dispatch(createPostImmediately(post))).error?.message).toBe('No.');
  expect(shown(store)).toEqual([]);
  request.mockImplementationOnce(async (sent) => ({ ...EMPTY_POST, channel_id: 'chat', ...sent, id: 's1' }));
  const { data } = await store.dispatch(createPostImmediately(post));
  expect(data).toMatchObject({ id: 's1', message: 'Hi', pending_post_id: expect.stringMatching(/^me:\d+$/) });
  expect(shown(store)).toEqual(['Hi']);
});
