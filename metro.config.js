const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// Modules load at their first use, so that the start pays only for what it shows.
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: true },
});

// The barcode reader of the browser.
config.resolver.assetExts.push('wasm');

// The contracts bring their Turkish messages; the validator's own, in fifty languages, stay out.
config.resolver.resolveRequest = (context, name, platform) =>
  name === '../locales/index.js' && context.originModulePath.includes('/node_modules/zod/')
    ? { type: 'empty' }
    : context.resolveRequest(context, name, platform);

module.exports = config;
