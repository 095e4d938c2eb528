import type { JSHandle, Page } from '@playwright/test';
import { sid } from '../server/ids';
import type { TestServer } from '../server/test-client';
import type { AppTesting } from '../src/app/testing';
import type { PostRecord } from '../src/client/records';
import texts from '../src/i18n/catalogues/en.json';
import { expect, test } from './fixtures';
import { appTesting, expectStored, seen, signIn } from './helpers';

const general = sid('chan', 'commons general');
const random = sid('chan', 'commons random');

type Testing = JSHandle<AppTesting>;

/** Signs somebody in and opens a channel, as its screen does. */
async function showChannel(app: Page, channelId: string, user = 'anna'): Promise<Testing> {
  const testing = await signIn(app, user);
  // The home tab chooses a channel of its own.
  await app.waitForFunction('appTesting.store.getState().entities.channels.currentChannelId');
  await testing.evaluate(
    ({ store, actions }, channel) => store.dispatch(actions.channelViews.handleSelectChannel(channel)),
    channelId,
  );
  await app.waitForFunction('appTesting.store.getState().websocket.connected');
  return testing;
}

/** What the store holds and what a fresh sign-in would load, side by side. */
const compare = (testing: Testing, channelId: string) =>
  testing.evaluate(async ({ store, Client4: rest }, openId) => {
    const { teams, channels, posts, users, preferences } = store.getState().entities;
    const teamId = teams.currentTeamId;
    const [records, members, unreads, page, me, settings] = await Promise.all([
      rest.getMyChannels(teamId),
      rest.getMyChannelMembers(teamId),
      rest.getMyTeamUnreads(),
      rest.getPosts(openId),
      rest.getMe(),
      rest.getMyPreferences(),
    ]);
    // The search loads the channels of the user's company too.
    const inTeam = ({ channel_id }: { channel_id: string }) =>
      ['', teamId].includes(channels.channels[channel_id]?.team_id ?? '');
    const unread = (total = 0, seen = 0, mentions = 0) => `${total - seen} ${mentions}`;
    const names = (list: string[]) => list.sort().join('\n');
    const block = posts.postsInChannel[openId]?.find(({ recent }) => recent);
    const shown = (block?.order ?? []).flatMap((id) => {
      const post = posts.posts[id];
      return post && post.state !== 'DELETED' ? [`${post.id} ${post.message}`] : [];
    });
    const held = {
      posts: shown.slice(0, page.order.length).join('\n'),
      unread: names(
        Object.values(channels.myMembers)
          .filter(inTeam)
          .map((member) => {
            const channel = channels.channels[member.channel_id];
            return `${channel?.name} ${unread(channel?.total_msg_count, member.msg_count, member.mention_count)}`;
          }),
      ),
      team: unread(teams.myMembers[teamId]?.msg_count, 0, teams.myMembers[teamId]?.mention_count),
      me: users.profiles[me.id]?.update_at,
      preferences: Object.keys(preferences.myPreferences).length,
    };
    const team = unreads.find((one) => one.team_id === teamId);
    const fresh = {
      posts: page.order.map((id) => `${id} ${page.posts[id]?.message}`).join('\n'),
      unread: names(
        members.map((member) => {
          const channel = records.find(({ id }) => id === member.channel_id);
          return `${channel?.name} ${unread(channel?.total_msg_count, member.msg_count, member.mention_count)}`;
        }),
      ),
      team: unread(team?.msg_count, 0, team?.mention_count),
      me: me.update_at,
      preferences: settings.length,
    };
    return { held, fresh };
  }, channelId);

async function expectNothingMissing(testing: Testing, channelId: string): Promise<void> {
  await expect(async () => {
    const { held, fresh } = await compare(testing, channelId);
    expect(held).toEqual(fresh);
  }).toPass();
}

const pause = (time: number) => new Promise((resolve) => setTimeout(resolve, time));

/** Numbers that look random and are the same in every run. */
function numbers(seed: number): () => number {
  let last = seed;
  return () => {
    last = (last * 48271) % 2147483647;
    return last / 2147483647;
  };
}

/** Writes in both channels, and edits or deletes some of it. */
async function chat(server: TestServer, user: string, next: () => number): Promise<void> {
  const written: PostRecord[] = [];
  for (let count = 0; count < 25; count++) {
    const channel_id = next() < 0.7 ? general : random;
    const message = `${user} ${count}${next() < 0.2 ? ' @anna' : ''}`;
    written.push(await server.as<PostRecord>(user, 'POST', '/posts', { channel_id, message }));
    const earlier = written[Math.floor(next() * written.length)];
    if (earlier && next() < 0.2) {
      await server.as(user, 'PUT', `/posts/${earlier.id}/patch`, { message: `${earlier.message} edited` });
    } else if (earlier && next() < 0.15) {
      written.splice(written.indexOf(earlier), 1);
      await server.as(user, 'DELETE', `/posts/${earlier.id}`);
    }
    await pause(next() * 200);
  }
}

