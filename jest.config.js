const preset = require('jest-expo/android/jest-preset');

// Packages that come as ES modules only.
const MODULES_TO_COMPILE = ['make-plural'];

module.exports = {
  preset: 'jest-expo/android',
  transformIgnorePatterns: preset.transformIgnorePatterns.map((pattern) =>
    pattern.replace('(?!(', `(?!(${MODULES_TO_COMPILE.join('|')}|`),
  ),
  setupFiles: ['./tools/jest/setup.ts'],
  setupFilesAfterEnv: ['./tools/jest/setupAfterEnv.ts'],
  testMatch: ['<rootDir>/{src,backend,tools}/**/*.test.{ts,tsx}'],
  modulePathIgnorePatterns: ['<rootDir>/dist', '<rootDir>/build', '<rootDir>/android'],
  cacheDirectory: '<rootDir>/.cache/jest',
  testTimeout: 30000,
};
