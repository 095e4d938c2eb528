import type { Dict, UserStatus } from '@/client/records';
import { badRequest, notFound } from '../errors';
import { type Call, ok, open, Router, type Routes } from '../http';
import { Input } from '../input';
import { fill } from '../seed/fill';
import type { LocalServer } from '../server';
import type { World } from '../world';

/** People are named by their user name, everything else by its id. */
const userId = (world: World, name: string): string => {
  const user = world.users.get(name) ?? world.userNamed(name);
  if (!user) throw notFound(`There is no user "${name}".`);
  return user.id;
};

function audience(world: World, to: Input): string[] | 'all' {
  if (to.value === 'all' || to.has('all')) return 'all';
  if (to.has('user')) return [userId(world, to.text('user'))];
  if (to.has('channel')) return world.memberIds(to.text('channel'));
  if (to.has('team')) return [...world.teamMembersOf(to.text('team')).keys()];
  throw badRequest('"to" names a user, a channel, a team or all.');
}

function record(world: World, kind: string, id: string): object {
  const lists: Dict<Map<string, object> | object[]> = {
    user: world.users,
    team: world.teams,
    chan: world.channels,
    post: world.posts,
    file: world.files,
    pack: world.stickers,
    stic: world.stickers,
    emoj: world.emojis,
    avat: world.avatars,
    note: world.notifications,
    revi: world.reviews,
    toke: world.sessions,
    survey: world.surveys,
  };
  const list = Object.hasOwn(lists, kind) ? lists[kind] : undefined;
  const key = kind === 'pack' ? 'pack_id' : 'id';
  const found = list instanceof Map ? list.get(id) : list?.find((one) => new Input(one).text(key) === id);
  if (!found) throw notFound(`There is no record "${kind}" with this id.`);
  return found;
}

const STATUSES: readonly unknown[] = ['online', 'away', 'dnd', 'offline', 'ooo'];
const isStatus = (value: unknown): value is UserStatus => STATUSES.includes(value);

/** Merges fields into a record. Nobody is told, as if the record had always been so. */
function change({ world, body }: Call, kind = '', id = '') {
  const stored = record(world, kind, id);
  const { password, mfa_code, username, status, ...fields } = body.record();
  Object.assign(stored, fields);
  const user = world.users.get(id);
  const channel = world.channels.get(id);
  if (typeof password === 'string') world.setPassword(id, password);
  if (typeof password === 'string' && channel) channel.password_protected = password !== '';
  if (typeof mfa_code === 'string') world.mfaCodes.set(id, mfa_code);
  if (typeof username === 'string' && user) world.rename(user, username);
  if (isStatus(status) && user) world.statuses.set(id, { user_id: id, status, manual: true });
  return stored;
}

export function controlRoutes(server: LocalServer): Router {
  const routes: Routes = {
    'POST /__test/reset': ({ body }) => server.reset(body.number('now')),
    'POST /__test/fail': ({ body }) => server.rules.fail(body),
    'POST /__test/delay': ({ body }) => server.rules.delay(body),
    'POST /__test/fill': ({ world, body }) => fill(world, body),
    'POST /__test/socket': ({ world, body }) => {
      const user = userId(world, body.text('user'));
      const action = body.text('do');
      if (!['drop', 'refuse', 'accept'].includes(action)) throw badRequest('"do" is drop, refuse or accept.');
      if (action !== 'drop') server.hub.refuse(user, action === 'refuse');
      if (action !== 'accept') server.hub.drop(user);
    },
    'POST /__test/event': ({ world, body, emit }) => {
      const to = new Input(body.field('to'));
      emit({
        event: body.text('event'),
        data: body.record('data'),
        broadcast: body.textRecord('broadcast'),
        to: audience(world, to),
      });
    },
    'GET /__test/mail': ({ world, query }) => {
      const to = query.get('to');
      return world.mails.filter((mail) => to === null || mail.to === to.toLowerCase());
    },
    'PUT /__test/config': ({ world, body, emit }) => {
      const { 'X-Version-Id': version, ...changes } = body.record();
      if (typeof version === 'string') world.version = version;
      for (const [key, value] of Object.entries(changes)) {
        if (value === null) delete world.config[key];
        else world.config[key] = String(value);
      }
      emit({ event: 'config_changed', data: { config: { ...world.config } }, to: 'all' });
    },
    'PUT /__test/app-config': ({ body }) => {
      Object.assign(server.appConfig, body.record());
    },
    'GET /__test/record/:kind/:id': ({ world }, kind = '', id = '') => record(world, kind, id),
    'PUT /__test/record/:kind/:id': change,
  };
  const opened = Object.entries(routes).map(([path, handler]) => {
    const run = typeof handler === 'function' ? handler : handler.open;
    return [path, open((call, ...params) => run(call, ...params) ?? ok)];
  });
  return new Router(Object.fromEntries(opened));
}