const breaks: ((app: Page, server: TestServer, time: number) => Promise<void>)[] = [
  (_, server) => server.socket('anna', 'drop').then(() => undefined),
  async (_, server, time) => {
    await server.socket('anna', 'refuse');
    await server.socket('anna', 'drop');
    await pause(time);
    await server.socket('anna', 'accept');
  },
  async (app, _, time) => {
    await app.context().setOffline(true);
    await pause(time);
    await app.context().setOffline(false);
  },
  async (app, _, time) => {
    await app.evaluate('platformTesting.device.setAppState("background")');
    await pause(time);
    await app.evaluate('platformTesting.device.setAppState("active")');
  },
  // The line comes back, but not everything that is asked for, and a message is stored without an answer.
  async (_, server) => {
    await server.fail({ method: 'GET', path: '/channels/*/posts', kind: 'cut', times: 2 });
    await server.fail({ method: 'GET', path: '/users/me/teams', status: 500 });
    await server.fail({ method: 'POST', path: '/posts', kind: 'cut', late: true });
    await server.socket('anna', 'drop');
  },
];

/** The user writes too; what could not be sent is sent again from the failed copy, as its menu does. */
const writeInApp = (testing: Testing, count: number) =>
  testing.evaluate(
    async ({ store, actions }, [channel_id, last]) => {
      for (let number = 0; number < last; number++) {
        void store.dispatch(actions.posts.createPost({ channel_id, message: `anna ${number}` }));
        await new Promise((resolve) => setTimeout(resolve, 300));
      }
    },
    [general, count] as const,
  );

async function sendAgain(testing: Testing): Promise<void> {
  await expect(async () => {
    const unsent = await testing.evaluate(({ store, actions }) => {
      const posts = Object.values(store.getState().entities.posts.posts);
      for (const post of posts.filter(({ failed }) => failed)) void store.dispatch(actions.posts.createPost(post));
      return posts.filter((post) => post.id === post.pending_post_id).length;
    });
    expect(unsent).toBe(0);
  }).toPass();
}

for (const seed of [1, 2]) {
  test(`nothing is lost or doubled when the line is cut while others write, ${seed}`, async ({
    app,
    browser,
    server,
  }) => {
    const testing = await showChannel(app, general);
    // Somebody whose line holds reads along.
    const second = await browser.newPage();
    await second.goto(server.url);
    const following = await showChannel(second, general, 'hugo');
    const next = numbers(seed * 7919);
    let isOver = false;
    const cutting = (async () => {
      while (!isOver) {
        await pause(next() * 700);
        await breaks[Math.floor(next() * breaks.length)]?.(app, server, next() * 1500);
      }
    })();
    await Promise.all([
      chat(server, 'ben', numbers(seed)),
      chat(server, 'carl', numbers(seed + 50)),
      writeInApp(testing, 10),
    ]);
    isOver = true;
    await cutting;
    await sendAgain(testing);
    await expectNothingMissing(testing, general);
    const { held } = await compare(testing, general);
    expect(held.posts.match(/ anna \d+$/gm)).toHaveLength(10);
    await expectNothingMissing(following, general);
    await second.close();
  });
}

test('the feed and channels that are not open are up to date again after a break', async ({ app, server }) => {
  const careers = sid('chan', 'commons careers');
  const quiet = await server.as<PostRecord>('ben', 'POST', '/posts', { channel_id: random, message: 'gone soon' });
  const testing = await showChannel(app, random);
  await testing.evaluate(async ({ store, actions }, channel) => {
    await store.dispatch(actions.channelViews.handleSelectChannel(channel));
    await store.dispatch(actions.posts.getPosts(store.getState().views.channel.homeChannelId));
  }, general);

  await server.socket('anna', 'refuse');
  await server.socket('anna', 'drop');
  const fresh = { channel_id: careers, title: 'Who has changed jobs twice?', message: 'And why?' };
  const { id: newest } = await server.as<PostRecord>('ben', 'POST', '/posts', fresh);
  const root_id = sid('post', 'first-week');
  await server.as('ben', 'POST', '/posts', { channel_id: careers, root_id, parent_id: root_id, message: 'A map.' });
  await server.as('hugo', 'DELETE', `/posts/${sid('post', 'page-link')}`);
  await server.as('ben', 'DELETE', `/posts/${quiet.id}`);
  await server.config({ MaxPostSize: '123' });
  await server.socket('anna', 'accept');

  const read = () =>
    testing.evaluate(
      ({ store }, [root, gone]) => {
        const { entities, views } = store.getState();
        const { posts, postsInChannel } = entities.posts;
        const newestId = postsInChannel[views.channel.homeChannelId]?.[0]?.order[0];
        return [newestId, posts[root]?.reply_count, posts[gone]?.state, entities.general.config.MaxPostSize];
      },
      [root_id, sid('post', 'page-link')] as const,
    );
  await expect.poll(read).toEqual([newest, 1, 'DELETED', '123']);

  await testing.evaluate(
    ({ store, actions }, channel) => store.dispatch(actions.channelViews.handleSelectChannel(channel)),
    random,
  );
  await expectNothingMissing(testing, random);
});

