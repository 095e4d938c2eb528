import { General } from '@/client/constants/general';
import type { PreferenceRecord, UserRecord, UserStatus } from '@/client/records';
import { badRequest, notFound } from '../errors';
import { preferencesEvent, statusChanged, userUpdated } from '../events';
import { type Call, ok, open, Reply, type Routes } from '../http';
import type { Input } from '../input';
import { own, readableChannel } from '../rights';
import { assetData, defaultPicture, readPicture } from '../services/pictures';
import type { World } from '../world';
import { needPassword } from './sign-in';

const STATUSES: readonly UserStatus[] = ['online', 'away', 'dnd', 'offline'];

function patch(call: Call, userId?: string): UserRecord {
  const { world, body } = call;
  const user = own(call, userId);
  if (body.has('username')) rename(world, user, body.text('username').trim().toLowerCase());
  for (const name of ['first_name', 'last_name', 'nickname', 'position', 'locale'] as const) {
    if (body.has(name)) user[name] = body.text(name);
  }
  for (const name of ['industry_id', 'occupation_id', 'position_id'] as const) {
    if (body.has(name)) user[name] = body.number(name);
  }
  if (body.has('timezone')) user.timezone = { ...user.timezone, ...body.textRecord('timezone') };
  if (body.has('props')) user.props = body.textRecord('props');
  if (body.has('notify_props')) setNotifyProps(call, user, body.textRecord('notify_props'));
  world.touch(user);
  call.emit(userUpdated(user));
  return user;
}

function rename(world: World, user: UserRecord, username: string): void {
  if (username === user.username) return;
  if (!/^[a-z][a-z0-9._-]{2,21}$/.test(username)) {
    throw badRequest(
      'A user name has 3 to 22 letters, digits, full stops, hyphens or underscores and begins with a letter.',
      'local.username',
    );
  }
  if (world.userNamed(username)) throw badRequest('This user name is taken.', 'local.username_taken');
  world.rename(user, username);
}

function setNotifyProps(call: Call, user: UserRecord, props: Record<string, string>): void {
  const before = user.notify_props.auto_responder_active === 'true';
  const away = props.auto_responder_active === 'true';
  user.notify_props = props;
  if (away !== before) setStatus(call, user.id, away ? 'ooo' : 'online');
}

function setStatus(call: Call, userId: string, status: UserStatus): void {
  call.world.statuses.set(userId, { user_id: userId, status, manual: status !== 'online' });
  call.emit(statusChanged(userId, status));
}

/** A status chosen by hand ends the automatic reply. */
export function chooseStatus(call: Call, userId: string, name: string) {
  const status = STATUSES.find((known) => known === name);
  if (!status) throw badRequest('There is no such status.');
  const user = own(call, userId);
  if (user.notify_props.auto_responder_active === 'true') {
    user.notify_props = { ...user.notify_props, auto_responder_active: 'false' };
    call.world.touch(user);
    call.emit(userUpdated(user));
  }
  setStatus(call, userId, status);
  return call.world.statusOf(userId);
}

const byName = (a: UserRecord, b: UserRecord) => (a.username < b.username ? -1 : 1);

type UserFilter = { team: string; channel: string; notInChannel: string; term?: string; inactive?: boolean };

function find(world: World, { team, channel, notInChannel, term = '', inactive }: UserFilter): UserRecord[] {
  const wanted = term.trim().toLowerCase().replace(/^@/, '');
  const matches = (user: UserRecord) =>
    [user.username, user.first_name, user.last_name, user.nickname, `${user.first_name} ${user.last_name}`, user.email]
      .map((text) => text.toLowerCase())
      .some((text) => text.startsWith(wanted));
  return [...world.users.values()]
    .filter((user) => inactive || user.delete_at === 0)
    .filter((user) => team === '' || world.teamMembersOf(team).has(user.id))
    .filter((user) => channel === '' || world.isMember(channel, user.id))
    .filter((user) => notInChannel === '' || !world.isMember(notInChannel, user.id))
    .filter((user) => wanted === '' || matches(user))
    .sort(byName);
}

/** Only who can look into a channel learns who is in it. */
function listed(call: Call, channelId: string | null): string {
  if (channelId && call.world.channels.has(channelId)) readableChannel(call, channelId);
  return channelId ?? '';
}

function autocomplete(call: Call) {
  const { world, query } = call;
  const channel = listed(call, query.get('in_channel'));
  const filter = { team: query.get('in_team') ?? '', term: query.get('name') ?? '' };
  const limit = call.number('limit', General.AUTOCOMPLETE_LIMIT_DEFAULT);
  const users = find(world, { ...filter, channel, notInChannel: '' }).slice(0, limit);
  const out_of_channel = channel ? find(world, { ...filter, channel: '', notInChannel: channel }).slice(0, limit) : [];
  return { users, out_of_channel };
}

function userPicture({ world }: Call, userId = ''): Reply {
  const user = world.users.get(userId);
  if (!user) throw notFound('There is no such user.');
  const uploaded = world.pictures.get(userId);
  if (uploaded) return new Reply(uploaded.data, uploaded.type);
  const drawn = user.picture_path ? assetData(user.picture_path) : undefined;
  return new Reply(drawn ?? defaultPicture('avatars', user.username), 'image/png');
}

