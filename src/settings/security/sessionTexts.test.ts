import { accountSession } from '../../auth/account/accountRecords';
import { sessionCap, sessionPlace, sessionTitle } from './sessionTexts';

test.each([
  [{ isBot: true, browserName: 'Chrome', deviceName: 'Pixel' }, /automat/i, /unknown/i],
  [{ browserName: ' Lumora ', deviceName: 'Pixel 8', city: 'Lisbon' }, 'Lumora · Pixel 8', 'Lisbon'],
  [{ browserName: 'Firefox', deviceName: ' ', osName: 'Linux' }, 'Firefox on Linux', /unknown/i],
  [{ deviceType: 'tablet', city: 'Oslo', country: 'Norway' }, 'tablet', 'Oslo, Norway'],
  [{ locationLabel: 'Rome', approximate: true }, /unknown/i, /^Near Rome/],
])('%j', (session, title, place) => {
  const known = accountSession({ sessionId: 's', ...session });
  if (!known) throw new Error('no session');
  expect(sessionTitle('en', known)).toMatch(title);
  expect(sessionPlace('en', known)).toMatch(place);
});

test('a cap that makes no sense is the usual one', () => {
  expect([undefined, 0, 2.5, '10', 3].map(sessionCap)).toEqual([10, 10, 10, 10, 3]);
});
