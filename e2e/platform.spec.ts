import type { JSHandle, Page } from '@playwright/test';
import { sid } from '../server/ids';
import type { FilesModule } from '../src/platform/files/types';
import type { HttpModule } from '../src/platform/http/types';
import type { StorageModule } from '../src/platform/storage/types';
import { expect, test } from './fixtures';

type Platform = { http: HttpModule; files: FilesModule; storage: StorageModule };

/** The platform layer of a page, with anna's session. */
async function openPlatform(app: Page): Promise<JSHandle<Platform>> {
  await app.waitForFunction('globalThis.platformTesting?.files');
  const platform: JSHandle<Platform> = await app.evaluateHandle('platformTesting');
  await platform.evaluate(
    ({ http }, token) => {
      http.setSession(() => ({ serverUrl: location.origin, token }));
    },
    sid('toke', 'anna'),
  );
  return platform;
}

test('the session goes to its own server and to no other', async ({ app }) => {
  const platform = await openPlatform(app);
  const statuses = await platform.evaluate(async ({ http }) => {
    await http.clearCookies();
    const send = http.createFetch({ timeout: 5000 });
    const own = `${location.origin}/api/v4/users/me`;
    // The same server under its other name counts as a foreign one.
    const other = own.replace('localhost', '127.0.0.1');
    const headers = http.sessionHeaders(own);
    const answers = await Promise.all([own, other].map((url) => send(url, { headers })));
    return answers.map((answer) => answer.status);
  });
  expect(statuses).toEqual([200, 401]);
});

test('an answer tells its way and can be read twice; a late one counts as none', async ({ app, server }) => {
  await server.delay({ method: 'GET', path: '/system/ping', ms: 2000 });
  const platform = await openPlatform(app);
  const seen = await platform.evaluate(async ({ http }) => {
    const send = http.createFetch({ timeout: 300 });
    const moved = await send(`${location.origin}/go/mentors`, { timeout: 5000 });
    const failedParse = await moved.json().catch((error: Error) => error.name);
    const late = await send(`${location.origin}/api/v4/system/ping`).catch((error: Error) => error);
    return {
      redirects: moved.redirects.map((url) => url.slice(location.origin.length)),
      failedParse,
      text: (await moved.text()).includes('<html'),
      late: late instanceof Error && [late.name, late.message, late.stack?.includes('TypeError: Failed to fetch')],
    };
  });
  expect(seen).toEqual({
    redirects: ['/go/mentors', '/pages/articles/mentors.html'],
    failedParse: 'SyntaxError',
    text: true,
    late: ['TypeError', 'Network request failed', true],
  });
});

test('a file goes to the server and comes back under its own name', async ({ app }) => {
  const platform = await openPlatform(app);
  const result = await platform.evaluate(
    async ({ http, files }, channel) => {
      const form = new http.Form();
      const name = encodeURIComponent('Bücher "neu".txt');
      form.append('channel_id', channel);
      form.append('client_ids', 'one');
      form.append('files', {
        uri: 'data:text/plain,hello',
        name: `${name}"; filename*="utf-8''${name}`,
        type: 'text/plain',
      });
      const url = `${location.origin}/api/v4/files`;
      const answer = await files.upload({ url, method: 'post', headers: {}, form }).promise;
      const [info] = (await answer.json()).file_infos;

      const path = `${files.cacheDir}/test/${files.safeFileName(info.name)}`;
      const { promise, onProgress } = files.download({ url: `${url}/${info.id}`, path });
      let done = 0;
      onProgress((bytes) => {
        done = bytes;
      });
      await promise;
      const missing = files.download({ url: `${url}/unknown`, path: `${files.cacheDir}/test/none` }).promise;
      return {
        name: info.name,
        text: await files.readText(`file://${path}`),
        done,
        missing: await missing.catch((error) => error.code),
        left: (await files.list(`${files.cacheDir}/test`)).length,
        outside: await files.readText('/cache/../secret').catch((error) => error.code),
      };
    },
    sid('chan', 'commons general'),
  );
  expect(result).toEqual({
    name: 'Bücher "neu".txt',
    text: 'hello',
    done: 5,
    missing: 'status',
    left: 1,
    outside: 'refused',
  });
});

test('a login lies encrypted, and signing out in one page signs out the others', async ({ app, context }) => {
  const platform = await openPlatform(app);
  const found = await platform.evaluate(async ({ storage }) => {
    await storage.credentials.set('https://server.example', 'device,user', 'open-sesame');
    const login = await storage.credentials.get('https://server.example');
    const finished = <T>(request: IDBRequest<T>) =>
      new Promise<T>((resolve, reject) => {
        request.onsuccess = () => resolve(request.result);
        request.onerror = () => reject(request.error);
      });
    let bytes = '';
    for (const { name = '' } of await indexedDB.databases()) {
      const database = await finished(indexedDB.open(name));
      for (const store of database.objectStoreNames) {
        for (const record of await finished(database.transaction(store).objectStore(store).getAll())) {
          if (record?.data) bytes += new TextDecoder('latin1').decode(record.data);
        }
      }
      database.close();
    }
    return { login, encrypted: bytes.length > 0 && !bytes.includes('sesame') && !bytes.includes('device,user') };
  });
  expect(found).toEqual({ login: { username: 'device,user', password: 'open-sesame' }, encrypted: true });

  const other = await context.newPage();
  await other.goto('/');
  const otherPlatform = await openPlatform(other);
  await otherPlatform.evaluate(({ storage }) => storage.credentials.get('https://server.example'));
  const reloaded = other.waitForEvent('load');
  await platform.evaluate(({ storage }) => storage.credentials.remove('https://server.example'));
  await reloaded;
  const left = await (await openPlatform(other)).evaluate(({ storage }) =>
    storage.credentials.get('https://server.example'),
  );
  expect(left).toBeNull();
});
