/*
 * Sends log calls, refusals and server failures through the started client and reads the resulting
 * events from the bodies of the `fetch` calls. The client is started once for the whole run, and
 * `sent` empties the record of calls, so a look sees only what came after the one before. The
 * messages already reported are remembered across tests, so a new test needs a namespace and
 * message of its own.
 */
import 'expo';

import { captureException, close, flush } from '@sentry/react-native';

import { t } from '../../i18n/translate';
import { settings } from '../app/settings';
import { ApiError, NetworkError } from '../errors';
import { breadcrumb, logger } from '../logger';
import { apiOrigin, firstThisSession, initMobileSentry, registerLoggerSink } from './errorReporting';
import { isMissingNativeModule, reportStorageFailure } from './onceReports';
import { BURST_THRESHOLD, noteApiStatus } from './refusalBursts';
import { noteServerFailure } from './serverFailures';
import { isTestDevice } from './testDevice';

// The real client runs; only the wire is cut.
const wire = jest.spyOn(globalThis, 'fetch');

/** What left the device since the last look. */
async function sent() {
  // Waits for what the client still holds; without it the look could come too early.
  await flush();
  const bodies = wire.mock.calls.map(([, init]) => String(init?.body));
  wire.mockClear();
  // A body is lines of JSON: the envelope's header, the item's header, then the item itself. Items
  // that are no events are dropped.
  return bodies
    .map((body) => body.split('\n').map((line) => JSON.parse(line || '{}')))
    .filter(([, header]) => header.type === 'event')
    .map(([, , event]) => event);
}

beforeAll(() => {
  // A fresh Response for each call, because a body can be read only once.
  wire.mockImplementation(async () => new Response('{}'));
  // Must come before the start, which reads the DSN from the settings.
  jest.replaceProperty(settings, 'errorReportDsn', `https://${'0a'.repeat(16)}@reports.example/42`);
  initMobileSentry();
  initMobileSentry();
});
beforeEach(registerLoggerSink);
afterAll(() => close());

test('an error is reported once, with what led to it and without secrets', async () => {
  t('de', 'no.such.key');
  breadcrumb('auth', 'code sent to a@b.example', { path: '/catalog/title/mv_1?x=1', step: 2 });
  // Of the three errors only this one becomes an event. The next has the same namespace and
  // message and leaves a breadcrumb, and 'claimed' is already taken when it is logged.
  logger.error('Home', 'no rows for a@b.example', { rows: 0, token: 'x' }, { fingerprint: ['rows'] });
  logger.error('Home', 'no rows for a@b.example');
  firstThisSession('Home', 'claimed');
  logger.error('Home', 'claimed');

  const [event, ...others] = await sent();
  expect(others).toEqual([]);
  expect(event).toMatchObject({
    level: 'error',
    fingerprint: ['rows'],
    tags: { 'log.namespace': 'Home', user_impact: 'risk' },
    contexts: { log: { message: 'no rows for [redacted]', context: { rows: 0, token: '[redacted]' } } },
    exception: { values: [{ type: 'LoggedError', value: '[Home] no rows for [redacted]' }] },
  });
  expect(event.breadcrumbs).toEqual(
    expect.arrayContaining([
      expect.objectContaining({ category: 'i18n', data: { missing: 'no.such.key', locale: 'de' } }),
      expect.objectContaining({
        message: '[auth] code sent to [redacted]',
        data: { path: '/catalog/title/:id', step: 2 },
      }),
    ]),
  );
});

