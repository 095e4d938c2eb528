import type { JSHandle, Page } from '@playwright/test';
import { sid } from '../server/ids';
import type { Client4 } from '../src/client/client4';
import type { AppStore } from '../src/common/store-holder';
import texts from '../src/i18n/catalogues/en.json';
import type { PartialState } from '../src/store/state';
import { expect, test } from './fixtures';
import { appTesting, expectStored, readDisk, signIn } from './helpers';

type Testing = { store: AppStore; Client4: typeof Client4 };

const openTesting = async (page: Page): Promise<JSHandle<Testing>> => {
  await page.waitForFunction('globalThis.appTesting?.store.getState().views.root.hydrationComplete');
  return page.evaluateHandle('appTesting');
};

/** What the store holds, in a form that a test can compare. */
function readEntities({ store }: Testing) {
  const { channels, posts, users } = store.getState().entities;
  const order = Object.values(posts.postsInChannel).flatMap((blocks) => blocks.flatMap((block) => block.order));
  return {
    users: Object.keys(users.profiles).sort(),
    inTeam: Object.values(users.profilesInTeam).flatMap((ids) => [...ids].sort()),
    channels: Object.keys(channels.channels).sort(),
    blocks: Object.keys(posts.postsInChannel),
    posts: order.length,
    missing: order.filter((id) => !posts.posts[id]),
  };
}

const storedText = async (page: Page) => (await readDisk(page)).views?.search;
const storedDrafts = async (page: Page) => draftsIn(await readDisk(page));

const draftsIn = ({ views }: PartialState) =>
  Object.values(views?.channel?.drafts ?? {})
    .flatMap(({ draft }) => draft || [])
    .sort();
const unsentIn = ({ entities }: PartialState) =>
  Object.values(entities?.posts?.posts ?? {}).flatMap((post) => (post.failed ? post.message : []));

test('what was loaded is there again after a reload, as far as a start keeps it', async ({ app }) => {
  const testing = await signIn(app);
  await testing.evaluate(async ({ store, Client4: rest }) => {
    const [team] = await rest.getMyTeams();
    if (!team) throw new Error('anna has no team');
    const [channels, members] = await Promise.all([rest.getMyChannels(team.id), rest.getMyChannelMembers(team.id)]);
    const users = await rest.getProfilesInTeam(team.id, 0, 60);
    store.dispatch({ type: 'RECEIVED_PROFILES_LIST_IN_TEAM', id: team.id, data: users });
    store.dispatch({ type: 'RECEIVED_PROFILES_LIST', data: users });
    for (const channel of channels.slice(0, 6)) {
      const member = members.find((one) => one.channel_id === channel.id);
      const posts = await rest.getPosts(channel.id, 0, 60);
      store.dispatch({
        type: 'LOADED',
        meta: { batch: true },
        payload: [
          { type: 'SELECT_CHANNEL', data: channel.id, extra: { channel, member, teamId: team.id } },
          { type: 'RECEIVED_POSTS', data: posts },
          { type: 'RECEIVED_POSTS_IN_CHANNEL', channelId: channel.id, data: posts, recent: true, oldest: false },
        ],
      });
    }
  });
  // From here on the app has only what it stored itself.
  await app.route('**/api/v4/**', (route) => route.abort());
  await testing.evaluate(({ store }) => store.dispatch({ type: 'SEARCH_DRAFT_CHANGED', text: 'all loaded' }));
  await expect.poll(() => storedText(app)).toBe('all loaded');
  const before = await testing.evaluate(readEntities);

  await app.reload();
  const after = await (await openTesting(app)).evaluate(readEntities);
  expect(after.users).toEqual(before.users);
  expect(after.inTeam).toEqual(before.inTeam);
  expect(after.channels).toEqual(before.channels);
  // Five channels a team are remembered and the home feeds; of each the posts that its blocks name.
  const kept = after.blocks.filter((id) => after.channels.includes(id));
  expect(kept.length).toBeGreaterThanOrEqual(5);
  expect(before.blocks).toEqual(expect.arrayContaining(after.blocks));
  expect(after.posts).toBeGreaterThan(100);
  expect(after.missing).toEqual([]);
});

