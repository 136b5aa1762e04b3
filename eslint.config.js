const expo = require('eslint-config-expo/flat');

module.exports = [
  { ignores: ['dist/**', 'build/**', '.cache/**', 'android/**', '.expo/**', 'test-results/**'] },
  ...expo,
  { rules: { 'no-empty': ['error', { allowEmptyCatch: false }] } },
  { files: ['**/*.ts', '**/*.tsx'], rules: { '@typescript-eslint/no-explicit-any': 'error' } },
  // A fixture that needs no other still has to take them apart.
  { files: ['e2e/**'], rules: { 'no-empty-pattern': 'off' } },
];
