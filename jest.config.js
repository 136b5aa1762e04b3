require('./tools/withoutSettings');

module.exports = {
  preset: 'jest-expo/android',
  setupFiles: ['./tools/jest/setup.ts'],
  setupFilesAfterEnv: ['./tools/jest/setupAfterEnv.ts'],
  testMatch: ['<rootDir>/{src,backend,tools}/**/*.test.{ts,tsx}'],
  modulePathIgnorePatterns: ['<rootDir>/dist', '<rootDir>/build', '<rootDir>/android'],
  cacheDirectory: '<rootDir>/.cache/jest',
  testTimeout: 60000,
};
