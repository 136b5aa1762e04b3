import { builtPackage, legalSetFor, LUMORA_IDENTITY_ORDERS, registeredLumoraIdentity } from './appIdentity';

test.each([
  ['com.tavorina.lumoraapp', 'com.tavorina.lumoraapp', 'lumora-ombrin', 3],
  ['com.example.app', 'com.example.app', 'lumora', undefined],
  [null, 'com.tavorina.movieslumora', 'lumora', 2],
  ['com.Example.app', 'com.tavorina.movieslumora', 'lumora', 2],
  ['com.1example', 'com.tavorina.movieslumora', 'lumora', 2],
  ['example', 'com.tavorina.movieslumora', 'lumora', 2],
])('an application id of %s runs as %s', (applicationId, packageId, legalSet, order) => {
  const built = builtPackage(applicationId);
  expect([built, legalSetFor(built).name, LUMORA_IDENTITY_ORDERS[built]]).toEqual([
    packageId,
    legalSet,
    order,
  ]);
});

test('start-up registers an identity that nobody can change', async () => {
  expect(registeredLumoraIdentity()).toBeNull();
  await import('./registerIdentity');
  expect(registeredLumoraIdentity()).toMatchObject({ legalSet: 'lumora', termsLabel: '2026-10-24' });
  expect(Object.isFrozen(registeredLumoraIdentity())).toBe(true);
});
