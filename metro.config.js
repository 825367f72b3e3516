const { getDefaultConfig } = require('expo/metro-config');
const { directPath } = require('./direct-imports');

// Expo's own `fetch` takes an answer that the connection cut off for complete.
process.env.EXPO_PUBLIC_USE_RN_FETCH = '1';

const config = getDefaultConfig(__dirname);

// The settings stand in the built code, which would otherwise come from the cache with those of another build.
config.cacheVersion = JSON.stringify(
  Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_')),
);

/** An app for phones that was built without these would talk to hosts that don't exist. */
function requireAddresses() {
  for (const name of ['EXPO_PUBLIC_API_URL', 'EXPO_PUBLIC_SITE_URL']) {
    if (!process.env[name]?.startsWith('https://')) {
      throw new Error(`Set ${name} to an address that begins with https://: see "Android" in the README.`);
    }
  }
}

config.transformer.getTransformOptions = async (_entries, { dev, platform }) => {
  if (platform === 'android' && !dev) requireAddresses();
  // Modules load at their first use, so that the start pays only for what it shows.
  return { transform: { experimentalImportSupport: true, inlineRequires: true } };
};

// The barcode reader of the browser.
config.resolver.assetExts.push('wasm');

// The contracts bring their Turkish messages; the validator's own, in fifty languages, stay out.
config.resolver.resolveRequest = (context, name, platform) =>
  name === '../locales/index.js' && context.originModulePath.includes('/node_modules/zod/')
    ? { type: 'empty' }
    : context.resolveRequest(context, directPath(name), platform);

module.exports = config;