test('what is read elsewhere while the counts are on their way stays read', async ({ app, server }) => {
  const testing = await showChannel(app, random);
  const mentions = () =>
    testing.evaluate(({ store }, id) => store.getState().entities.channels.myMembers[id]?.mention_count, general);
  await expect.poll(mentions).toBeGreaterThan(0);
  await app.route(
    '**/channels/members',
    async (route) => {
      const response = await route.fetch();
      await server.as('anna', 'POST', '/channels/members/me/view', { channel_id: general });
      await expect.poll(mentions).toBe(0);
      await route.fulfill({ response });
    },
    { times: 1 },
  );
  // The posts of the open channel are asked for when the counts are stored.
  const counted = app.waitForResponse((response) => response.url().includes(`/channels/${random}/posts`));
  await server.socket('anna', 'drop');
  await counted;
  await expectNothingMissing(testing, random);
});

test('with a clock that is ahead nothing is missed, over a start and over a break', async ({ app, server }) => {
  await server.reset(Date.now() - 15 * 60_000);
  const posts: PostRecord[] = [];
  for (const message of ['edited', 'deleted', 'edited later', 'deleted later']) {
    posts.push(await server.as<PostRecord>('hugo', 'POST', '/posts', { channel_id: general, message }));
  }
  const ids = posts.map(({ id }) => id);
  const change = async (edited = '', deleted = '', nickname = '') => {
    await server.as('hugo', 'PUT', `/posts/${edited}/patch`, { message: 'other words' });
    await server.as('hugo', 'DELETE', `/posts/${deleted}`);
    await server.as('hugo', 'PUT', '/users/me/patch', { nickname });
    await server.as('ben', 'POST', '/posts', { channel_id: general, message: 'While anna was away' });
  };
  /** The words of these posts, the newest message and the name. */
  const read = (testing: Testing) =>
    testing.evaluate(
      ({ store }, [user, channel, ...shown]) => {
        const { users, posts } = store.getState().entities;
        const newest = posts.postsInChannel[channel]?.find(({ recent }) => recent)?.order[0] ?? '';
        const texts = [...shown, newest].map((id) => posts.posts[id]?.state ?? posts.posts[id]?.message);
        return [...texts, users.profiles[user]?.nickname];
      },
      [sid('user', 'hugo'), general, ...ids] as const,
    );

  await expectNothingMissing(await showChannel(app, general), general);
  for (const id of ids) await expectStored(app, id);
  await app.goto('about:blank');
  await change(ids[0], ids[1], 'Over the start');
  await app.goto(server.url);
  const testing = await appTesting(app);
  await app.waitForFunction('appTesting.store.getState().websocket.connected');
  await testing.evaluate(
    ({ store, actions }, channel) => store.dispatch(actions.channelViews.handleSelectChannel(channel)),
    general,
  );
  const missed = ['other words', 'DELETED', 'edited later', 'deleted later', 'While anna was away', 'Over the start'];
  await expect.poll(() => read(testing)).toEqual(missed);

  await server.socket('anna', 'refuse');
  await server.socket('anna', 'drop');
  await change(ids[2], ids[3], 'Over the break');
  await server.socket('anna', 'accept');
  const all = ['other words', 'DELETED', 'other words', 'DELETED', 'While anna was away', 'Over the break'];
  await expect.poll(() => read(testing)).toEqual(all);
});

