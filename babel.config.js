const dynamicImportInTests = require('./tools/babel-dynamic-import');

module.exports = (api) => {
  const test = api.env('test');
  return {
    presets: ['babel-preset-expo'],
    plugins: test ? [dynamicImportInTests] : [],
  };
};
