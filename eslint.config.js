/**
 * The lint rules of the project: Expo's shared set first, then its own, narrowed by file pattern.
 * Two of them keep a single way in under src: loadMMKV is imported by the store module, and Intl's
 * formatters and the toLocaleString family are used by the formatter module; tests are exempt.
 */
const expo = require('eslint-config-expo/flat');

// Order counts: where two entries match a file and set the same rule, the later one's options
// replace the earlier ones. A second 'no-restricted-imports' for src would lift the ban on
// loadMMKV, not add to it.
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
  {
    files: ['src/**/*.ts', 'src/**/*.tsx'],
    ignores: ['src/i18n/formatters.ts', '**/*.test.*'],
    rules: {
      'no-restricted-syntax': [
        'error',
        ...[
          'MemberExpression[object.name="Intl"][property.name=/^(Number|DateTime|RelativeTime|Duration)Format$/]',
          'MemberExpression[property.name=/^toLocale(Date|Time)?String$/]',
        ].map((selector) => ({
          selector,
          message: 'Make it with i18n/formatters.ts, so that all numbers have the same digits.',
        })),
      ],
    },
  },
  // A fixture that needs no other still has to take them apart.
  { files: ['e2e/**'], rules: { 'no-empty-pattern': 'off' } },
];