test('a line that a network has forgotten is noticed, and what was missed comes', async ({ page, server }) => {
  const lines: { isForgotten: boolean }[] = [];
  await page.routeWebSocket(/websocket$/, (near) => {
    const line = { isForgotten: false };
    lines.push(line);
    const far = near.connectToServer();
    near.onMessage((frame) => !line.isForgotten && far.send(frame));
    far.onMessage((frame) => !line.isForgotten && near.send(frame));
  });
  await page.clock.install();
  await page.goto(server.url);
  const testing = await showChannel(page, general);
  await expectNothingMissing(testing, general);
  for (const line of lines) line.isForgotten = true;
  await server.as('ben', 'POST', '/posts', { channel_id: general, message: 'Does anybody hear me?' });
  // The next question for a sign of life, and the time that an answer has.
  await page.clock.fastForward(60_000);
  await page.clock.fastForward(10_000);
  await expectNothingMissing(testing, general);
});

test('every event changes what it names', async ({ app, server }) => {
  const testing = await showChannel(app, general);
  const anna = sid('user', 'anna');
  const ben = sid('user', 'ben');
  const carl = sid('user', 'carl');
  const team = sid('team', 'commons');
  const post = await server.as<PostRecord>('ben', 'POST', '/posts', { channel_id: general, message: 'first' });
  const channel = await server.record<Record<string, unknown>>('chan', random);
  const flag = { user_id: anna, category: 'flagged_post', name: post.id, value: 'true' };
  const role = { id: 'r', name: 'new_role', permissions: [] };
  const reaction = { user_id: ben, post_id: post.id, emoji_name: 'smile', create_at: 1 };
  const note = { id: 'note1', user_id: anna, type: '1', is_read: false, create_at: 1, update_at: 1 };
  const me = { user_id: anna };

  /** The event with its data and audience, where to look in the store's entities, and what then stands there. */
  const events: [string, Record<string, unknown>, Record<string, string>, string, unknown][] = [
    [
      'post_edited',
      { post: { ...post, message: 'second', update_at: post.update_at + 1 } },
      {},
      `posts.posts.${post.id}.message`,
      'second',
    ],
    ['reaction_added', { reaction }, {}, `posts.reactions.${post.id}.${ben}-smile.emoji_name`, 'smile'],
    ['reaction_removed', { reaction }, {}, `posts.reactions.${post.id}.${ben}-smile`, undefined],
    [
      'post_deleted',
      { post: { ...post, delete_at: post.update_at + 9 } },
      {},
      `posts.posts.${post.id}.state`,
      'DELETED',
    ],
    [
      'typing',
      { user_id: carl, parent_id: '' },
      { channel_id: general },
      `typing.${general}.${carl}`,
      expect.any(Number),
    ],
    ['status_change', { user_id: ben, status: 'dnd' }, {}, `users.statuses.${ben}`, 'dnd'],
    ['channel_updated', { channel: { ...channel, header: 'new' } }, {}, `channels.channels.${random}.header`, 'new'],
    [
      'channel_deleted',
      { channel_id: random, delete_at: 7 },
      { team_id: team },
      `channels.channels.${random}.delete_at`,
      7,
    ],
    [
      'channel_restored',
      { channel_id: random, team_id: team },
      { team_id: team },
      `channels.channels.${random}.delete_at`,
      0,
    ],
    ['channel_converted', { channel_id: random }, {}, `channels.channels.${random}.type`, 'P'],
    ['channel_scheme_updated', {}, { channel_id: random }, `channels.channels.${random}.type`, 'O'],
    [
      'post_unread',
      { msg_count: 0, mention_count: 3, last_viewed_at: 5 },
      { ...me, team_id: team, channel_id: random },
      `channels.myMembers.${random}.mention_count`,
      3,
    ],
    ['channel_viewed', { channel_id: random }, me, `channels.myMembers.${random}.mention_count`, 0],
    [
      'preference_changed',
      { preference: flag },
      me,
      `preferences.myPreferences.flagged_post--${post.id}.value`,
      'true',
    ],
    [
      'preferences_deleted',
      { preferences: [flag] },
      me,
      `preferences.myPreferences.flagged_post--${post.id}`,
      undefined,
    ],
    [
      'preferences_changed',
      { preferences: [flag] },
      me,
      `preferences.myPreferences.flagged_post--${post.id}.value`,
      'true',
    ],
    ['role_added', { role }, {}, 'roles.roles.new_role.id', 'r'],
    ['role_updated', { role: { ...role, id: 's' } }, {}, 'roles.roles.new_role.id', 's'],
    ['role_removed', { role }, {}, 'roles.roles.new_role', undefined],
    ['user_role_updated', { roles: 'team_guest channel_guest' }, {}, 'roles.roles.team_guest.name', 'team_guest'],
    ['emoji_added', { emoji: { id: 'e1', name: 'new_emoji' } }, {}, 'emojis.customEmoji.e1.name', 'new_emoji'],
    ['update_team', { team: { id: team, display_name: 'Renamed' } }, {}, `teams.teams.${team}.display_name`, 'Renamed'],
    ['added_to_team', { team_id: team, ...me }, me, `teams.teams.${team}.display_name`, 'Open Commons'],
    [
      'user_updated',
      { user: { id: ben, username: 'benny', update_at: 9 } },
      {},
      `users.profiles.${ben}.username`,
      'benny',
    ],
    ['config_changed', { config: { SiteName: 'New' } }, {}, 'general.config.SiteName', 'New'],
    ['open_dialog', { dialog: { trigger_id: 't', url: 'u', dialog: {} } }, me, 'integrations.dialog.trigger_id', 't'],
    ['notification_added', { notification: note }, me, 'notifications.notifications.note1.is_read', false],
    [
      'notification_updated',
      { notification: { ...note, is_read: true } },
      me,
      'notifications.notifications.note1.is_read',
      true,
    ],
    ['user_removed', { user_id: anna, channel_id: random }, me, `channels.myMembers.${random}`, undefined],
    [
      'user_added',
      { user_id: anna, team_id: team },
      { channel_id: random },
      `channels.myMembers.${random}.user_id`,
      anna,
    ],
    ['leave_team', { team_id: team, ...me }, me, `teams.myMembers.${team}`, undefined],
  ];
  for (const [event, data, broadcast, path, expected] of events) {
    await server.event({ user: 'anna' }, event, data, broadcast);
    const read = () =>
      testing.evaluate(
        ({ store }, steps) =>
          steps.split('.').reduce<unknown>((value, step) => Object(value)[step], store.getState().entities),
        path,
      );
    await expect.poll(read, { message: event }).toEqual(expected);
  }
});