test('refusals, failing servers and lost connections are no errors of ours', async () => {
  // The first two are dropped for their status, the others for the name NetworkError, which is
  // also found one level down, under `reason`.
  logger.error('Home', 'a', new ApiError({ status: 404 }));
  logger.error('Home', 'b', { status: 503 });
  logger.error('Home', 'c', { reason: new NetworkError() });
  logger.error('Home', 'd', new NetworkError());
  expect(await sent()).toEqual([]);

  // 'c' can still be reported, because a dropped error returns before its message is remembered;
  // 402 does not count as a refusal.
  logger.error('Home', 'c', { status: 402 });
  // The status is read from the context itself, so a 404 on the error inside it does not drop the
  // report.
  logger.error('Home', 'e', { error: new ApiError({ status: 404 }) });
  const [paid, nested] = await sent();
  expect(paid.contexts.log.message).toBe('c');
  expect(paid.breadcrumbs.at(-1)).toMatchObject({ category: 'network', message: 'd' });
  expect(nested.exception.values[0].type).toBe('ApiError');
});

test('a burst of refusals is reported under its endpoint', async () => {
  // The ids differ, but `/collections/0` and `/collections/4` share one template, so they add up
  // to one burst.
  for (let i = 0; i < BURST_THRESHOLD; i++) noteApiStatus('GET', `/collections/${i}`, 400);
  expect(await sent()).toMatchObject([
    {
      fingerprint: ['refusal-burst', 'GET', '/collections/:id', '400'],
      tags: { kind: 'refusal-burst', 'log.namespace': 'API', user_impact: 'none' },
      contexts: { burst: { count: 5, deviceOffline: false } },
    },
  ]);
});

test('a failing server is reported once for each endpoint, and nothing in it names a person', async () => {
  // Both names become `:id` and the query is cut off, so the two failures are one endpoint's; the
  // 200 is no failure.
  for (const name of ['anna', 'ben']) noteServerFailure('GET', `/members/${name}?tab=lists`, 503, false);
  noteServerFailure('GET', '/catalog/home', 200, false);
  expect(await sent()).toMatchObject([
    {
      fingerprint: ['server-failure', 'GET', '/members/:id', '503'],
      tags: { 'log.namespace': 'API', user_impact: 'risk' },
      contexts: { request: { status: 503, pathTemplate: '/members/:id' } },
    },
  ]);
});

test('whatever the client captures by itself says what it means for the person', async () => {
  // These bypass the logger, so their impact is set just before sending. The crash stays without
  // one; the third is unhandled too, but its type starts with 'auto.http.client', so it is first
  // marked as handled and then gets 'risk'.
  captureException(new Error('seen'));
  captureException(new Error('crash'), { mechanism: { handled: false, type: 'generic' } });
  captureException(new Error('500'), { mechanism: { handled: false, type: 'auto.http.client.fetch' } });
  const impacts = (await sent()).map((event) => event.tags?.user_impact);
  expect(impacts).toEqual(['risk', undefined, 'risk']);
});

test('what fails again and again is told once', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  // A module that is present is not remembered, so the first absence after it is still reported.
  expect([isMissingNativeModule('core', true), isMissingNativeModule('core', false)]).toEqual([false, true]);
  expect(isMissingNativeModule('core', false)).toBe(true);
  reportStorageFailure('PageCache', 'full', new RangeError('1'));
  // Failures are remembered by tag, so this one is dropped although its message differs.
  reportStorageFailure('PageCache', 'still full', new RangeError('2'));
  const messages = (await sent()).map((event) => event.contexts.log.message);
  expect(messages).toEqual(['this build is missing a native module it declares', 'full']);
});

test.each([
  [{ isDevice: false }, true],
  [{ brand: 'ReDroid' }, true],
  [{ modelName: 'SDK_gphone64' }, true],
  [{ deviceName: 'my redroid phone' }, true],
  [{ isDevice: null, brand: 'acme', modelName: 'Phone aosp' }, false],
])('%j is a test device: %p', (device, expected) => {
  expect(isTestDevice(device)).toBe(expected);
});

test.each([
  [' HTTPS://api.example:8443/api/v1', 'HTTPS://api.example:8443'],
  ['api.example/api', null],
  ['ftp://api.example', null],
])('the origin of %p is %p', (url, expected) => {
  expect(apiOrigin(url)).toBe(expected);
});
