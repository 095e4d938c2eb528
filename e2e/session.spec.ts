import type { Page } from '@playwright/test';
import { sid } from '../server/ids';
import { PASSWORD } from '../server/seed/texts';
import english from '../src/i18n/catalogues/en.json';
import mongolian from '../src/i18n/catalogues/mn.json';
import type { FilesModule } from '../src/platform/files/types';
import type { PushTesting } from '../src/platform/push/types';
import type { SharingTesting } from '../src/platform/sharing/types';
import type { StorageModule } from '../src/platform/storage/types';
import { expect, test } from './fixtures';
import { appTesting, expectStored, signIn } from './helpers';

type Platform = { files: FilesModule; push: PushTesting; sharing: SharingTesting; storage: StorageModule };

const firstScreen = (page: Page) => page.getByText(mongolian['mobile.routes.register'], { exact: true });

/** All that the app keeps on the device, as one text. */
async function readDevice(page: Page): Promise<string> {
  const platform = await page.evaluateHandle<Platform>('platformTesting');
  const kept = await platform.evaluate(async ({ files, storage }) => {
    const store = await storage.openSecureStore();
    return {
      state: await store.getMap('root'),
      login: await storage.credentials.get(location.origin),
      plain: { ...localStorage },
      files: await files.list(files.cacheDir),
      memory: globalThis.appTesting?.store.getState(),
      token: globalThis.appTesting?.Client4.getToken(),
    };
  });
  return JSON.stringify([kept, await page.context().cookies()]);
}

test('signing out leaves nothing behind, whatever was under way', async ({ app, server }) => {
  const loaded = new Set<string>();
  app.on('response', (response) => {
    if (response.request().method() === 'GET' && response.url().includes('/api/v4/')) loaded.add(response.url());
  });
  const testing = await signIn(app);
  const general = sid('chan', 'commons general');
  const token = await testing.evaluate(({ Client4 }) => Client4.getToken());
  await testing.evaluate(({ store, actions }, channelId) => {
    store.dispatch(actions.channelViews.handlePostDraftChanged(channelId, 'A half-written line'));
  }, general);
  await expect.poll(() => readDevice(app)).toContain('A half-written line');
  const traces = [token, 'A half-written line', 'Sent too late', 'seen.png', 'late.png', sid('user', 'anna')];

  await server.delay({ method: 'POST', path: '/posts', ms: 2000 });
  await server.delay({ method: 'GET', path: '/users', ms: 2000 });
  const late = [
    app.waitForResponse((response) => response.url().endsWith('/api/v4/posts')),
    app.waitForResponse((response) => response.url().includes('/api/v4/users?')),
  ];
  const platform = await app.evaluateHandle<Platform>('platformTesting');
  const download = (name: string) =>
    platform.evaluateHandle(
      ({ files }, [userId, file]) => {
        const url = `${location.origin}/api/v4/users/${userId}/image`;
        const { promise } = files.download({ url, path: `${files.cacheDir}/${file}` });
        return { ended: promise.catch(() => {}) };
      },
      [sid('user', 'ben'), name] as const,
    );
  await (await download('seen.png')).evaluate(({ ended }) => ended);
  expect(await readDevice(app)).toContain('seen.png');
  await server.delay({ method: 'GET', path: '/users/*/image', ms: 1500 });
  await download('late.png');
  const pushed = { type: 'message', channel_id: general, message: 'Come to the harbour' };
  await platform.evaluate(({ push }, payload) => push.receive(payload, 'background'), pushed);
  await expect(app.getByText(pushed.message)).toBeVisible();
  const sending = app.waitForRequest((request) => request.url().endsWith('/api/v4/posts'));
  await testing.evaluate(({ store, actions }, channel_id) => {
    void store.dispatch(actions.posts.createPost({ channel_id, message: 'Sent too late' }));
    void store.dispatch(actions.users.getProfiles());
  }, general);
  await sending;
  await testing.evaluate(({ store, actions }) => void store.dispatch(actions.session.logout()));
  await expect(firstScreen(app)).toBeVisible();
  await Promise.all(late);
  expect(await platform.evaluate(({ push }) => push.delivered())).toEqual([]);

  const kept = await readDevice(app);
  for (const trace of traces) expect(kept).not.toContain(trace);
  const cached = await app.evaluate(
    async (urls) => {
      const options = { cache: 'only-if-cached', mode: 'same-origin' } as const;
      const answers = await Promise.all(urls.map((url) => fetch(url, options).catch(() => null)));
      return answers.flatMap((answer) => (answer?.ok ? answer.url : []));
    },
    [...loaded],
  );
  expect(loaded.size).toBeGreaterThan(10);
  expect(cached).toEqual([]);
  const answer = await fetch(`${server.url}/api/v4/users/me`, { headers: { Authorization: `Bearer ${token}` } });
  expect(answer.status).toBe(401);

  // The next person finds an app of their own, also after a start.
  await signIn(app, 'ben');
  await app.reload();
  await expect(app.getByTestId('tab-0')).toBeVisible();
  expect(await readDevice(app)).toContain(sid('user', 'ben'));
  expect(await readDevice(app)).not.toContain('A half-written line');
});