test('a page that is killed while it writes leaves the last whole state', async ({ app, context }) => {
  let page = app;
  let reached = 0;
  for (const life of [150, 270, 390]) {
    const testing = await openTesting(page);
    await testing.evaluate(({ store }, first) => {
      let count = first;
      // Two far members change together, beside enough data to keep the writer busy.
      const partly: { dispatch(action: object): unknown } = store;
      setInterval(() => {
        count += 1;
        const profiles = Array.from({ length: 300 }, (_, id) => ({ id: `user${id}`, nickname: `${count}`.repeat(50) }));
        partly.dispatch({
          type: 'COUNTED',
          meta: { batch: true },
          payload: [
            { type: 'SEARCH_DRAFT_CHANGED', text: `${count}` },
            { type: 'RECEIVED_PROFILES_LIST', data: profiles },
            { type: 'SUPPORTED_TIMEZONES_RECEIVED', data: [`${count}`] },
          ],
        });
      }, 20);
    }, reached);
    await expect.poll(async () => Number(await storedText(page))).toBeGreaterThan(reached);
    reached = Number(await storedText(page));
    await page.waitForTimeout(life);
    const next = await context.newPage();
    const killer = await context.newCDPSession(page);
    killer.send('Page.crash').catch(() => undefined);
    await page.waitForEvent('crash');
    await page.close();

    await next.goto('/');
    const found = await (await openTesting(next)).evaluate(({ store }) => {
      const { entities, views } = store.getState();
      const names = new Set(Object.values(entities.users.profiles).map((user) => user.nickname));
      return { text: views.search, zones: entities.general.timezones, names: [...names] };
    });
    expect(found).toEqual({ text: found.text, zones: [found.text], names: [found.text.repeat(50)] });
    expect(Number(found.text)).toBeGreaterThanOrEqual(reached);
    reached = Number(found.text);
    page = next;
  }
});

test('a state that cannot be read waits until it can', async ({ app }) => {
  const testing = await signIn(app);
  await testing.evaluate(({ store }) => store.dispatch({ type: 'SEARCH_DRAFT_CHANGED', text: 'still there' }));
  await expect.poll(() => storedText(app)).toBe('still there');
  await app.addInitScript(() => {
    const { getAll } = IDBObjectStore.prototype;
    IDBObjectStore.prototype.getAll = function (...range) {
      if (this.transaction.db.name.includes('store') && !('isMended' in globalThis))
        throw new Error('The disk is busy.');
      return getAll.apply(this, range);
    };
  });
  await app.reload();
  const retry = app.getByText(texts['mobile.post.failed_retry'], { exact: true });
  await expect(retry).toBeVisible();
  await app.evaluate(() => Object.assign(globalThis, { isMended: true }));
  await retry.click();
  await expect(app.getByTestId('tab-0')).toBeVisible();
  expect(await storedText(app)).toBe('still there');
});

const writeDraft = async (page: Page, draft: string, channelId: string) =>
  (await appTesting(page)).evaluate(
    ({ store, actions }, [id, text]) => void store.dispatch(actions.channelViews.handlePostDraftChanged(id, text)),
    [channelId, draft] as const,
  );

