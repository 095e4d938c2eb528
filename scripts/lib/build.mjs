import { createHash } from 'node:crypto';
import fs from 'node:fs';
import path from 'node:path';
import { gzipSync } from 'node:zlib';
import { root, run, tool } from './run.mjs';

const SOURCES = [
  'src',
  'assets',
  'public',
  'app.json',
  'babel.config.js',
  'metro.config.js',
  'tsconfig.json',
  'package-lock.json',
];
const KEEP = 6;
const FIRST_LOAD_AIM = 540_000;

function* files(entry) {
  const stat = fs.statSync(entry);
  if (!stat.isDirectory()) {
    yield entry;
    return;
  }
  for (const name of fs.readdirSync(entry).sort()) yield* files(path.join(entry, name));
}

function sourceHash() {
  const hash = createHash('sha256');
  for (const source of SOURCES) {
    for (const file of files(path.join(root, source))) {
      if (/\.test\.tsx?$/.test(file)) continue;
      hash.update(path.relative(root, file)).update('\0').update(fs.readFileSync(file)).update('\0');
    }
  }
  return hash.digest('hex').slice(0, 16);
}

/** How much the browser fetches before anything can show, in gzipped bytes. */
export function getFirstLoad(folder) {
  const page = fs.readFileSync(path.join(folder, 'index.html'), 'utf8');
  const scripts = [...page.matchAll(/<script src="([^"]+)"/g)].map(([, name]) => name);
  return ['index.html', ...scripts].reduce(
    (sum, name) => sum + gzipSync(fs.readFileSync(path.join(folder, name))).length,
    0,
  );
}

function checkFirstLoad(folder) {
  const size = getFirstLoad(folder);
  if (size <= FIRST_LOAD_AIM) return;
  const [found, aim] = [size, FIRST_LOAD_AIM].map((bytes) => Math.round(bytes / 1000));
  console.warn(
    `Every start loads ${found} KB, more than the ${aim} KB aimed at. See "How a screen is made" in ARCHITECTURE.md.`,
  );
}

/**
 * Builds the app for "web" or "android" into a folder named by the hash of its sources and gives that
 * folder. The same sources are built once; several builds can run side by side.
 */
export async function build(platform) {
  const folder = path.join(root, '.build', `${platform}-${sourceHash()}`);
  if (fs.existsSync(folder)) {
    try {
      fs.utimesSync(folder, new Date(), new Date());
    } catch {
      // Somebody else has built it. It can be used all the same.
    }
    return folder;
  }
  const draft = `${folder}.${process.pid}`;
  const args = [tool('expo', 'bin/cli'), 'export', '--platform', platform, '--output-dir', draft];
  const { code, output } = await run(process.execPath, args, {
    capture: true,
    // The page brings its own settings; those that a phone package gets from this machine have no place here.
    env: {
      EXPO_OFFLINE: '1',
      EXPO_NO_TELEMETRY: '1',
      CI: '1',
      NODE_ENV: 'production',
      EXPO_PUBLIC_BREVLO_CONFIG: '',
    },
  });
  if (code !== 0) {
    fs.rmSync(draft, { recursive: true, force: true });
    throw new Error(`The ${platform} build failed:\n${output}`);
  }
  if (platform === 'web') checkFirstLoad(draft);
  if (fs.existsSync(folder)) fs.rmSync(draft, { recursive: true, force: true });
  else fs.renameSync(draft, folder);
  removeOldBuilds(platform);
  return folder;
}

function removeOldBuilds(platform) {
  const base = path.join(root, '.build');
  const builds = fs
    .readdirSync(base)
    .filter((name) => new RegExp(`^${platform}-[0-9a-f]{16}$`).test(name))
    .map((name) => ({ name, at: fs.statSync(path.join(base, name)).mtimeMs }))
    .sort((a, b) => b.at - a.at);
  for (const { name } of builds.slice(KEEP)) fs.rmSync(path.join(base, name), { recursive: true, force: true });
}
