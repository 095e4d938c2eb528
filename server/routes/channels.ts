import { General } from '@/client/constants/general';
import { POST_TYPES } from '@/client/constants/posts';
import type { ChannelMembership, ChannelRecord, Dict } from '@/client/records';
import { badRequest, forbidden, notFound } from '../errors';
import { channelUpdated, memberUpdated } from '../events';
import { type Call, ok, open, Reply, type Routes } from '../http';
import { joinChannel } from '../people';
import { addSystemPost } from '../posts/create';
import { addMember, conversationName, makeChannel } from '../records';
import { isPublic, joinedChannel, needChannel, needTeam, readableChannel } from '../rights';
import { assetData, defaultPicture, readPicture } from '../services/pictures';
import { isAdmin, isGuest, type World } from '../world';

const { DM_CHANNEL, GM_CHANNEL, OPEN_CHANNEL, PRIVATE_CHANNEL, BB_CHANNEL, DEFAULT_CHANNEL } = General;
const isPersonal = (channel: ChannelRecord) => channel.type === DM_CHANNEL || channel.type === GM_CHANNEL;
const byTitle = (a: ChannelRecord, b: ChannelRecord) => (a.display_name < b.display_name ? -1 : 1);

// --- Lists ---

const mine = (world: World, teamId: string, userId: string) =>
  world.channelsOf(userId).filter((channel) => channel.team_id === teamId || channel.team_id === '');

const publicIn = (world: World, teamId = '', archived = false) =>
  [...world.channels.values()]
    .filter((channel) => channel.team_id === teamId && isPublic(channel) && channel.delete_at > 0 === archived)
    .sort(byTitle);

const matching = (channels: ChannelRecord[], term: string) => {
  const wanted = term.trim().toLowerCase();
  return channels.filter((channel) => `${channel.display_name}\n${channel.name}`.toLowerCase().includes(wanted));
};

function joinable({ world, me }: Call, teamId?: string) {
  const channels = publicIn(world, teamId).filter((channel) => !world.isMember(channel.id, me.id));
  const top = (rank: (channel: ChannelRecord) => number) =>
    [...channels].sort((a, b) => rank(b) - rank(a)).slice(0, 10);
  return {
    trending: top((channel) => channel.last_post_at),
    most_active: top((channel) => world.membersOf(channel.id).size + channel.total_msg_count),
  };
}

function named({ world, me, query }: Call, teamId: string, name = ''): ChannelRecord {
  // The names of conversations hold the ids of their people and belong to no team.
  const channel = world.channelNamed(teamId, name) ?? world.channelNamed('', name);
  const gone = channel && channel.delete_at > 0 && query.get('include_deleted') !== 'true';
  if (!channel || gone || (!isPublic(channel) && !world.isMember(channel.id, me.id))) {
    throw notFound('There is no such channel.');
  }
  return channel;
}

function statistics(call: Call, id?: string) {
  const { world } = call;
  const channel = readable(call, id);
  const members = [...world.membersOf(channel.id).values()];
  const posts = world.postsIn(channel.id).filter((post) => post.delete_at === 0);
  const last = posts.at(-1);
  const seen = members.filter((member) => last && member.user_id !== last.user_id && hasSeen(member, last.create_at));
  return {
    channel_id: channel.id,
    member_count: members.length,
    pinnedpost_count: posts.filter((post) => post.is_pinned).length,
    guest_count: members.flatMap(({ user_id }) => world.users.get(user_id) ?? []).filter(isGuest).length,
    last_post_seen_count: seen.length,
  };
}

const hasSeen = (member: ChannelMembership, time: number) => member.last_viewed_at >= time;

/** A public channel with a password may be looked at, though not read, before one joins. */
function readable(call: Call, id?: string): ChannelRecord {
  const channel = needChannel(call.world, id);
  return isPublic(channel) ? channel : readableChannel(call, id);
}

function timezones(call: Call, id?: string): string[] {
  const zones = call.world.memberIds(readable(call, id).id).map((userId) => {
    const zone = call.world.users.get(userId)?.timezone;
    return (zone?.useAutomaticTimezone === 'true' ? zone.automaticTimezone : zone?.manualTimezone) || 'UTC';
  });
  return [...new Set(zones)];
}

// --- Making and changing ---