test('a bar tells of the connection', async ({ app, server }) => {
  await showChannel(app, general);
  const bar = app.getByTestId('network-indicator').filter({ visible: true });
  await expect(bar).toHaveCSS('opacity', '0');
  await server.socket('anna', 'refuse');
  await server.socket('anna', 'drop');
  await expect(bar).toHaveCSS('opacity', '1');
  await expect(bar).toContainText(texts['mobile.offlineIndicator.connecting']);
  await app.context().setOffline(true);
  await expect(bar).toContainText(texts['mobile.offlineIndicator.offline']);
  await server.socket('anna', 'accept');
  await app.context().setOffline(false);
  await expect(bar).toContainText(texts['mobile.offlineIndicator.connected']);
  await expect(bar).toHaveCSS('opacity', '0');

  // This time the websocket is still open.
  await app.context().setOffline(true);
  await expect(bar).toHaveCSS('opacity', '1');
  await expect(bar).toContainText(texts['mobile.offlineIndicator.offline']);
});

test('pushes mark as read, open a message and end the session', async ({ app, server }) => {
  const testing = await showChannel(app, general);
  await server.as('ben', 'POST', '/posts', { channel_id: random, message: 'Look, @anna' });
  const mentions = () =>
    testing.evaluate(({ store }, id) => store.getState().entities.channels.myMembers[id]?.mention_count, random);
  await expect.poll(mentions).toBe(1);

  const push = (payload: object, where: string) =>
    app.evaluate(`platformTesting.push.receive(${JSON.stringify(payload)}, "${where}")`);
  await push({ type: 'clear', channel_id: random }, 'background');
  await expect.poll(mentions).toBe(0);
  await push({ type: 'message', channel_id: random, channel_name: 'Random', message: 'Look here' }, 'foreground');
  await expect(app.getByText('Look here')).toBeVisible();

  // A tapped one opens its message also while the channel is slow to come.
  await server.delay({ method: 'GET', path: `/channels/${random}/posts`, ms: 20_000, times: 4 });
  const { id } = await server.as<PostRecord>('ben', 'POST', '/posts', { channel_id: random, message: 'And here' });
  await app.evaluate(`platformTesting.push.open({ type: 'message', channel_id: '${random}', post_id: '${id}' })`);
  await expect(seen(app, 'comment-input')).toBeVisible({ timeout: 15_000 });

  await push({ type: 'session' }, 'background');
  await expect(app.getByTestId('tab-0')).toHaveCount(0);
  await app.waitForFunction('!appTesting.store.getState().websocket.connected');
  const session = () =>
    testing.evaluate(({ store, Client4 }) => store.getState().entities.users.currentUserId + Client4.getToken());
  await expect.poll(session).toBe('');
});
