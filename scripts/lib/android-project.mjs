import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { root, run, tool } from './run.mjs';

/** What the phone package may ask for, and what for. Whoever uses another facility of the phone adds its line. */
const PERMISSIONS = {
  ACCESS_NETWORK_STATE: 'telling that the connection is gone',
  ACCESS_WIFI_STATE: 'the same',
  CAMERA: 'taking a picture',
  INTERNET: 'talking to the server',
  MODIFY_AUDIO_SETTINGS: 'playing sounds',
  POST_NOTIFICATIONS: 'notifications',
  READ_EXTERNAL_STORAGE: 'choosing pictures, before Android 13',
  READ_MEDIA_IMAGES: 'choosing pictures',
  READ_MEDIA_VIDEO: 'choosing videos',
  READ_MEDIA_VISUAL_USER_SELECTED: 'choosing pictures when only some are shared',
  RECEIVE_BOOT_COMPLETED: 'reminders after the phone was switched off',
  USE_BIOMETRIC: 'unlocking the app',
  USE_FINGERPRINT: 'unlocking the app, before Android 9',
  VIBRATE: 'notifications',
  WRITE_EXTERNAL_STORAGE: 'saving pictures, before Android 10',
};

/** Has Expo write the native project into a folder of its own, and `look` at what the app itself is made of. */
async function makeProject(look) {
  const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'brevlo-android-'));
  try {
    for (const name of ['package.json', 'app.json', 'app.plugin.js'])
      fs.copyFileSync(path.join(root, name), path.join(folder, name));
    // A junction is the kind of link that Windows lets everybody make.
    for (const name of ['assets', 'node_modules'])
      fs.symlinkSync(path.join(root, name), path.join(folder, name), 'junction');
    const args = [tool('expo', 'bin/cli'), 'prebuild', '--platform', 'android', '--no-install'];
    const env = { EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', CI: '1' };
    const { code, output } = await run(process.execPath, args, { capture: true, cwd: folder, env });
    if (code !== 0) throw new Error(output);
    return await look(path.join(folder, 'android/app/src/main'));
  } finally {
    fs.rmSync(folder, { recursive: true, force: true });
  }
}

/** The build joins the manifests of all packages to the app's own. */
function* packageManifests() {
  const { dependencies } = JSON.parse(fs.readFileSync(path.join(root, 'package.json'), 'utf8'));
  for (const name of Object.keys(dependencies)) {
    const file = path.join(root, 'node_modules', name, 'android/src/main/AndroidManifest.xml');
    if (fs.existsSync(file)) yield fs.readFileSync(file, 'utf8');
  }
}

const PERMISSION = /<uses-permission\b[^>]*?android:name="android\.permission\.(\w+)"[^>]*>/g;

function permissionsOf(own) {
  const asked = [own, ...packageManifests()].flatMap((text) => [...text.matchAll(PERMISSION)]);
  const refused = asked.filter(([line]) => line.includes('tools:node="remove"')).map(([, name]) => name);
  return new Set(asked.map(([, name]) => name).filter((name) => !refused.includes(name)));
}

/** The template has pictures of its own, which stay where the app's are not asked for in the right way. */
async function isSamePicture(made, own) {
  if (!fs.existsSync(made)) return false;
  // Loaded here, since this file is read before the packages are installed.
  const { default: sharp } = await import('sharp');
  const [a, b] = await Promise.all(
    [made, own].map((file) =>
      sharp(file).ensureAlpha().flatten({ background: 'grey' }).resize(24, 24).raw().toBuffer(),
    ),
  );
  return a.every((value, index) => Math.abs(value - b[index]) < 60);
}

/** What is wrong with the native project that a phone package is built from; an empty list when nothing is. */
export const checkAndroidProject = () => makeProject(findFaults);

async function findFaults(folder) {
  const read = (file) => fs.readFileSync(path.join(folder, file), 'utf8');
  const isOurs = (made, own) =>
    isSamePicture(path.join(folder, 'res/drawable-xxxhdpi', made), path.join(root, 'assets/images', own));
  const { scheme, android } = JSON.parse(fs.readFileSync(path.join(root, 'app.json'), 'utf8')).expo;
  const manifest = read('AndroidManifest.xml');
  const activity = read(`java/${android.package.replaceAll('.', '/')}/MainActivity.kt`);
  const asked = permissionsOf(manifest);
  return [
    ...[...asked].filter((name) => !(name in PERMISSIONS)).map((name) => `It asks for ${name}, which nothing uses.`),
    ...Object.keys(PERMISSIONS)
      .filter((name) => !asked.has(name))
      .map((name) => `It does not ask for ${name}.`),
    // A copy on a new phone could not be read: the key stays in the old one.
    !/android:allowBackup="false"/.test(manifest) && 'It lets the system copy the encrypted store.',
    !manifest.includes(`<data android:scheme="${scheme}"/>`) && `It does not open links that begin with ${scheme}:.`,
    ...['SEND', 'SEND_MULTIPLE']
      .filter((action) => !manifest.includes(`<action android:name="android.intent.action.${action}"/>`))
      .map((action) => `Other apps cannot share into it by ${action}.`),
    !activity.includes('FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY') &&
      'What another app has asked for is done again at a later start.',
    !(await isOurs('splashscreen_logo.png', 'splash.png')) && 'It starts with the picture of the template.',
    !(manifest.includes('default_notification_icon') && (await isOurs('notification_icon.png', 'notification.png'))) &&
      'Its notifications have no symbol.',
  ].filter(Boolean);
}