function needName(world: World, teamId: string, name: string, channel?: ChannelRecord): string {
  if (!/^[a-z0-9][a-z0-9_-]{0,63}$/.test(name)) throw badRequest('The address of a channel has letters and digits.');
  const other = world.channelNamed(teamId, name);
  if (other && other !== channel) {
    throw badRequest('A channel with this address exists already.', 'local.channel_exists');
  }
  return name;
}

function needTitle(title: string): string {
  if (title.trim() === '' || title.length > 64) throw badRequest('The name of a channel has 1 to 64 characters.');
  return title;
}

async function create(call: Call): Promise<ChannelRecord> {
  const { world, me, body } = call;
  const type = body.text('type') || OPEN_CHANNEL;
  if (![OPEN_CHANNEL, PRIVATE_CHANNEL, BB_CHANNEL].some((known) => known === type)) {
    throw badRequest('There is no such kind of channel.');
  }
  const team = needTeam(world, body.text('team_id'));
  if (!world.teamMembersOf(team.id).has(me.id)) throw forbidden('You are not in this team.');
  const name = needName(world, team.id, body.text('name'));
  const display_name = needTitle(body.text('display_name'));
  const picture = call.files.length > 0 ? await needPicture(call) : undefined;
  const channel = makeChannel(world, {
    type,
    name,
    display_name,
    team_id: team.id,
    purpose: body.text('purpose'),
    header: body.text('header'),
    creator_id: me.id,
  });
  setPassword(world, channel, body.text('password'));
  if (picture) setPicture(world, channel, picture);
  const roles = `${General.CHANNEL_USER_ROLE} ${General.CHANNEL_ADMIN_ROLE}`;
  addMember(world, channel, me.id, { roles, scheme_admin: true });
  const ids = { channel_id: channel.id, team_id: team.id };
  call.emit({ event: 'channel_created', data: ids, broadcast: ids, to: [me.id] });
  return channel;
}

/** A password is taken exactly as it was typed, blanks included. */
function setPassword(world: World, channel: ChannelRecord, password: string): void {
  world.setPassword(channel.id, password);
  channel.password_protected = password !== '';
}

async function needPicture({ files }: Call) {
  const data = files.find(({ field }) => field === 'image')?.data;
  const read = data && (await readPicture(data));
  if (!data || !read) throw badRequest('This is no picture that can be read.', 'local.picture');
  return { type: read.type, data };
}

function setPicture(world: World, channel: ChannelRecord, picture: { type: string; data: Buffer }): void {
  world.pictures.set(channel.id, picture);
  channel.image = `channels/${channel.id}-${world.now()}.png`;
}

/** Opens the conversation of these people, or gives the one that they have. */
function converse(call: Call, type: typeof DM_CHANNEL | typeof GM_CHANNEL): ChannelRecord {
  const { world, me, body } = call;
  const ids = body.texts();
  const people = [...new Set(type === GM_CHANNEL ? [...ids, me.id] : ids)].sort();
  const { MIN_USERS_IN_GM, MAX_USERS_IN_GM } = General;
  const fits =
    type === GM_CHANNEL ? people.length >= MIN_USERS_IN_GM && people.length <= MAX_USERS_IN_GM : ids.length === 2;
  if (!fits || !people.includes(me.id) || !people.every((id) => world.users.has(id))) {
    throw badRequest('A conversation needs you and one to seven others.');
  }
  const name = conversationName(type, type === GM_CHANNEL ? people : ids);
  const known = world.channelNamed('', name);
  if (known) return known;
  const usernames = people.map((id) => world.users.get(id)?.username).sort();
  const display_name = type === GM_CHANNEL ? usernames.join(', ') : '';
  const channel = makeChannel(world, { type, name, display_name, creator_id: me.id });
  for (const id of people) addMember(world, channel, id);
  call.emit({ event: 'direct_added', data: {}, broadcast: { channel_id: channel.id }, to: people });
  return channel;
}

const CHANGES = [
  { field: 'header', type: POST_TYPES.HEADER_CHANGE, prop: 'header', text: 'header' },
  { field: 'display_name', type: POST_TYPES.DISPLAYNAME_CHANGE, prop: 'displayname', text: 'display name' },
  { field: 'purpose', type: POST_TYPES.PURPOSE_CHANGE, prop: 'purpose', text: 'purpose' },
] as const;

