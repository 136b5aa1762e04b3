const expo = require('eslint-config-expo/flat');

module.exports = [
  { ignores: ['dist/**', 'build/**', '.cache/**', 'android/**', '.expo/**', 'test-results/**'] },
  ...expo,
  { rules: { 'no-empty': ['error', { allowEmptyCatch: false }] } },
  {
    files: ['**/*.ts', '**/*.tsx'],
    rules: {
      '@typescript-eslint/no-explicit-any': 'error',
      // A module that few starts need is loaded at its first use, and without waiting.
      '@typescript-eslint/no-require-imports': 'off',
    },
  },
  // A fixture that needs no other still has to take them apart.
  { files: ['e2e/**'], rules: { 'no-empty-pattern': 'off' } },
];