async function setPicture(call: Call, userId?: string) {
  const { world, body, files } = call;
  const user = own(call, userId);
  const avatar = world.avatars.find(({ id }) => id === body.text('avatar_id'));
  const image = files.find(({ field }) => field === 'image');
  const read = image && (await readPicture(image.data));
  if (image && read) world.pictures.set(user.id, { type: read.type, data: image.data });
  else if (avatar) world.pictures.delete(user.id);
  else throw badRequest('This is no picture that can be read.', 'local.picture');
  user.picture_path = avatar?.picture ?? `users/${user.id}.png`;
  user.last_picture_update = Math.max(world.now(), user.last_picture_update + 1);
  world.touch(user);
  call.emit(userUpdated(user));
  return ok;
}

function removePicture(call: Call, userId?: string) {
  const user = own(call, userId);
  call.world.pictures.delete(user.id);
  // Without a path the app would take the account for a new one.
  user.picture_path = `users/${user.id}.png`;
  user.last_picture_update = 0;
  call.world.touch(user);
  call.emit(userUpdated(user));
  return ok;
}

const readPreference = (userId: string, input: Input): PreferenceRecord => ({
  user_id: userId,
  category: input.text('category'),
  name: input.text('name'),
  value: input.text('value'),
});

function changePreferences(call: Call, userId: string | undefined, remove: boolean) {
  const { id } = own(call, userId);
  const preferences = call.body.records().map((input) => readPreference(id, input));
  for (const preference of preferences) {
    if (remove) call.world.preferencesOf(id).delete(`${preference.category} ${preference.name}`);
    else call.world.setPreference(preference);
  }
  call.emit(preferencesEvent(remove ? 'preferences_deleted' : 'preferences_changed', id, preferences));
  return ok;
}

const existing = (world: World, ids: string[]) => {
  const users = [...new Set(ids)].map((id) => world.users.get(id));
  return users.filter((user) => user !== undefined);
};

export const userRoutes: Routes = {
  'GET /users': (call) => {
    const { world, query } = call;
    const filter = {
      team: query.get('in_team') ?? '',
      channel: listed(call, query.get('in_channel')),
      notInChannel: listed(call, query.get('not_in_channel')),
    };
    return call.cut(find(world, filter));
  },
  'GET /users/{user}': ({ world }, id = '') => {
    const user = world.users.get(id);
    if (!user) throw notFound('There is no such user.');
    return user;
  },
  'PUT /users/{user}/patch': patch,
  'PUT /users/{user}/password': (call, id) => {
    const { world, body } = call;
    const user = own(call, id);
    if (user.id === call.me.id && !world.checkPassword(user.id, body.text('current_password'))) {
      throw badRequest('The present password is not correct.', 'local.wrong_password');
    }
    world.setPassword(user.id, needPassword(body.text('new_password')));
    return ok;
  },
  'POST /users/ids': (call) => {
    const since = call.number('since', 0);
    return existing(call.world, call.body.texts()).filter((user) => user.update_at >= since);
  },
  'POST /users/usernames': ({ world, body }) =>
    existing(
      world,
      body.texts().map((name) => world.usernames.get(name.toLowerCase()) ?? ''),
    ),
  'POST /users/search': (call) => {
    const { world, body } = call;
    return find(world, {
      team: body.text('team_id'),
      channel: listed(call, body.text('in_channel_id')),
      notInChannel: listed(call, body.text('not_in_channel_id')),
      term: body.text('term'),
      inactive: body.flag('allow_inactive'),
    }).slice(0, 100);
  },
  'GET /users/autocomplete': autocomplete,
  'POST /users/status/ids': ({ world, body }) => body.texts().map((id) => world.statusOf(id)),
  'GET /users/{user}/status': ({ world }, id = '') => world.statusOf(id),
  'PUT /users/{user}/status': (call, id = '') => chooseStatus(call, id, call.body.text('status')),
  'GET /users/{user}/sessions': (call, id) => {
    const user = own(call, id);
    const sessions = [...call.world.sessions.values()].filter(({ user_id }) => user_id === user.id);
    return sessions.map(({ id: sessionId, device_id, expires_at }) => ({ id: sessionId, device_id, expires_at }));
  },
  'PUT /users/sessions/device': ({ session, body }) => {
    if (session) session.device_id = body.text('device_id');
    return ok;
  },
  'GET /users/{user}/image': open(userPicture),
  'GET /users/{user}/image/default': open(userPicture),
  'POST /users/{user}/image': setPicture,
  'DELETE /users/{user}/image': removePicture,
  'GET /users/{user}/preferences': (call, id) => [...call.world.preferencesOf(own(call, id).id).values()],
  'PUT /users/{user}/preferences': (call, id) => changePreferences(call, id, false),
  'POST /users/{user}/preferences/delete': (call, id) => changePreferences(call, id, true),
  'GET /bots/{user}': ({ world }, id = '') => {
    const bot = world.users.get(id);
    if (!bot?.is_bot) throw notFound('There is no such bot.');
    return { user_id: bot.id, username: bot.username };
  },
};