function patch(call: Call, id?: string): ChannelRecord {
  const { world, me, body } = call;
  const channel = joinedChannel(call, id);
  if (channel.delete_at > 0) {
    throw badRequest('This channel is archived.', 'store.sql_channel.update.archived_channel.app_error');
  }
  const name = body.has('name') ? needName(world, channel.team_id, body.text('name'), channel) : channel.name;
  if (body.has('display_name') && !isPersonal(channel)) needTitle(body.text('display_name'));
  channel.name = name;
  if (body.has('password')) setPassword(world, channel, body.text('password'));
  for (const { field, type, prop, text } of CHANGES) {
    const [before, after] = [channel[field], body.has(field) ? body.text(field) : channel[field]];
    if (before === after) continue;
    channel[field] = after;
    const message = `${me.username} updated the channel ${text} from: ${before} to: ${after}`;
    const props: Dict<string> = { username: me.username, [`old_${prop}`]: before, [`new_${prop}`]: after };
    addSystemPost(world, { channel_id: channel.id, user_id: me.id, type, message, props }, call.emit);
  }
  world.touch(channel);
  call.emit(channelUpdated(world, channel));
  return channel;
}

function archive(call: Call, id?: string) {
  const { world, me } = call;
  const channel = joinedChannel(call, id);
  if (channel.delete_at > 0) {
    throw badRequest('This channel is archived already.', 'api.channel.delete_channel.deleted.app_error');
  }
  if (channel.name === DEFAULT_CHANNEL || isPersonal(channel)) throw forbidden('This channel cannot be archived.');
  const message = `${me.username} archived the channel.`;
  const notice = { type: POST_TYPES.CHANNEL_DELETED, message, props: { username: me.username } };
  addSystemPost(world, { channel_id: channel.id, user_id: me.id, ...notice }, call.emit);
  channel.delete_at = world.now();
  world.touch(channel);
  call.emit({
    event: 'channel_deleted',
    data: { channel_id: channel.id, delete_at: channel.delete_at },
    broadcast: { team_id: channel.team_id },
    to: [...world.teamMembersOf(channel.team_id).keys()],
  });
  return ok;
}

// --- Members ---

function add(call: Call, id?: string): ChannelMembership {
  const { world, me, body } = call;
  const channel = needChannel(world, id);
  const user = world.users.get(body.text('user_id') || me.id);
  if (!user) throw notFound('There is no such user.');
  const invited = world.isMember(channel.id, me.id) || isAdmin(me);
  const inTeam = world.teamMembersOf(channel.team_id).has(user.id);
  if (channel.delete_at > 0 || isPersonal(channel) || !inTeam || (!isPublic(channel) && !invited)) {
    throw forbidden('You cannot join this channel.');
  }
  if (channel.password_protected && !invited && !world.checkPassword(channel.id, body.text('password'))) {
    throw badRequest('The password of the channel is not correct.', 'local.channel_password');
  }
  return joinChannel(call, channel, user);
}

function remove(call: Call, id?: string, userId = '') {
  const { world, me } = call;
  const channel = joinedChannel(call, id);
  const user = world.users.get(userId);
  if (!user || !world.isMember(channel.id, userId)) throw notFound('This person is not in the channel.');
  if (channel.name === DEFAULT_CHANNEL || isPersonal(channel)) throw forbidden('Nobody can leave this channel.');
  const left = user.id === me.id;
  const notice = left
    ? {
        type: POST_TYPES.LEAVE_CHANNEL,
        message: `${user.username} left the channel.`,
        props: { username: user.username },
      }
    : {
        type: POST_TYPES.REMOVE_FROM_CHANNEL,
        message: `${user.username} was removed from the channel.`,
        props: { removedUserId: user.id, removedUsername: user.username },
      };
  world.membersOf(channel.id).delete(user.id);
  addSystemPost(world, { channel_id: channel.id, user_id: me.id, ...notice }, call.emit);
  const data = { user_id: user.id, channel_id: channel.id };
  const others = world.memberIds(channel.id);
  call.emit({ event: 'user_removed', data, broadcast: { channel_id: channel.id }, to: others });
  call.emit({ event: 'user_removed', data, broadcast: { user_id: user.id }, to: [user.id] });
  return ok;
}

