/*
 * Checks what is read from sign-in answers of uncertain shape, namely the challenge, the member
 * and the new-account flag, and how roles are compared.
 */
import {
  extractTwoFactorChallenge,
  hasRole,
  isTwoFactorRequired,
  loginCreatedAccount,
  loginUserFromResponse,
} from './member';

/** Answers come from the wire, in shapes that no type promises. */
const answer = (value: object) => JSON.parse(JSON.stringify(value));

// A challenge whose token isn't text is still required, but nothing can be extracted from it.
// Without a list of methods, `totp` is assumed and marked as not known.
test.each([
  [{ data: { twoFactorRequired: true, challengeToken: 't' } }, true, ['totp'], false],
  [{ twoFactorRequired: true, challengeToken: 't', methods: ['backup_code'] }, true, ['backup_code'], true],
  [{ twoFactorRequired: true, challengeToken: 7 }, true, undefined, undefined],
  [{ data: [{ twoFactorRequired: true }], userId: 'u' }, false, undefined, undefined],
])('%j asks for a second factor: %p', (value, required, methods, methodsKnown) => {
  const challenge = extractTwoFactorChallenge(answer(value));
  expect(isTwoFactorRequired(answer(value))).toBe(required);
  expect([challenge?.methods, challenge?.methodsKnown]).toEqual([methods, methodsKnown]);
});

// Null is kept, while values of the wrong type are dropped, such as the 1 among the roles. An
// empty outer `userId` gives null even beside a nested id, because being text is enough to choose
// the outer body.
test.each([
  [{ data: { userId: 'u', email: null, extra: 1 } }, { userId: 'u', email: null }],
  [
    { user: { id: 'u', username: null, roles: ['A', 1, 'B'] } },
    { userId: 'u', username: null, roles: ['A', 'B'] },
  ],
  [{ user: { id: 1 } }, null],
  [{ userId: '', user: { id: 'u' } }, null],
  [{ data: [], userId: 'u', avatarVersion: '3' }, { userId: 'u' }],
])('%j signs in %j', (value, member) => {
  expect(loginUserFromResponse(answer(value))).toEqual(member);
});

test('a new account is told at either level', () => {
  expect(
    [{ isNewUser: true }, { data: { isNewUser: true } }, { isNewUser: 'yes' }]
      .map(answer)
      .map(loginCreatedAccount),
  ).toEqual([true, true, false]);
});

// The prefix may be missing on either side, but the rest must match whole.
test.each([
  ['STAFF', 'ROLE_STAFF', true],
  ['ROLE_STAFF', 'STAFF', true],
  ['ROLE_STAFF', 'STAFFER', false],
])('a member who is %s counts as %s: %p', (held, asked, expected) => {
  expect(hasRole({ userId: 'u', roles: [held] }, asked)).toBe(expected);
});
