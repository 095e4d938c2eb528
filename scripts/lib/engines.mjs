import fs from 'node:fs';
import net from 'node:net';
import os from 'node:os';
import path from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { start } from './run.mjs';

/** The codes that both protocols have for keys without a letter. */
const KEYS = { Tab: '\uE004', Enter: '\uE007' };

/** What a person does to a page, whatever the protocol of its browser is. */
function makePage({ act, ...page }) {
  const type = (text) =>
    act(
      'key',
      [...text].flatMap((value) => [
        { type: 'keyDown', value },
        { type: 'keyUp', value },
      ]),
    );
  return {
    ...page,
    type,
    press: (key) => type(KEYS[key]),
    click: (x, y) =>
      act('pointer', [
        { type: 'pointerMove', x: Math.round(x), y: Math.round(y) },
        { type: 'pointerDown', button: 0 },
        { type: 'pointerUp', button: 0 },
      ]),
  };
}

/** Waits for the line in which a program tells where it can be reached. */
const readAddress = (stream, pattern) =>
  new Promise((resolve, reject) => {
    let text = '';
    stream.on('data', (data) => {
      text += data;
      const address = pattern.exec(text)?.[1];
      if (address) resolve(address);
    });
    stream.once('end', () => reject(new Error(`The browser did not start: ${text}`)));
  });

/** A page of Firefox at the size of a phone. `run` calls a function in it, which can use nothing of this program. */
export async function openFirefox() {
  // Loaded here, since this file is read before the packages are installed.
  const { WebSocket } = await import('ws');
  const profile = fs.mkdtempSync(path.join(os.tmpdir(), 'brevlo-firefox-'));
  const args = ['--headless', '--no-remote', '--profile', profile, '--remote-debugging-port=0'];
  const browser = start('firefox-esr', args, { stdio: ['ignore', 'ignore', 'pipe'] });
  const socket = new WebSocket(`${await readAddress(browser.stderr, /BiDi listening on (ws:\S+)/)}/session`);
  await new Promise((resolve, reject) => socket.once('open', resolve).once('error', reject));

  const waiting = new Map();
  socket.on('message', (data) => {
    const { id, result, message } = JSON.parse(data);
    const { resolve, reject } = waiting.get(id) ?? {};
    waiting.delete(id);
    if (result) resolve?.(result);
    else reject?.(new Error(message));
  });
  let lastId = 0;
  const send = (method, params) =>
    new Promise((resolve, reject) => {
      lastId += 1;
      waiting.set(lastId, { resolve, reject });
      socket.send(JSON.stringify({ id: lastId, method, params }));
    });

  await send('session.new', { capabilities: {} });
  const { contexts } = await send('browsingContext.getTree', {});
  const { context } = contexts[0];
  await send('browsingContext.setViewport', { context, viewport: { width: 390, height: 844 } });
  return makePage({
    goto: (url) => send('browsingContext.navigate', { context, url, wait: 'complete' }),
    reload: () => send('browsingContext.reload', { context, wait: 'complete' }),
    run: async (task, ...values) => {
      const expression = `JSON.stringify((${task})(...${JSON.stringify(values)}) ?? null)`;
      const answer = await send('script.evaluate', { expression, target: { context }, awaitPromise: false });
      if (answer.exceptionDetails) throw new Error(answer.exceptionDetails.text);
      return JSON.parse(answer.result.value);
    },
    countWindows: async () => (await send('browsingContext.getTree', { maxDepth: 0 })).contexts.length,
    act: (type, actions) => send('input.performActions', { context, actions: [{ type, id: type, actions }] }),
    close: async () => {
      const hasEnded = new Promise((resolve) => browser.once('exit', resolve));
      await send('browser.close', {});
      await hasEnded;
      fs.rmSync(profile, { recursive: true, force: true });
    },
  });
}

async function findPort() {
  const probe = net.createServer();
  await new Promise((resolve) => probe.listen(0, '127.0.0.1', resolve));
  const { port } = probe.address();
  await new Promise((resolve) => probe.close(resolve));
  return port;
}

/** The same of WebKit, in a window on a screen that nobody sees. */
export async function openWebKit() {
  const screen = start('Xvfb', ['-displayfd', '1'], { stdio: ['ignore', 'pipe', 'ignore'] });
  const port = await findPort();
  const env = { ...process.env, DISPLAY: `:${await readAddress(screen.stdout, /(\d+)\n/)}` };
  // The sandbox refuses to run as root.
  if (process.getuid?.() === 0) env.WEBKIT_DISABLE_SANDBOX_THIS_IS_DANGEROUS = '1';
  const driver = start('WebKitWebDriver', [`--port=${port}`], { env, stdio: 'ignore' });

  const ask = async (method, address, body) => {
    const init = { method, body: body && JSON.stringify(body) };
    const response = await fetch(`http://127.0.0.1:${port}/session${address}`, init);
    const { value } = await response.json();
    if (!response.ok) throw new Error(value.message || value.error);
    return value;
  };
  let session;
  for (let tries = 0; !session; tries++) {
    await wait(200);
    session = await ask('POST', '', { capabilities: {} }).catch((error) => {
      // The driver takes a moment to listen.
      if (tries > 50 || !(error instanceof TypeError)) throw error;
    });
  }
  const send = (command, body = {}) => ask('POST', `/${session.sessionId}/${command}`, body);
  return makePage({
    goto: (url) => send('url', { url }),
    reload: () => send('refresh'),
    run: (task, ...args) => send('execute/sync', { script: `return (${task})(...arguments)`, args }),
    countWindows: async () => (await ask('GET', `/${session.sessionId}/window/handles`)).length,
    act: (type, actions) => send('actions', { actions: [{ type, id: type, actions }] }),
    close: async () => {
      await ask('DELETE', `/${session.sessionId}`);
      driver.kill();
      screen.kill();
    },
  });
}
