const path = require('node:path');

const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

// The browser's barcode decoder is a file of the application, not one of a public server.
config.resolver.assetExts.push('wasm');

// Metro keeps the values of build settings inside its cached output, in a folder that clones share.
// Without this a changed back-end address would be ignored until the cache is cleared.
config.cacheVersion = JSON.stringify(Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_')));

// Tests and measurements build variants of the application: ORVANTA_SWAP names files that take another's
// place, as {"src/app/AppWrapper.tsx": "e2e/gallery/AppWrapper.tsx"}. No shipped build sets it.
const swaps = new Map(
  Object.entries(JSON.parse(process.env.ORVANTA_SWAP || '{}')).map((files) => files.map((file) => path.join(__dirname, file))),
);
const resolveStandard = config.resolver.resolveRequest;
config.resolver.resolveRequest = (context, name, platform) => {
  const resolve = resolveStandard ?? context.resolveRequest;
  const found = resolve(context, name, platform);
  const other = found.type === 'sourceFile' && swaps.get(found.filePath);
  // The stand-in itself may still import the file that it replaces.
  return other && other !== context.originModulePath ? { type: 'sourceFile', filePath: other } : found;
};

// A module is evaluated when it is first used: a screen's drawers need not be there to draw the screen.
const getStandardOptions = config.transformer.getTransformOptions;
config.transformer.getTransformOptions = async (...args) => {
  const options = await getStandardOptions?.(...args);
  return { ...options, transform: { ...options?.transform, inlineRequires: true } };
};

// An error looks up its place in every function that is running. Some libraries try as they load what a browser may refuse,
// and with the whole program's text among those functions a cheap phone's screen stayed empty for half a second longer. So
// a browser starts the program once its text has been read.
config.serializer.getRunModuleStatement = (id, prefix) =>
  `typeof document==='undefined'?${prefix}__r(${id}):queueMicrotask(()=>${prefix}__r(${id}));`;

module.exports = config;
