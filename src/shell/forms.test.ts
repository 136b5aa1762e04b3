import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

/** What these fields hold is short, and typed again in a moment: passwords, addresses, user names. */
const SHORT = [
  'auth/gates/ChangePasswordScreen.tsx',
  'auth/gates/VerifyEmailScreen.tsx',
  'settings/account/contacts/AddContactCard.tsx',
  'settings/account/profile/UsernameCard.tsx',
  'settings/member/RelationshipsScreen.tsx',
  'settings/security/PasswordScreen.tsx',
];

test('every form keeps what is written in it, as `useLetter` does', () => {
  const forgetful = (readdirSync('src', { recursive: true }) as string[])
    .filter((file) => file.endsWith('.tsx') && !file.includes('.test.'))
    .filter((file) => {
      const source = readFileSync(join('src', file), 'utf8');
      return (
        /<\w*(Field|Input|ReportBox)\b/.test(source) &&
        /\buseWrite\(/.test(source) &&
        !/\b(useLetter|useCommunityDraft|words:)/.test(source)
      );
    });
  expect(forgetful.sort()).toEqual(SHORT);
});