function memberOf(call: Call, id?: string, userId = ''): ChannelMembership {
  const member = call.world.membership(readable(call, id).id, userId);
  if (!member) throw notFound('This person is not in the channel.');
  return member;
}

function setNotifyProps(call: Call, id?: string, userId = '') {
  const member = memberOf(call, id, userId);
  if (userId !== call.me.id && !isAdmin(call.me)) throw forbidden();
  const { channel_id: _channel, user_id: _user, ...props } = call.body.textRecord();
  member.notify_props = { ...member.notify_props, ...props };
  member.last_update_at = call.world.now();
  call.emit(memberUpdated(member));
  return ok;
}

function view({ world, me, body, emit }: Call) {
  for (const channel_id of new Set([body.text('channel_id'), body.text('prev_channel_id')])) {
    const channel = world.channels.get(channel_id);
    const member = world.membership(channel_id, me.id);
    if (!channel || !member) continue;
    Object.assign(member, { msg_count: channel.total_msg_count, mention_count: 0, last_viewed_at: world.now() });
    emit({ event: 'channel_viewed', data: { channel_id }, broadcast: { user_id: me.id }, to: [me.id] });
  }
  return ok;
}

export const channelRoutes: Routes = {
  'GET /users/{user}/teams/{team}/channels': ({ world, me }, _user, team = '') => mine(world, team, me.id),
  'GET /users/{user}/teams/{team}/channels/members': ({ world, me }, _user, team = '') =>
    mine(world, team, me.id).map((channel) => world.membership(channel.id, me.id)),
  'GET /users/{user}/teams/{team}/channels/joinable': (call, _user, team) => joinable(call, team),
  'GET /teams/{team}/channels': (call, team) => call.cut(publicIn(call.world, team)),
  'GET /teams/{team}/channels/deleted': (call, team) => call.cut(publicIn(call.world, team, true)),
  'GET /teams/{team}/channels/search_autocomplete': ({ world, me, query }, team = '') => {
    const own = mine(world, team, me.id).filter((channel) => !isPublic(channel) && channel.delete_at === 0);
    return matching([...publicIn(world, team), ...own], query.get('name') ?? '');
  },
  'POST /teams/{team}/channels/search': ({ world, body }, team) => matching(publicIn(world, team), body.text('term')),
  'POST /teams/{team}/channels/search_archived': ({ world, body }, team) =>
    matching(publicIn(world, team, true), body.text('term')),
  'GET /teams/{team}/channels/name/:name': (call, team = '', name = '') => named(call, team, name),
  'GET /teams/name/:team/channels/name/:name': (call, team = '', name = '') =>
    named(call, call.world.teamNamed(team)?.id ?? '-', name),
  'GET /channels/{channel}': readable,
  'GET /channels/{channel}/stats': statistics,
  'GET /channels/{channel}/timezones': timezones,
  'GET /channels/{channel}/members': (call, id) => call.cut([...call.world.membersOf(readable(call, id).id).values()]),
  'GET /channels/{channel}/members/{user}': memberOf,
  'POST /channels': create,
  'POST /channels/direct': (call) => converse(call, DM_CHANNEL),
  'POST /channels/group': (call) => converse(call, GM_CHANNEL),
  'PUT /channels/{channel}/patch': patch,
  'DELETE /channels/{channel}': archive,
  'GET /channels/{channel}/image': open(({ world }, id) => {
    const channel = needChannel(world, id);
    const uploaded = world.pictures.get(channel.id);
    if (uploaded) return new Reply(uploaded.data, uploaded.type);
    const drawn = assetData(`channels/${channel.name}.png`);
    return new Reply(drawn ?? defaultPicture('channels', channel.name), 'image/png');
  }),
  'POST /channels/{channel}/image': async (call, id) => {
    const channel = joinedChannel(call, id);
    setPicture(call.world, channel, await needPicture(call));
    call.world.touch(channel);
    call.emit(channelUpdated(call.world, channel));
    return ok;
  },
  'POST /channels/{channel}/members': add,
  'DELETE /channels/{channel}/members/{user}': remove,
  'PUT /channels/{channel}/members/{user}/notify_props': setNotifyProps,
  'POST /channels/members/{user}/view': (call) => view(call),
};
