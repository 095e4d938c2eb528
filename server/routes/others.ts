import { notFound } from '../errors';
import { type Call, ok, open, Reply, type Routes } from '../http';
import { sid } from '../ids';
import { industries, occupations, rolesNamed } from '../seed/lists';
import { quizName } from '../seed/texts';
import { commandsOf, execute, submitDialog } from '../services/integrations';
import { picture } from '../services/pictures';
import type { World } from '../world';

const PNG = 'image/png';
/** Everybody owns this pack from the start. */
const OFFICE = sid('pack', 'office');
const emojisWith = (world: World, term: string) => {
  const wanted = term.toLowerCase().replace(/:/g, '');
  return world.emojis.filter(({ name }) => name.includes(wanted));
};

function readNotification({ world, me, emit }: Call, id?: string) {
  const notification = world.notifications.find((one) => one.id === id && one.user_id === me.id);
  if (!notification) throw notFound('This notice does not exist any more.');
  // The app shows the time of the last change as that of the event, so reading must not move it.
  notification.is_read = true;
  emit({ event: 'notification_updated', data: { notification }, broadcast: { user_id: me.id }, to: [me.id] });
  return notification;
}

const timezones = Intl.supportedValuesOf('timeZone');

export const otherRoutes: Routes = {
  'GET /system/ping': open(() => ok),
  'GET /system/timezones': open(() => ['UTC', ...timezones.filter((zone) => zone !== 'UTC')]),
  'GET /config/client': open(({ world }) => world.config),
  'GET /data_retention/policy': ({ world }) => ({
    message_deletion_enabled: world.config.DataRetentionEnableMessageDeletion === 'true',
    message_retention_cutoff: 0,
  }),
  'POST /logs': () => ok,
  'POST /roles/names': ({ body }) => rolesNamed(body.texts()),
  'GET /users/{user}/oauth/apps/implicit': ({ world, address }) => [
    {
      id: 'quiz'.padEnd(26, 'x'),
      name: quizName,
      description: String(world.now() + 24 * 3600 * 1000),
      callback_urls: [`${address}/pages/quiz.html`],
    },
  ],

  'GET /industries': () => industries,
  'GET /occupations': () => occupations,

  'GET /emoji': (call) => call.cut(call.world.emojis),
  'GET /emoji/autocomplete': ({ world, query }) => emojisWith(world, query.get('name') ?? ''),
  'POST /emoji/search': ({ world, body }) => emojisWith(world, body.text('term')),
  'GET /emoji/name/:name': ({ world }, name) => {
    const emoji = world.emojis.find((one) => one.name === name);
    if (!emoji) throw notFound('There is no such emoji.');
    return emoji;
  },
  'GET /emoji/{emoji}/image': open(({ world }, id) => {
    const emoji = world.emojis.find((one) => one.id === id);
    if (!emoji) throw notFound('There is no such emoji.');
    return new Reply(picture(`emoji/${emoji.name}.png`), PNG);
  }),

  'GET /stickers': (call) => {
    const owned = call.world.ownedPacks.get(call.me.id);
    const stickers = call.world.stickers.map((sticker) =>
      sticker.pack_id === OFFICE || owned?.has(sticker.pack_id) ? { ...sticker, user_id: call.me.id } : sticker,
    );
    return call.cut(stickers);
  },
  'POST /sticker_packs/{pack}': ({ world, me }, id = '') => {
    if (!world.stickers.some((sticker) => sticker.pack_id === id)) throw notFound('There are no such stickers.');
    world.ownedPacks.set(me.id, new Set([...(world.ownedPacks.get(me.id) ?? []), id]));
    return ok;
  },
  'GET /stickers/{sticker}/image': open(({ world }, id = '') => {
    const name = world.stickerNames.get(id);
    if (!name) throw notFound('There is no such sticker.');
    return new Reply(picture(`stickers/${name}.png`), PNG);
  }),
  'GET /avatars': ({ world }) => world.avatars.map(({ id }) => ({ id })),
  'GET /avatars/{avatar}': open(({ world }, id) => {
    const avatar = world.avatars.find((one) => one.id === id);
    if (!avatar) throw notFound('There is no such picture.');
    return new Reply(picture(avatar.picture), PNG);
  }),

  'GET /notifications': (call) =>
    call.cut(
      call.world.notifications
        .filter(({ user_id }) => user_id === call.me.id)
        .sort((a, b) => b.create_at - a.create_at),
    ),
  'POST /notifications/{note}/read': readNotification,

  'GET /teams/{team}/commands/autocomplete': (call, id = '') => call.cut(commandsOf(id)),
  'POST /commands/execute': execute,
  'POST /actions/dialogs/submit': submitDialog,
};
