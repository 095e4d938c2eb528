import fs from 'node:fs';
import vm from 'node:vm';
import { sid } from '../../server/ids';
import { bulletins, channels, PASSWORD } from '../../server/seed/texts';
import { type StartedServer, startServer } from '../../server/test-client';
import texts from '../i18n/catalogues/mn.json';
import { launch } from '../testing/phone/launch';
import { phone } from '../testing/phone/phone';

// Not the phone's, which fails without a connection.
const fetch: typeof globalThis.fetch = vm.runInThisContext('fetch');
const talk = sid('chan', 'dm anna ben');

let server: StartedServer | undefined;
let app: ReturnType<typeof launch>;

beforeAll(async () => {
  server = await startServer();
  process.env.EXPO_PUBLIC_BREVLO_CONFIG = JSON.stringify({ DefaultServerUrl: server.url });
  // The app draws by itself; these reminders are for tests that draw.
  const { error } = console;
  jest.spyOn(console, 'error').mockImplementation((...words) => {
    if (!/act\(/.test(String(words[0]))) error(...words);
  });
  // On a busy machine the server takes its time.
}, 60_000);
afterEach(() => {
  app?.kill();
  fs.rmSync(phone.folder, { recursive: true, force: true });
});
afterAll(() => server?.stop());

async function ben(method: string, route: string, body?: object) {
  const answer = await fetch(`${server?.url}/__test/as/ben/api/v4${route}`, { method, body: JSON.stringify(body) });
  return answer.json();
}

const benWrites = (message: string) => ben('POST', '/posts', { channel_id: talk, message });

async function openTalk(): Promise<void> {
  await app.press(app.find('open-chat'));
  await app.press(app.see('ben', 'conversations'));
}

async function writeBulletin(): Promise<void> {
  await app.press(app.find('create-bulletin'));
  await app.press(app.find('topic-careers'));
  await app.see('Career Talk', 'topic-picker');
}

async function write(text: string): Promise<void> {
  await app.enter(app.find('message-input'), text);
  await app.press(app.find('send-message'));
  await app.see(text);
}

const setZone = (manualTimezone: string) =>
  fetch(`${server?.url}/__test/as/anna/api/v4/users/me/patch`, {
    method: 'PUT',
    body: JSON.stringify({ timezone: { useAutomaticTimezone: 'false', manualTimezone } }),
  });

test('a person uses the app on a phone for a day', async () => {
  await setZone('Asia/Calcutta');
  app = launch();
  await app.press(app.findRole('link', texts['mobile.routes.login']));
  expect(app.textsInOtherFonts()).toEqual([]);
  await app.enter(app.field(texts['login.email']), 'anna@post.example');
  await app.enter(app.field(texts['login.password']), PASSWORD);
  await app.press(app.findRole('button', texts['mobile.routes.login.log_me_in']));

  await app.press(app.see(bulletins['first-week']?.title ?? ''));
  await app.find('comment-input');
  expect(app.textsInOtherFonts()).toEqual([]);
  expect(phone.barStyle).toBe('dark-content');
  await app.back();

  // In the evening the phone turns dark, and no screen that is open now has a bar of its own.
  const { NativeThemeFollower }: typeof import('@/shell/device/theme-follower') =
    require('@/shell/device/theme-follower');
  await app.act(async () => NativeThemeFollower.setThemeForUser('dark'));
  await app.until('a light clock', async () => phone.barStyle === 'light-content');

  await openTalk();
  await write('Hello from the phone');
  await benWrites('Hello from Ben');
  await app.see('Hello from Ben');
  await app.fling('post-list', 500, 900);
  await benWrites('How are you?');
  await app.see('How are you?');
  await app.fling('post-list', 90, 0);
  await app.until('that Anna has read it', async () => {
    const { msg_count } = await ben('GET', `/channels/${talk}/members/${sid('user', 'anna')}`);
    return msg_count === (await ben('GET', `/channels/${talk}`)).total_msg_count;
  });
  expect(app.texts()).not.toContain('Invalid Date');

  const { alert }: typeof import('@/platform/alert') = require('@/platform/alert');
  alert('Are you sure?', undefined, [{ text: 'No' }, { text: 'Yes', onPress: () => alert('Then it is done') }]);
  await app.closeWindow();
  phone.link = `${server?.url}/commons/channels/random`;
  await app.openWindow();
  await app.answer('Are you sure?', 'Yes');
  await app.answer('Then it is done', 'OK');
  await app.see(channels.random?.title ?? '', 'screen-Channel');
  await app.push({ type: 'message', channel_name: 'ben', message: 'Do you hear me?' });
  await app.see('Do you hear me?');

  await app.closeWindow();
  const { id: question } = await benWrites('Are you there?');
  await app.tap({ type: 'message', channel_id: talk, post_id: question, message: 'ben: Are you there?' });
  await app.openWindow();
  await app.see('Are you there?', 'screen-BulletinDetail');
  await app.back();
  await openTalk();

  fs.copyFileSync('assets/images/launcher.png', phone.picture);
  await app.press(app.find('attach'));
  await app.find('draft-file');
  await app.gone(/^\d+%$/);
  await write('This is me');
  await app.until('the picture at Ben', async () => {
    const { order, posts } = await ben('GET', `/channels/${talk}/posts`);
    return posts[order[0]].file_ids?.length === 1;
  });

  await app.setOnline(false);
  await benWrites('Written while the phone was in a tunnel');
  await app.setOnline(true);
  await app.see('Written while the phone was in a tunnel');

  app.kill();
  const { id } = await benWrites('Are you awake?');
  phone.tap({ type: 'message', channel_id: talk, post_id: id, message: 'ben: Are you awake?' });
  app = launch();
  await app.see('Are you awake?');
  await app.back();

  app.kill();
  app = launch();
  await openTalk();
  await app.see('Hello from Ben');

  await app.back();
  await app.back();
  await writeBulletin();
  await app.enter(app.find('bulletin-title'), 'My new desk');
  await app.share([{ value: 'File: the plan is in the drawer', shareType: 'text', mimeType: 'text/plain' }]);
  await app.until('the shared text', async () => {
    const { props } = await app.find('share-text');
    return props.value === 'File: the plan is in the drawer';
  });
  await app.press(app.find('share-post'));
  await app.enter(app.find('bulletin-body'), 'It stands at the window.');
  await app.press(app.find('image-picture-regular'));
  await app.until('what was written on the disk', async () => phone.hasStored('It stands at the window.'));

  app.kill();
  fs.mkdirSync(`${phone.folder}/cache`, { recursive: true });
  const shared = `${phone.folder}/cache/shared 1.png`;
  fs.copyFileSync('assets/images/launcher.png', shared);
  phone.shared = [{ value: `file://${shared}`, shareType: 'image', mimeType: 'image/png' }];
  app = launch();
  await app.find('shared-file');
  await app.enter(app.find('share-text'), 'Shared from the gallery');
  await app.press(app.find('share-post'));
  await app.until('the shared picture at Ben', async () => {
    const { order, posts } = await ben('GET', `/channels/${talk}/posts`);
    const { message, file_ids } = posts[order[0]];
    return message === 'Shared from the gallery' && file_ids?.length === 1;
  });
  expect(phone.shared).toEqual([]);

  app.kill();
  app = launch();
  await writeBulletin();
  await app.find('draft-file');
  await app.gone(/^\d+%$/);
  await app.press(app.find('bulletin-post'));
  await app.until('the bulletin at Ben', async () => {
    const { order, posts } = await ben('GET', `/channels/${sid('chan', 'commons careers')}/posts`);
    const { title, message, file_ids } = posts[order[0]];
    return title === 'My new desk' && message === 'It stands at the window.' && file_ids?.length === 1;
  });
  await openTalk();
  await app.see('Shared from the gallery');

  const { getStore }: typeof import('@/common/store-holder') = require('@/common/store-holder');
  const { logout }: typeof import('@/shell/session/session') = require('@/shell/session/session');
  await app.act(async () => getStore().dispatch(logout()));
  await app.field(texts['login.email']);
  expect([...phone.keychain.keys()].filter((key) => key.startsWith('login'))).toEqual([]);
  expect([...phone.missing]).toEqual([]);
}, 180_000);
