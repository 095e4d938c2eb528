/*
 * Builds the teams and channels and puts the seeded accounts into them: first the commons, then
 * the company teams and circles, the channels of the commons and last those of the companies. It
 * must run after seedPeople, since the staff of a company is read from the stored accounts. Ids
 * are derived from names through sid, so a person, team or channel can be addressed without
 * passing its record around.
 */
import { General } from '@/client/constants/general';
import type { ChannelRecord, TeamRecord } from '@/client/records';
import { sid } from '../ids';
import { addMember, conversationName, makeChannel } from '../records';
import type { World } from '../world';
import { crowd } from './people';
import { channels, circle, club, names, teams } from './texts';
import { DAY } from './write';

const COMPANIES = ['brindlow', 'oskelle', 'quillmere', 'tarnvik', 'vessaly'];
/**
 * Turns a loop index into a two-digit number: 0 gives 01 and 59 gives 60.
 */
const two = (index: number) => String(index + 1).padStart(2, '0');

/**
 * Without an entry in the texts the name serves as title. Fields from the caller are spread last
 * and replace the defaults, as the title and description of a circle do.
 */
function seedTeam(world: World, name: string, fields: Partial<TeamRecord> = {}): void {
  const text = teams[name];
  const start = world.now() - 400 * DAY;
  const id = sid('team', name);
  world.teams.set(id, {
    id,
    name,
    display_name: text?.title ?? name,
    description: text?.description ?? '',
    type: General.GLOBAL_TEAM,
    allow_open_invite: true,
    create_at: start,
    update_at: start,
    delete_at: 0,
    last_team_icon_update: 0,
    scheme_id: '',
    category: '',
    props: {},
    ...fields,
  });
}

/**
 * Whoever is missing here is a plain user. Several roles are parted by a space, and each gets the
 * place in front: hugo becomes 'team_user team_admin' in a team, pelle 'channel_basic' in a
 * channel.
 */
const roleOf: Record<string, string> = { guest: 'guest', pelle: 'basic', hugo: 'user admin' };
/** The names of somebody's roles in a team or a channel. */
const roles = (place: 'team' | 'channel', username: string) =>
  (roleOf[username] ?? 'user')
    .split(' ')
    .map((role) => `${place}_${role}`)
    .join(' ');

function joinTeam(world: World, team: string, usernames: string[]): void {
  const team_id = sid('team', team);
  for (const username of usernames) {
    const user_id = sid('user', username);
    const flags = { delete_at: 0, scheme_user: username !== 'guest', scheme_admin: username === 'hugo' };
    world.teamMembersOf(team_id).set(user_id, { team_id, user_id, roles: roles('team', username), ...flags });
  }
}

/**
 * The id comes from team and name together, so 'commons general' and 'tarnvik general' are two
 * channels. The posts name their channel with this same pair, so a change to the format has to be
 * made there too.
 */
function seedChannel(
  world: World,
  team: string,
  name: string,
  type: string,
  members: string[],
  fields: Partial<ChannelRecord> = {},
): ChannelRecord {
  const text = channels[name];
  const start = world.now() - 399 * DAY;
  const channel = makeChannel(world, {
    id: sid('chan', `${team} ${name}`),
    team_id: sid('team', team),
    type,
    name,
    display_name: text?.title ?? name,
    purpose: text?.purpose ?? '',
    header: text?.header ?? '',
    tags: text?.tags ?? '',
    creator_id: sid('user', 'hugo'),
    create_at: start,
    update_at: start,
    ...fields,
  });
  for (const username of members) {
    const membership = { roles: roles('channel', username), scheme_admin: username === 'hugo' };
    addMember(world, channel, sid('user', username), membership);
  }
  return channel;
}

/**
 * The order of the names is part of the id: 'dm anna ben' and 'dm ben anna' would be different
 * channels. Two names make a direct channel, even if both are the same person, and three or more
 * make a group.
 */
export function seedDirect(world: World, usernames: string[]): ChannelRecord {
  const ids = usernames.map((username) => sid('user', username));
  const group = usernames.length > 2;
  const kind = group ? 'gm' : 'dm';
  const type = group ? General.GM_CHANNEL : General.DM_CHANNEL;
  const channel = makeChannel(world, {
    id: sid('chan', `${kind} ${usernames.join(' ')}`),
    type,
    name: conversationName(type, ids),
    display_name: group ? usernames.join(', ') : '',
    creator_id: ids[0],
  });
  for (const id of ids) addMember(world, channel, id);
  return channel;
}

