import { createHash } from 'node:crypto';
import fs from 'node:fs';
import path from 'node:path';
import { root, run } from './run.mjs';

/** Installs the packages when the lock file is not the one that was installed last. */
export async function installPackages() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  if (major < 20 || (major === 20 && minor < 19))
    throw new Error(`Brevlo needs Node.js 20.19 or newer, and this is ${process.versions.node}.`);
  const lock = createHash('sha256')
    .update(fs.readFileSync(path.join(root, 'package-lock.json')))
    .digest('hex');
  const mark = path.join(root, 'node_modules', '.installed-lock');
  if (fs.existsSync(mark) && fs.readFileSync(mark, 'utf8') === lock) return;
  console.log('Installing packages …');
  // Windows finds npm only through its shell.
  const { code } = await run('npm ci --no-audit --no-fund --loglevel=error', [], { shell: true });
  if (code !== 0) throw new Error('npm ci failed.');
  fs.writeFileSync(mark, lock);
}

export const onPath = (names) => {
  for (const folder of (process.env.PATH ?? '').split(path.delimiter)) {
    for (const name of names) {
      const file = path.join(folder, name);
      if (fs.existsSync(file)) return file;
    }
  }
  return undefined;
};

/** A Mac and Windows have no browser on the PATH. */
const findApp = () =>
  [
    '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
    `${process.env.ProgramFiles}\\Google\\Chrome\\Application\\chrome.exe`,
    `${process.env.LocalAppData}\\Google\\Chrome\\Application\\chrome.exe`,
    '/Applications/Microsoft Edge.app/Contents/MacOS/Microsoft Edge',
    `${process.env['ProgramFiles(x86)']}\\Microsoft\\Edge\\Application\\msedge.exe`,
  ].find((file) => fs.existsSync(file));

export const findChromium = () =>
  process.env.CHROMIUM || onPath(['chromium', 'chromium-browser', 'google-chrome']) || findApp();

async function hasEmojiFont() {
  if (!onPath(['fc-list'])) return false;
  const { output } = await run('fc-list', [':lang=und-zsye', 'family'], { capture: true });
  return output.trim() !== '';
}

/** Installs packages of Debian, or says which ones are missing and why that was not possible. */
export async function installFromDebian(packages, advice = '') {
  const names = packages.join(' and ');
  if (process.getuid?.() !== 0 || !onPath(['apt-get'])) {
    throw new Error(
      `The browser tests need ${names}. Install them ("apt-get install ${packages.join(' ')}")${advice}.`,
    );
  }
  console.log(`Installing ${names} …`);
  const env = { DEBIAN_FRONTEND: 'noninteractive' };
  await run('apt-get', ['update', '-qq'], { capture: true, env });
  const { code, output } = await run('apt-get', ['install', '-y', '-qq', ...packages], { capture: true, env });
  if (code !== 0) throw new Error(`apt-get could not install ${names}:\n${output}`);
}

/** The browser tests need Chromium and a font with emoji. A Mac and Windows have such a font. */
export async function installBrowser() {
  const hasFont = ['darwin', 'win32'].includes(process.platform);
  if (findChromium() && (hasFont || (await hasEmojiFont()))) return;
  if (hasFont) throw new Error('The browser tests need Chrome, Edge, or a Chromium named in the setting CHROMIUM.');
  await installFromDebian(['chromium', 'fonts-noto-color-emoji'], ', or name a Chromium in the setting CHROMIUM');
}
