// Walks one road through the app in Firefox and in WebKit, the engine of Safari. The browser tests know Chromium only.
import fs from 'node:fs';
import path from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { build } from './lib/build.mjs';
import { openFirefox, openWebKit } from './lib/engines.mjs';
import { installFromDebian, installPackages, onPath } from './lib/install.mjs';
import { root, start, tool } from './lib/run.mjs';

const PATIENCE = 20_000;

const readTexts = (language) =>
  JSON.parse(fs.readFileSync(path.join(root, 'src/i18n/catalogues', `${language}.json`), 'utf8'));
const english = readTexts('en');
const mongolian = readTexts('mn');

const ENGINES = [
  { name: 'Firefox', packages: ['firefox-esr'], programs: ['firefox-esr'], open: openFirefox },
  { name: 'WebKit', packages: ['webkit2gtk-driver', 'xvfb'], programs: ['WebKitWebDriver', 'Xvfb'], open: openWebKit },
];

/** Runs in the page: where one can press the first of these elements that has the text. */
function findPlace(selector, text) {
  for (const element of document.querySelectorAll(selector)) {
    const words = [element.textContent, element.value, element.getAttribute('aria-label')];
    if (element.closest('[inert], [aria-disabled=true]') || !words.join(' ').includes(text)) continue;
    element.scrollIntoView({ block: 'nearest' });
    const { x, y, width, height } = element.getBoundingClientRect();
    const place = [x + width / 2, y + height / 2];
    if (element.contains(document.elementFromPoint(...place))) return place;
  }
  return null;
}

/** Runs in the page: which comment, bulletin or field has the focus. */
function findFocused() {
  const focused = document.activeElement;
  return (focused.closest('[data-testid^=comment-post], [data-testid^=bulletin-post]') ?? focused).dataset.testid;
}

/** Runs in the page: drops a file on it. */
function dropFile(name, type, text) {
  const dataTransfer = new DataTransfer();
  dataTransfer.items.add(new File([text], name, { type }));
  document.body.dispatchEvent(new DragEvent('drop', { dataTransfer, bubbles: true, cancelable: true }));
}

/** Runs in the page: the screens that can be seen. */
function findScreens() {
  return globalThis.platformTesting?.navigation?.ids().join(', ');
}

const id = (start) => `[data-testid^="${start}"]`;

/** The steps of the road, by what the person does. */
function makeRoad(page, url) {
  const until = async (what, ask) => {
    for (const end = Date.now() + PATIENCE; Date.now() < end; await wait(100)) {
      const answer = await ask();
      if (answer) return answer;
    }
    throw new Error(`This did not show: ${what}`);
  };
  const see = (selector, text = '') => until(`${selector} ${text}`, () => page.run(findPlace, selector, text));
  const press = async (selector, text) => {
    // What slides in is pressed where it comes to rest.
    let place;
    await until(`${selector} at rest`, async () => {
      const before = place;
      place = await see(selector, text);
      return `${before}` === `${place}`;
    });
    await page.click(...place);
  };
  const fill = async (selector, text, label) => {
    await press(selector, label);
    await page.type(text);
  };
  const openChannel = async () => {
    await press(id('open-chat'));
    await press(id('channel-random'));
    await see(id('message-input'));
  };

  return {
    'sign in': async () => {
      await page.goto(url);
      await press('[role=link]', mongolian['mobile.routes.login']);
      await fill('input', 'anna@post.example', mongolian['login.email']);
      await fill('input', 'harbour-lamp-7', mongolian['login.password']);
      await page.press('Enter');
    },
    'read a bulletin by key': async () => {
      await press(`${id('bulletin-')} *`, 'How do you open a talk about pay?');
      await see(id('comment-'), 'This is my list from last year.');
      const passed = new Set();
      for (let stops = 0; stops < 40 && !passed.has('comment-input'); stops++) {
        await page.press('Tab');
        passed.add(await page.run(findFocused));
      }
      const cards = [...passed].filter((name) => name?.includes('-post')).map((name) => name.replace(/x+$/, ''));
      const comments = [1, 2, 3].map((number) => `comment-postsalarytalk${number}`);
      if (`${cards}` !== `${['bulletin-postsalarytalk', ...comments]}`) throw new Error(`The Tab key goes to ${cards}`);
    },
    comment: async () => {
      await fill(id('comment-input'), 'Ask what others earn.');
      await press(id('comment-send'));
      await see(id('comment-'), 'Ask what others earn.');
      await press(id('back'));
    },
    'write in a channel': async () => {
      await openChannel();
      await fill(id('message-input'), 'Who comes along?');
      await press(id('send-message'));
      await see(id('post'), 'Who comes along?');
    },
    'come back to what was being written': async () => {
      await fill(id('message-input'), 'Half a sent');
      // A draft is stored a moment later.
      await wait(1000);
      await page.reload();
      await openChannel();
      await see(id('post'), 'Who comes along?');
      await see(id('message-input'), 'Half a sent');
    },
    'send a file and open it': async () => {
      await page.run(dropFile, 'plan.pdf', 'application/pdf', '%PDF-1.4');
      await see(id('draft-file'));
      await press(id('send-message'));
      await press(id('file-attachment'), 'plan.pdf');
      // Where the browser opens no window so long after the press, the app asks for another one.
      const isOpen = async () => (await page.countWindows()) > 1;
      const opener = ['[role=button]', english['gallery.open_file']];
      await until('plan.pdf', async () => (await isOpen()) || (await page.run(findPlace, ...opener)));
      if (!(await isOpen())) await press(...opener);
      await until('plan.pdf', isOpen);
    },
    'sign out': async () => {
      await page.reload();
      await press(id('my-profile'));
      await press('[role=button]', english['sidebar_right_menu.logout']);
      await see('input', mongolian['login.email']);
    },
  };
}

async function startServer(web) {
  const args = [tool('tsx', 'dist/cli.mjs'), 'server/index.ts', '--port', '0', '--web', web, '--test'];
  const server = start(process.execPath, args, { stdio: ['ignore', 'pipe', 'inherit'] });
  const line = await new Promise((resolve) => server.stdout.once('data', resolve));
  return { url: JSON.parse(line).url, stop: () => server.kill() };
}

/** Tells how it went, and answers whether the whole road could be walked. */
async function walk({ name, packages, programs, open }, web) {
  try {
    if (!programs.every((program) => onPath([program]))) await installFromDebian(packages);
  } catch (error) {
    console.log(`SKIP  ${name}: ${error.message}`);
    return false;
  }
  let step = 'start';
  let page;
  const server = await startServer(web);
  try {
    page = await open();
    for (const [next, take] of Object.entries(makeRoad(page, server.url))) {
      step = next;
      await take();
    }
    console.log(`ok    ${name}`);
    return true;
  } catch (error) {
    const screens = await page?.run(findScreens).catch(() => undefined);
    console.log(`FAIL  ${name}, at "${step}", on ${screens || 'no screen'}: ${error.message}`);
    return false;
  } finally {
    await page?.close();
    server.stop();
  }
}

try {
  await installPackages();
  const web = await build('web');
  const results = [];
  for (const engine of ENGINES) results.push(await walk(engine, web));
  process.exit(results.every(Boolean) ? 0 : 1);
} catch (error) {
  console.error(error.message);
  process.exit(1);
}
