import { appProductName, buildUserAgent, osToken } from './requestIdentity';

const phone = {
  appName: 'Lumora',
  appVersion: '1.4.2',
  osName: 'Android',
  osVersion: '14',
  model: 'Pixel 8',
};

test.each([
  ['an ordinary phone', {}, 'Lumora/1.4.2 (Android 14; Pixel 8)'],
  ['a model in parentheses', { model: 'SM-G991B (Galaxy)' }, 'Lumora/1.4.2 (Android 14; SM-G991B Galaxy)'],
  ['a model beyond ASCII', { model: '小米' }, 'Lumora/1.4.2 (Android 14; unknown)'],
  ['a version with a remark', { appVersion: '1.4.2 (beta)' }, 'Lumora/1.4.2beta (Android 14; Pixel 8)'],
  [
    'a phone that tells nothing',
    { appName: null, osVersion: null },
    'SeravinTO/1.4.2 (Android unknown; Pixel 8)',
  ],
])('%s', (_, parts, expected) => {
  expect(buildUserAgent({ ...phone, ...parts })).toBe(expected);
});

test('names come from the build and the platform first', () => {
  expect([osToken('android', 'x'), osToken('ios', 'x'), osToken('web', 'Linux')]).toEqual([
    'Android',
    'iOS',
    'Linux',
  ]);
  expect([appProductName(' ', 'App'), appProductName('Lumora', 'App')]).toEqual(['App', 'Lumora']);
});
