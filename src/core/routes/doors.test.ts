/*
 * Follows help and legal doors from lookup to opening, with the browser and mail calls observed
 * through mocks. The module remembers registered origins and pages it has warned about, so the
 * order matters: the missing origin is tested before one is registered. Warnings are counted
 * through the breadcrumb sink of the logger.
 */
import { openBrowserAsync } from 'expo-web-browser';
import { Linking } from 'react-native';

import { t } from '../../i18n/translate';
import { setBreadcrumbSink } from '../logger';
import { doorFor, openDoor, settingsDoors } from './doors';
import { registerLegalOrigin } from './webOrigins';

const warnings = jest.fn();
const push = jest.fn();
// Set once, because clearing the mocks forgets their calls but leaves the sink in place.
beforeAll(() => setBreadcrumbSink(warnings));
beforeEach(() => jest.clearAllMocks());

test('the settings list every way to help and the law, in order and named', () => {
  const doors = settingsDoors('lumora');
  expect(doors.map(({ labelKey }) => t('en', labelKey))).toEqual([
    'Help & Support',
    'Report a problem or a copyright claim',
    'Content policy',
    'Privacy Policy',
    'Terms of Service',
    'Delete your account',
    'Child safety standards',
  ]);
  // Both keys lead to the same document in this app, though only privacy is listed in its
  // settings.
  expect(doorFor('lumora', 'cookies')).toEqual(doorFor('lumora', 'privacy'));
  expect(doorFor('lumora', 'takedown')).toBeNull();
});

test('a page without an origin is withheld, with one warning for each page', async () => {
  // Terms is asked for twice, so three refusals should give two warnings.
  const ask = () => [doorFor('tavorin', 'terms'), doorFor('tavorin', 'terms'), doorFor('tavorin', 'privacy')];
  expect(ask()).toEqual([null, null, null]);
  expect(warnings).toHaveBeenCalledTimes(2);

  registerLegalOrigin('tavorin', 'https://tavorin.example');
  const [terms] = ask();
  // The test narrows the type here; if the door were still null, the browser assertion below would
  // fail.
  if (terms) await openDoor(terms, { locale: 'de', push });
  expect(openBrowserAsync).toHaveBeenCalledWith('https://tavorin.example/de/terms');
});

test('doors lead inside the app or to a mail, and one that stays shut harms nobody', async () => {
  // The rejection must not escape `openDoor`; the single warning counted at the end comes from it.
  const openURL = jest.spyOn(Linking, 'openURL').mockRejectedValue(new Error('no mail app'));
  await openDoor({ kind: 'route', path: '/help' }, { locale: 'de', push });
  expect(push.mock.calls).toEqual([['/help']]);
  await openDoor({ kind: 'mail', address: 'support@lumora.example' }, { locale: 'de', push });
  expect(openURL).toHaveBeenCalledWith('mailto:support@lumora.example');
  expect(warnings).toHaveBeenCalledTimes(1);
});
