const {
  unstableBeforeAssetSerializationDebugIdPlugin,
} = require('@sentry/react-native/dist/js/tools/sentryMetroSerializer');
const { getDefaultConfig } = require('expo/metro-config');
const { createHash } = require('node:crypto');
const { existsSync, readdirSync, readFileSync } = require('node:fs');
const { basename, dirname, join } = require('node:path');

const { neededSettings } = require('./plugins/releaseSettings');

const config = getDefaultConfig(__dirname, {
  // Gives a release's script a number of its own, under which the error service finds the script's source map.
  unstable_beforeAssetSerializationPlugins: [
    (bundle) =>
      bundle.graph.transformOptions.platform === 'android'
        ? unstableBeforeAssetSerializationDebugIdPlugin(bundle)
        : bundle.premodules,
  ],
});

// Modules carry copies of the app's configuration and of the build's settings, which the bundler would keep when those
// change: one build's addresses would end up in the next.
const buildSettings = Object.entries(process.env)
  .filter(([name]) => name.startsWith('EXPO_PUBLIC_'))
  .sort();
config.cacheVersion = createHash('sha256')
  .update(readFileSync(join(__dirname, 'app.config.ts')))
  .update(JSON.stringify(buildSettings))
  .digest('hex');

// Relative, so that clones of this project can share what they have built.
config.transformer.asyncRequireModulePath = './src/device/importLater.ts';

// Arabic letters as they are: as escapes they are three times as long.
config.transformer.minifierConfig.output.ascii_only = false;

// A module runs when something of it is first used; one that has to act before is imported by its name alone. But a
// page behind the first screen runs whole: that happens in a quiet moment, and its first press shouldn't pay for more.
const wholePages = [
  'catalogue/credits',
  'catalogue/episodes',
  'catalogue/people',
  'catalogue/record',
  'explore',
];
// So does what a build may lack: a part that came later couldn't fail without ending the app.
const optional = ['src/device/fastStore.ts', 'node_modules/react-native-mmkv'];
const filesOf = (path) =>
  path.endsWith('.ts') ? [path] : readdirSync(path, { recursive: true }).map((file) => join(path, file));
const blockList = Object.fromEntries(
  [...wholePages.map((folder) => `src/${folder}`), ...optional]
    .flatMap((path) => filesOf(join(__dirname, path)))
    .map((file) => [file, true]),
);
config.transformer.getTransformOptions = async (_entries, { dev, platform }) => {
  const missing = platform === 'android' && !dev ? neededSettings().filter((name) => !process.env[name]) : [];
  if (missing.length > 0) {
    throw new Error(`A release needs its settings: set ${missing.join(', ')}. See docs/release.md.`);
  }
  return { transform: { experimentalImportSupport: true, inlineRequires: { blockList } } };
};

// What packages bring along and this app never uses: the first screen would wait for it.
const unused = [
  '@sentry-internal/feedback/',
  '@sentry-internal/replay/',
  '@sentry-internal/replay-canvas/',
  '@shopify/flash-list/dist/benchmark/',
  'expo-router/build/layouts/stack-utils/toolbar/',
  'expo-router/build/link/preview/HrefPreview',
  'expo-router/build/react-navigation/core/StaticNavigation',
  'expo-router/build/react-navigation/core/getStateFromPath',
  'expo-router/build/react-navigation/native/NavigationContainer',
  'expo-router/build/react-navigation/native/createStaticNavigation',
  'expo-router/build/standard-navigation/',
  'expo-router/build/views/Sitemap',
  'expo-symbols/',
  'react-native-web/dist/exports/Button/',
  'react-native-web/dist/exports/CheckBox/',
  'react-native-web/dist/exports/ImageBackground/',
  'react-native-web/dist/exports/Picker/',
  'react-native-web/dist/exports/ProgressBar/',
  'react-native-web/dist/exports/SafeAreaView/',
  'react-native-web/dist/exports/Touchable',
  'react-native-web/dist/vendor/react-native/Animated/components/AnimatedFlatList',
  'react-native-web/dist/vendor/react-native/Animated/components/AnimatedSectionList',
].map((path) => join(__dirname, 'node_modules', path));
// Packages that ask the toolkit's index for one part run them all. These only the app uses, which asks for each by itself.
const toolkitIndex = join(__dirname, 'node_modules/react-native-web/dist/index.js');
const ownParts =
  /^\.\/exports\/(FlatList|KeyboardAvoidingView|Modal|PanResponder|SectionList|Switch|VirtualizedList)$/;
const pageHead = join(__dirname, 'node_modules/expo-router/build/head/ExpoHead.js');

// After an upgrade, a part that has moved would come along again unnoticed.
const startsAFile = (path) =>
  existsSync(path) ||
  (existsSync(dirname(path)) && readdirSync(dirname(path)).some((file) => file.startsWith(basename(path))));
const moved = [...unused, toolkitIndex, pageHead].filter((path) => !startsAFile(path));
if (moved.length > 0)
  throw new Error(`metro.config.js leaves out what is no longer there:\n${moved.join('\n')}`);

config.resolver.resolveRequest = (context, name, platform) => {
  if (context.originModulePath === toolkitIndex && ownParts.test(name)) return { type: 'empty' };
  // The Android project has the fonts itself: see app.config.ts.
  if (platform === 'android' && name.endsWith('.ttf')) return { type: 'empty' };
  // Asked for in two ways, it would come along twice.
  const asked = name === '@sentry/core' ? { ...context, isESMImport: true } : context;
  const found = context.resolveRequest(asked, name, platform);
  if (found.type !== 'sourceFile') return found;
  // The app sets nothing in the page's head but its title, so the phone's version does, which is none.
  if (found.filePath === pageHead) return context.resolveRequest(context, name, 'android');
  return unused.some((path) => found.filePath.startsWith(path)) ? { type: 'empty' } : found;
};

module.exports = config;
