const { getDefaultConfig } = require('expo/metro-config');
const { createHash } = require('node:crypto');
const { readdirSync, readFileSync } = require('node:fs');
const { join } = require('node:path');

const config = getDefaultConfig(__dirname);

// One module carries a copy of the app's configuration, which the bundler would keep when the configuration changes.
const configuration = readFileSync(join(__dirname, 'app.config.ts'));
config.cacheVersion = createHash('sha256').update(configuration).digest('hex');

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
const blockList = Object.fromEntries(
  wholePages
    .map((folder) => join(__dirname, 'src', folder))
    .flatMap((folder) => readdirSync(folder, { recursive: true }).map((file) => [join(folder, file), true])),
);
config.transformer.getTransformOptions = async () => ({
  transform: { experimentalImportSupport: true, inlineRequires: { blockList } },
});

module.exports = config;
