const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The gesture library would bring its animation engine into every page; nothing uses it in the browser.
config.resolver.resolveRequest = (context, name, platform) =>
  platform === 'web' && name === 'react-native-reanimated'
    ? { type: 'empty' }
    : context.resolveRequest(context, name, platform);

module.exports = config;