export function seedPlaces(world: World): void {
  // jonas has an account but joins no team or channel here; one of the sample posts tells of his
  // leaving.
  const people = Object.keys(names).filter((username) => username !== 'jonas');
  const everybody = [...people, ...crowd];
  const withoutAnna = people.filter((username) => username !== 'anna');
  const now = world.now();

  seedTeam(world, 'commons', { last_team_icon_update: now });
  joinTeam(world, 'commons', everybody);
  for (const name of COMPANIES) {
    const props = { founded_year: '1998', size: '51-200', type: 'Private' };
    const fields = { type: General.COMPANY_TEAM, category: 'company', last_team_icon_update: now, props };
    seedTeam(world, name, fields);
  }
  for (let index = 0; index < 60; index += 1) {
    const { title, description } = circle(two(index));
    seedTeam(world, `circle${two(index)}`, { display_name: title, description });
  }
  seedTeam(world, 'inner-circle', { allow_open_invite: false });
  seedTeam(world, 'old-circle', { delete_at: now });

  const { OPEN_CHANNEL, PRIVATE_CHANNEL, BB_CHANNEL } = General;
  seedChannel(world, 'commons', 'general', OPEN_CHANNEL, everybody);
  seedChannel(world, 'commons', 'random', OPEN_CHANNEL, everybody);
  const cafeteria = seedChannel(world, 'commons', 'cafeteria', OPEN_CHANNEL, people);
  // The membership exists only once seedChannel has added it. The other settings in notify_props
  // are kept.
  const muted = world.membership(cafeteria.id, sid('user', 'anna'));
  if (muted) muted.notify_props = { ...muted.notify_props, mark_unread: 'mention' };
  seedChannel(world, 'commons', 'old-lobby', OPEN_CHANNEL, people, { delete_at: now });
  seedChannel(world, 'commons', 'samples', OPEN_CHANNEL, people);
  seedChannel(world, 'commons', 'bulletin', BB_CHANNEL, everybody);
  for (const name of ['careers', 'pay', 'remote', 'reviews']) {
    seedChannel(world, 'commons', name, BB_CHANNEL, people, { image: `channels/${name}.png` });
  }
  seedChannel(world, 'commons', 'nightshift', BB_CHANNEL, withoutAnna, { image: 'channels/nightshift.png' });
  seedChannel(world, 'commons', 'hiring-desk', PRIVATE_CHANNEL, ['anna', 'ben', 'hugo']);
  seedChannel(world, 'commons', 'board-room', PRIVATE_CHANNEL, ['hugo']);
  seedChannel(world, 'commons', 'photo-club', OPEN_CHANNEL, ['hugo', 'carl']);
  const mentors = seedChannel(world, 'commons', 'mentors', OPEN_CHANNEL, ['hugo'], { password_protected: true });
  // The password is kept under the id of the channel, through the same call that sets those of
  // accounts.
  world.setPassword(mentors.id, 'lantern');
  for (let index = 0; index < 50; index += 1) {
    const { title, purpose } = club(two(index));
    seedChannel(world, 'commons', `club${two(index)}`, OPEN_CHANNEL, ['hugo'], { display_name: title, purpose });
  }

  // Staff are the people whose props carry the team id set by seedPeople, such as anna and ben for
  // tarnvik. A company without staff still gets its channels, just with no members.
  for (const company of COMPANIES) {
    const staff = people.filter((username) => {
      return world.userNamed(username)?.props.team_id === sid('team', company);
    });
    joinTeam(world, company, staff);
    const title = teams[company]?.title ?? company;
    for (const name of company === 'tarnvik' ? ['general', 'random'] : ['general']) {
      // Its people have those of the commons in the same list.
      const fields = { display_name: `${title} ${channels[name]?.title}`, purpose: `For the people of ${title}` };
      seedChannel(world, company, name, OPEN_CHANNEL, staff, fields);
    }
    seedChannel(world, company, 'bulletin', BB_CHANNEL, staff, { display_name: title });
  }
}
