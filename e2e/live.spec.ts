import type { Page } from '@playwright/test';
import { sid } from '../server/ids';
import { PASSWORD } from '../server/seed/texts';
import type { TestServer } from '../server/test-client';
import type { PostRecord } from '../src/client/records';
import { expect, test } from './fixtures';

const general = sid('chan', 'commons general');
const random = sid('chan', 'commons random');

/** Signs anna in and opens a channel, as its screen does. */
async function openChannel(app: Page, channelId: string): Promise<void> {
  await app.evaluate(
    async ([password, channel]) => {
      const { signIn, store, actions } = globalThis.appTesting ?? {};
      if (!signIn || !store || !actions) throw new Error('The page was not served for tests');
      await signIn('anna', password);
      const teamId = store.getState().entities.teams.currentTeamId;
      await store.dispatch(actions.channelViews.loadChannelsForTeam(teamId));
      await store.dispatch(actions.channelViews.handleSelectChannel(channel));
    },
    [PASSWORD, channelId] as const,
  );
  await app.waitForFunction(() => globalThis.appTesting?.store.getState().websocket.connected);
}

/** What the store holds and what a fresh sign-in would load, side by side. */
const compare = (app: Page, channelId: string) =>
  app.evaluate(async (openId) => {
    const { store, Client4: rest } = globalThis.appTesting ?? {};
    if (!store || !rest) throw new Error('The page was not served for tests');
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
        Object.values(channels.myMembers).map(
          (member) =>
            `${channels.channels[member.channel_id]?.name} ${unread(channels.channels[member.channel_id]?.total_msg_count, member.msg_count, member.mention_count)}`,
        ),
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

async function expectNothingMissing(app: Page, channelId: string): Promise<void> {
  await expect(async () => {
    const { held, fresh } = await compare(app, channelId);
    expect(held).toEqual(fresh);
  }).toPass({ timeout: 20_000 });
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
];

for (const seed of [1, 2, 3]) {
  test(`nothing is lost or doubled when the line is cut while others write, ${seed}`, async ({ app, server }) => {
    await openChannel(app, general);
    const next = numbers(seed * 7919);
    let isOver = false;
    const cutting = (async () => {
      while (!isOver) {
        await pause(next() * 700);
        await breaks[Math.floor(next() * breaks.length)]?.(app, server, next() * 1500);
      }
    })();
    await Promise.all([chat(server, 'ben', numbers(seed)), chat(server, 'carl', numbers(seed + 50))]);
    isOver = true;
    await cutting;
    await expectNothingMissing(app, general);
  });
}
