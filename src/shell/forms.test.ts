import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

/** What these fields hold is short, and typed again in a moment: passwords, addresses, user names, a filter. */
const SHORT = [
  'auth/gates/ChangePasswordScreen.tsx',
  'auth/gates/VerifyEmailScreen.tsx',
  'collections/addTo/AddToCollectionSheet.tsx',
  'settings/account/contacts/AddContactCard.tsx',
  // Why somebody leaves is theirs to say or not, and each way there needs a new code.
  'settings/account/deletion/useAccountDeletion.ts',
  'settings/account/profile/UsernameCard.tsx',
  'settings/member/RelationshipsScreen.tsx',
  'settings/security/PasswordScreen.tsx',
];

test('every form keeps what is written in it, as `useLetter` does', () => {
  const forgetful = (readdirSync('src', { recursive: true }) as string[])
    .filter((file) => /\.tsx?$/.test(file) && !file.includes('.test.'))
    .filter((file) => {
      const source = readFileSync(join('src', file), 'utf8');
      return (
        // Its fields may stand elsewhere: then it holds a text that begins empty.
        /<\w*(Field|Input|ReportBox)\b|(useState\(|: )''/.test(source) &&
        /\buseWrite\(/.test(source) &&
        !/\b(useLetter|useCommunityDraft|words:)/.test(source)
      );
    });
  const advice = (files: string[], what: string) => files.map((file) => `src/${file} ${what}`);
  expect([
    ...advice(
      forgetful.filter((file) => !SHORT.includes(file)),
      'loses what is written in it when a save fails unseen: write with useLetter, or name it in SHORT',
    ),
    ...advice(
      SHORT.filter((file) => !forgetful.includes(file)),
      'forgets nothing any more: take it out of SHORT',
    ),
  ]).toEqual([]);
});
