/*
 * Covers the ticket that one launch leaves for the next, the single report of a failing adapter,
 * and the staggered start on phones with little memory. The ticket tests look into the same store
 * and key that the module uses, with the clock fixed, so that age and expiry can be met to the
 * millisecond. The store has to be prepared before them; `beforeAll` does that and checks the
 * callback for a late store on the way.
 */
import { act, renderHook } from '@testing-library/react-native';

import { logger, setErrorSink } from '../core/logger';
import { loadMMKV, prepareOptionalModules } from '../device/optionalModules';
import { reportAdapterNotReady } from './adapterReport';
import type { AdsConfig } from './adsConfig';
import {
  appVersionText,
  clearFastStartTicket,
  FAST_START_TICKET_MAX_AGE_MS,
  readFastStartTicket,
  whenFastStartTicketStoreReady,
  writeFastStartTicket,
} from './fastStart';
import { LOW_RAM_STAGGER_STEPS, useStartStagger } from './startStagger';

jest.mock('expo-application', () => ({ nativeApplicationVersion: '1.2.0', nativeBuildVersion: '7' }));

const config: AdsConfig = { enabled: true, placements: { app_open: true } };
const start = { config, privacyRequired: true };
const NOW = Date.parse('2026-03-01');
const KEY = 'ticket.v1.lumora';

const stored = () => loadMMKV('tavorin.ads.fast-start')?.getString(KEY);
const leave = (ticket: object) => loadMMKV('tavorin.ads.fast-start')?.set(KEY, JSON.stringify(ticket));

beforeAll(async () => {
  const late = jest.fn();
  // This request comes before the store and is called back; the one after the preparation must
  // stay silent, which leaves one call in all.
  whenFastStartTicketStoreReady(late);
  await prepareOptionalModules();
  whenFastStartTicketStoreReady(late);
  await new Promise(process.nextTick);
  expect(late).toHaveBeenCalledTimes(1);
});

beforeEach(() => {
  jest.useFakeTimers({ now: NOW });
  // This also forgets the last written content. Otherwise a test that writes the same ticket as
  // the one before would store nothing.
  clearFastStartTicket('lumora');
});

test('a ticket starts the next launch, and is written again only when it says something new', () => {
  writeFastStartTicket('lumora', start);
  const first = stored();
  // A later clock doesn't make a ticket new: `savedAt` is left out of the comparison, so the
  // stored text stays as it was.
  jest.setSystemTime(NOW + 1_000);
  writeFastStartTicket('lumora', start);
  expect([readFastStartTicket('lumora'), stored()]).toEqual([start, first]);
  writeFastStartTicket('lumora', start, NOW + 5_000);
  expect(readFastStartTicket('lumora')).toEqual(start);
  // A ticket ends at `verdictUntil` itself, not after it, and the read that refuses it removes it
  // too.
  jest.setSystemTime(NOW + 5_000);
  expect([readFastStartTicket('lumora'), stored()]).toEqual([null, undefined]);
});

// An age of exactly the maximum still counts and one millisecond more doesn't. A `savedAt` ahead
// of the clock gives a negative age and is refused.
test.each([
  ['just not too old', { savedAt: NOW - FAST_START_TICKET_MAX_AGE_MS }, true],
  ['too old', { savedAt: NOW - FAST_START_TICKET_MAX_AGE_MS - 1 }, false],
  ['from a later clock', { savedAt: NOW + 60_000 }, false],
  ['of another build', { appVersion: '1.2.0+8' }, false],
  ['without consent', { canRequest: 'true' }, false],
  ['with ads off', { config: { enabled: false, placements: {} } }, false],
])('a ticket %s', (_, change, counts) => {
  const ticket = { v: 1, appVersion: appVersionText(), canRequest: true, ...start };
  // `change` comes last so that a row can override any field before it.
  leave({ ...ticket, verdictUntil: NOW + 1, savedAt: NOW, ...change });
  expect(readFastStartTicket('lumora') !== null).toBe(counts);
  expect(stored() !== undefined).toBe(counts);
});

test('an adapter that this build breaks is reported once', () => {
  setErrorSink(() => {});
  const error = jest.spyOn(logger, 'error').mockReturnValue();
  reportAdapterNotReady('Meta', 'timeout');
  reportAdapterNotReady('Meta', 'config');
  reportAdapterNotReady('Meta', 'config');
  expect(error.mock.calls.map(([, message]) => message)).toEqual(['adapter Meta: not ready (reason config)']);
});

test('with little memory one kind of ads starts after the other', () => {
  const { result, rerender } = renderHook(
    ({ on, ready }: { on: boolean; ready: boolean }) => useStartStagger(on, ready),
    {
      initialProps: { on: true, ready: false },
    },
  );
  const allowed = () => LOW_RAM_STAGGER_STEPS.filter((step) => result.current(step)).length;
  const pass = (ms: number) => act(() => jest.advanceTimersByTime(ms));
  // Time that passes before `ready` counts for nothing.
  pass(10_000);
  expect(allowed()).toBe(0);
  // Having been ready once is enough: `ready` falls back at once, and the steps still follow.
  rerender({ on: true, ready: true });
  rerender({ on: true, ready: false });
  pass(1_500);
  expect(allowed()).toBe(1);
  pass(3_000);
  expect(allowed()).toBe(3);
  // With the stagger off nothing is held back, even while `ready` is false.
  expect(renderHook(() => useStartStagger(false, false)).result.current('banner')).toBe(true);
});
