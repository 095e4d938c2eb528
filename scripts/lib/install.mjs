import { createHash } from 'node:crypto';
import fs from 'node:fs';
import path from 'node:path';
import { root, run } from './run.mjs';

/** Installs the packages when the lock file is not the one that was installed last. */
export async function installPackages() {
  const lock = createHash('sha256')
    .update(fs.readFileSync(path.join(root, 'package-lock.json')))
    .digest('hex');
  const mark = path.join(root, 'node_modules', '.installed-lock');
  if (fs.existsSync(mark) && fs.readFileSync(mark, 'utf8') === lock) return;
  console.log('Installing packages …');
  const { code } = await run('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error']);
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

export const findChromium = () => process.env.CHROMIUM || onPath(['chromium', 'chromium-browser', 'google-chrome']);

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

/** The browser tests need Chromium and a font with emoji. */
export async function installBrowser() {
  if (findChromium() && (await hasEmojiFont())) return;
  await installFromDebian(['chromium', 'fonts-noto-color-emoji'], ', or name a Chromium in the setting CHROMIUM');
}
