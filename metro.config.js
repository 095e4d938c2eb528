const { getDefaultConfig } = require('expo/metro-config');
const { require: load } = require('tsx/cjs/api');

// What is wrong with the settings ends the build here, and not the app of whoever opens it.
const settings = process.env.EXPO_PUBLIC_BREVLO_CONFIG ?? '';
const { readSettings } = load('./src/config.ts', __filename);
const { settings: known, faults } = readSettings(settings);
// For a package that needs no computer beside the phone. Android lets such an app talk by https alone.
if (process.argv.includes('export:embed') && !known.DefaultServerUrl?.startsWith('https://'))
  faults.push('An Android package needs a "DefaultServerUrl" that begins with https://');
if (faults.length) throw new Error(`EXPO_PUBLIC_BREVLO_CONFIG: ${faults.join('. ')}`);

const config = getDefaultConfig(__dirname);
// The settings become part of transformed files, which all copies on a machine share.
config.cacheVersion = `${config.cacheVersion} ${settings}`;
module.exports = config;