test('every way out leads to the first screen, once', async ({ app, server }) => {
  const roads: Record<string, (page: Page) => Promise<unknown>> = {
    'a push': async (page) => {
      const platform = await page.evaluateHandle<Platform>('platformTesting');
      await platform.evaluate(({ push }) => push.receive({ type: 'session' }, 'background'));
    },
    'refused requests': async (page) => {
      const token = await page.evaluate(() => globalThis.appTesting?.Client4.getToken());
      const headers = { Authorization: `Bearer ${token}` };
      await fetch(`${server.url}/api/v4/users/logout`, { method: 'POST', headers });
      await page.evaluate(() => {
        const { store, actions } = globalThis.appTesting ?? {};
        if (!store || !actions) throw new Error('The page was not served for tests');
        void store.dispatch(actions.users.getMe());
        void store.dispatch(actions.teams.getMyTeamMembers());
        void store.dispatch(actions.session.loadMe());
      });
    },
  };
  for (const [road, leave] of Object.entries(roads)) {
    await signIn(app);
    await app.evaluate(() => {
      const screens: string[] = [];
      Object.assign(globalThis, { screens });
      globalThis.platformTesting?.navigation?.commands.onAppeared((shown) => screens.push(shown.componentName));
    });
    await leave(app);
    await expect(firstScreen(app), road).toBeVisible();
    expect(await app.evaluate('screens'), road).toEqual(['Empty', 'Welcome']);
    await app.reload();
    await expect(firstScreen(app), road).toBeVisible();
  }
});

test('a session that has ended elsewhere lets one copy what was written, also in another tab', async ({
  app,
  context,
  server,
}) => {
  const testing = await signIn(app);
  const other = await context.newPage();
  await other.goto(server.url);
  await expect(other.getByTestId('tab-0')).toBeVisible();
  await app.evaluate(() => window.dispatchEvent(new Event('focus')));
  const general = sid('chan', 'commons general');
  await testing.evaluate(
    ({ store, actions }, id) => store.dispatch(actions.channelViews.handlePostDraftChanged(id, 'A half-written line')),
    general,
  );
  await expect.poll(() => readDevice(other)).toContain('A half-written line');
  const token = await testing.evaluate(({ Client4 }) => Client4.getToken());
  await fetch(`${server.url}/api/v4/users/logout`, { method: 'POST', headers: { Authorization: `Bearer ${token}` } });
  const send = (page: Page, message: string) =>
    page.evaluate(
      ([channel_id, text]) => {
        const { store, actions } = globalThis.appTesting ?? {};
        if (actions) void store?.dispatch(actions.posts.createPost({ channel_id, message: text }));
      },
      [general, message] as const,
    );
  await send(app, 'Sent too late');
  await expect(app.getByText(english['mobile.authentication_error.title'])).toBeVisible();
  // The other tab has heard of neither.
  await send(other, 'Sent later still');
  await other.getByText(english['mobile.post_info.copy_text'], { exact: true }).click();
  const platform = await other.evaluateHandle<Platform>('platformTesting');
  await expect
    .poll(() => platform.evaluate(({ sharing }) => sharing.last()))
    .toMatchObject({
      text: 'Sent too late\n\nSent later still\n\nA half-written line',
    });
  for (const page of [other, app]) await expect(firstScreen(page)).toBeVisible();
  expect(await readDevice(app)).not.toContain('A half-written line');
});

