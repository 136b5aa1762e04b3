/*
 * Checks which paths stay open without accepted terms, when a member owes an acceptance, and which
 * version labels it carries. The last test registers an identity that nothing here takes back, so
 * a lumora lookup added after it would see t1 and p1.
 */
import { registerLumoraIdentity } from '../core/app/appIdentity';
import { consentLabelsFor, isConsentExemptPath, owesLegalAcceptance } from './consentExempt';

test.each([
  ['/en/legal/terms', true],
  ['/en/takedown', true],
  ['/en/get/policy', true],
  ['/en/get/accept', false],
  ['/en/legalese', false],
  ['/en/settings/account', false],
  ['/en', false],
  ['/', false],
])('%s is exempt: %s', (path, exempt) => {
  expect(isConsentExemptPath(path)).toBe(exempt);
});

const member = { userId: 'm', termsAcceptedAt: '2026-01-01T00:00:00Z' };
const privacy = { documentKey: 'PRIVACY' as const, versionLabel: 'p9' };

test('a member owes what was never accepted or is demanded anew', () => {
  // A termsAcceptedAt that is absent owes nothing, while an explicit null does.
  const records = [
    null,
    { userId: 'm' },
    member,
    { ...member, termsAcceptedAt: null },
    { ...member, requiredActions: [privacy] },
  ];
  expect(records.map(owesLegalAcceptance)).toEqual([false, false, false, true, true]);
});

test('an acceptance names the versions that are demanded, else those in force, else those shown', () => {
  expect(consentLabelsFor(null, 'tavorin')).toEqual({ termsVersion: '2026-11-03', privacyVersion: '1.7' });
  const identity = { package: 'p', legalSet: 's', termsLabel: 't1', privacyLabel: 'p1', noticePostal: '' };
  registerLumoraIdentity(identity);
  // Just PRIVACY is demanded, so p9 wins there and the terms fall back to the registered t1.
  expect(consentLabelsFor({ ...member, requiredActions: [privacy] }, 'lumora')).toEqual({
    termsVersion: 't1',
    privacyVersion: 'p9',
  });
});