test('what is written in one tab is in the others, whichever is closed first', async ({ app, context, server }) => {
  // It starts the app five times.
  test.slow();
  const general = sid('chan', 'commons general');
  const written = async (page: Page) => {
    const state = await (await appTesting(page)).evaluate(({ store }) => {
      const { entities, views } = store.getState();
      return { entities: { posts: entities.posts }, views };
    });
    return [...draftsIn(state), ...unsentIn(state)];
  };
  const openTab = async () => {
    const page = await context.newPage();
    await page.goto(server.url);
    await expect(page.getByTestId('tab-0')).toBeVisible();
    return page;
  };

  await signIn(app);
  await writeDraft(app, 'In the first', general);
  const second = await openTab();
  await server.fail({ method: 'POST', path: '/posts', status: 500 });
  await (await appTesting(second)).evaluate(
    ({ store, actions }, channel_id) =>
      void store.dispatch(actions.posts.createPost({ channel_id, message: 'Not sent' })),
    general,
  );
  await writeDraft(second, 'In the second', sid('chan', 'commons samples'));
  await expect.poll(() => written(second)).toEqual(['In the first', 'In the second', 'Not sent']);

  // Who comes back to a tab finds there what they wrote in the other.
  await app.evaluate(() => window.dispatchEvent(new Event('focus')));
  await expect.poll(() => written(app)).toEqual(['In the first', 'In the second', 'Not sent']);
  await second.close();
  // There it can be sent again, too.
  await server.fail({ method: 'POST', path: '/posts', status: 500 });
  const secondTry = app.waitForRequest((request) => request.method() === 'POST' && request.url().endsWith('/posts'));
  await (await appTesting(app)).evaluate(({ store, actions }) => {
    const posts = Object.values(store.getState().entities.posts.posts);
    const unsent = posts.find((post) => post?.message === 'Not sent');
    if (unsent) void store.dispatch(actions.posts.createPost(unsent));
  });
  await secondTry;
  await expect.poll(() => written(app)).toEqual(['In the first', 'In the second', 'Not sent']);
  await app.reload();
  expect(await written(app)).toEqual(['In the first', 'In the second', 'Not sent']);

  const third = await openTab();
  await writeDraft(app, 'In the first again', general);
  await expect.poll(() => storedDrafts(app)).toContain('In the first again');
  await app.close();
  await writeDraft(third, 'In the third', sid('chan', 'commons random'));
  await expect.poll(() => storedDrafts(third)).toEqual(['In the first again', 'In the second', 'In the third']);
  await third.reload();
  expect(await written(third)).toEqual(['In the first again', 'In the second', 'In the third', 'Not sent']);
});

test('a tab that hangs keeps nobody else from saving', async ({ app, context, server }) => {
  await signIn(app);
  const hanging = await context.newPage();
  await hanging.goto(`${server.url}/icon.png`);
  // It has the turn to write, and hears nobody who asks for it.
  await hanging.evaluate(async () => {
    const { held = [] } = await navigator.locks.query();
    const take = ({ name = '' }) =>
      new Promise<void>((taken) => {
        const hang = () => new Promise(() => taken());
        navigator.locks.request(name, { steal: true }, hang);
      });
    await Promise.all(held.map(take));
  });
  await writeDraft(app, 'Written beside it', sid('chan', 'commons general'));
  await expectStored(app, 'Written beside it');
});

test('a tab that wakes once another one has taken its turn leaves what is stored whole', async ({
  app,
  context,
  server,
}) => {
  await signIn(app);
  // As long as it hangs, it hears of nothing.
  await app.addInitScript(() => {
    const { request } = navigator.locks;
    Object.assign(navigator.locks, {
      request: (...task: Parameters<typeof request>) =>
        request.apply(navigator.locks, task).catch(() => new Promise(() => {})),
    });
    Object.defineProperty(BroadcastChannel.prototype, 'onmessage', { set() {} });
  });
  await app.reload();
  await writeDraft(app, 'Before it hangs', sid('chan', 'commons general'));
  await expectStored(app, 'Before it hangs');
  const other = await context.newPage();
  await other.goto(server.url);
  await writeDraft(other, 'Beside it', sid('chan', 'commons random'));
  await expectStored(other, 'Beside it');

  await writeDraft(app, 'After it woke', sid('chan', 'commons general'));
  await expect.poll(() => storedDrafts(other)).toEqual(['After it woke', 'Beside it']);
  await app.close();
  await other.reload();
  expect(await storedDrafts(other)).toEqual(['After it woke', 'Beside it']);
});