test('after a sign-out without a connection the rest follows once that is back', async ({ app, server }) => {
  const testing = await signIn(app);
  const token = await testing.evaluate(({ Client4 }) => Client4.getToken());
  const ask = () => fetch(`${server.url}/api/v4/users/me`, { headers: { Authorization: `Bearer ${token}` } });
  await app.context().setOffline(true);
  await testing.evaluate(({ store, actions }) => void store.dispatch(actions.session.logout()));
  await expect(firstScreen(app)).toBeVisible();
  expect((await ask()).status).toBe(200);
  await app.getByRole('link', { name: mongolian['mobile.routes.login'], exact: true }).click();
  const google = app.getByRole('button', { name: 'Google' });
  await expect(app.getByRole('textbox', { name: mongolian['login.password'], exact: true })).toBeVisible();
  await expect(google).toHaveCount(0);
  await app.context().setOffline(false);
  await expect(google).toBeVisible();
  await expect.poll(async () => (await ask()).status).toBe(401);
  expect(JSON.stringify(await app.context().cookies())).not.toContain(token);
});

test('a sign-in that was given up does not take over from the next one', async ({ app, server }) => {
  const testing = await appTesting(app);
  const attempt = (name: string) =>
    testing.evaluateHandle(
      ({ store, actions }, [login, password]) => ({ ended: store.dispatch(actions.users.login(login, password)) }),
      [name, PASSWORD] as const,
    );
  await server.delay({ method: 'GET', path: '/users/me/preferences', ms: 1000 });
  await server.delay({ method: 'POST', path: '/users/login', ms: 1000 });
  const late = app.waitForResponse((response) => response.url().endsWith('/users/login'));
  await attempt('carl');
  await attempt('ben');
  await app.waitForFunction(() => globalThis.appTesting?.store.getState().entities.users.currentUserId);
  await (await attempt('anna')).evaluate(({ ended }) => ended);
  await late;
  const known = () => testing.evaluate(({ store }) => Object.keys(store.getState().entities.users.profiles));
  expect(await known()).toEqual([sid('user', 'anna')]);
});

test('a session survives a crash of the browser, which writes its address late', async ({ app }) => {
  await signIn(app);
  await app.evaluate(() => localStorage.clear());
  await app.reload();
  await expect(app.getByTestId('tab-0')).toBeVisible();
});

test('two people in two tabs never find each other’s words', async ({ app, context, server }) => {
  const other = await context.newPage();
  await other.goto(server.url);
  const testing = await signIn(other);
  await expect(app.getByTestId('tab-0')).toBeVisible();
  await testing.evaluate(
    ({ store, actions }, channelId) => {
      store.dispatch(actions.channelViews.handlePostDraftChanged(channelId, 'A half-written line'));
    },
    sid('chan', 'commons general'),
  );
  await expectStored(other, 'A half-written line');
  // It would clean up when somebody else signs in.
  await other.close();

  // Somebody else had begun to sign in before, and got their answer after.
  const platform = await app.evaluateHandle<Platform>('platformTesting');
  const ben = [sid('user', 'ben'), sid('toke', 'ben')] as const;
  await platform.evaluate(
    ({ storage }, [id, token]) => storage.credentials.set(location.origin, `, ${id}`, token),
    ben,
  );
  await app.reload();
  await expect(app.getByTestId('tab-0')).toBeVisible();
  await expect.poll(() => readDevice(app)).toContain(sid('user', 'ben'));
  expect(await readDevice(app)).not.toContain('A half-written line');
});

test('signing out in one page signs out the others', async ({ app, context, server }) => {
  await signIn(app);
  const other = await context.newPage();
  await other.goto(server.url);
  await expect(other.getByTestId('tab-0')).toBeVisible();
  const testing = await appTesting(other);
  await testing.evaluate(({ store, actions }) => store.dispatch(actions.session.logout()));
  for (const page of [other, app]) await expect(firstScreen(page)).toBeVisible();
  await other.close();
  await app.reload();
  await expect(firstScreen(app)).toBeVisible();
  expect(await readDevice(app)).not.toContain(sid('user', 'anna'));
});
