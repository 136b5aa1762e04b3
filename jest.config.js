require('./tools/withoutSettings');

module.exports = {
  preset: 'jest-expo/android',
  setupFiles: ['./tools/jest/setup.ts'],
  setupFilesAfterEnv: ['./tools/jest/setupAfterEnv.ts'],
  testMatch: ['<rootDir>/{src,backend,tools}/**/*.test.{ts,tsx}'],
  modulePathIgnorePatterns: ['<rootDir>/dist', '<rootDir>/build', '<rootDir>/android'],
  cacheDirectory: '<rootDir>/.cache/jest',
  // With CI=1, as in `npm test`, a busy machine gets its time; otherwise a wrong guess costs little.
  testTimeout: process.env.CI ? 60_000 : 20_000,
};
