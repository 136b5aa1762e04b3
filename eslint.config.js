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
  {
    files: ['src/**/*.ts', 'src/**/*.tsx'],
    ignores: ['src/core/state/phoneStores.ts', '**/*.test.*'],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          patterns: [
            {
              group: ['**/device/optionalModules'],
              importNames: ['loadMMKV'],
              message:
                "Open it through core/state/phoneStores.ts, which forgets a member's data at sign-out.",
            },
          ],
        },
      ],
    },
  },
  // A fixture that needs no other still has to take them apart.
  { files: ['e2e/**'], rules: { 'no-empty-pattern': 'off' } },
];
