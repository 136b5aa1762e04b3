const { getDefaultConfig } = require('expo/metro-config');
const { createHash } = require('node:crypto');
const { readFileSync } = require('node:fs');
const { join } = require('node:path');

const config = getDefaultConfig(__dirname);

// One module carries a copy of the app's configuration, which the bundler would keep when the configuration changes.
const configuration = readFileSync(join(__dirname, 'app.config.ts'));
config.cacheVersion = createHash('sha256').update(configuration).digest('hex');

// Arabic letters as they are: as escapes they are three times as long.
config.transformer.minifierConfig.output.ascii_only = false;

module.exports = config;
