/*
 * Drives the native ad pool with fake timers and a network whose answers the test gives by hand.
 * Each test primes a pool, lets its open loads succeed or fail, moves the clock and then counts
 * the loads that are open or the ads that were destroyed. Room and permission sit in a mutable
 * phone object, so a test can change them while the pool runs.
 */
import { classifyPoolLoadFailure, createNativeAdPool } from './nativeAdPool';

const noFill = Object.assign(new Error('none'), { code: 'ads/error-code-no-fill' });
const MINUTE = 60_000;

/** A network that answers each load when the test says so. */
function poolWith({ room = 5, allowed = true } = {}) {
  const phone = { room, allowed };
  const loads: { give: () => void; refuse: (error: unknown) => void }[] = [];
  const ads: { name: number; destroy: jest.Mock }[] = [];
  // The four undefined arguments keep the pool's own clock, target, schedule and classifier. The
  // default clock is picked up when the pool is made, so the fake timers must already be on.
  const pool = createNativeAdPool(
    () =>
      new Promise<(typeof ads)[number]>((resolve, reject) => {
        const ad = { name: ads.length, destroy: jest.fn() };
        ads.push(ad);
        loads.push({ give: () => resolve(ad), refuse: reject });
      }),
    () => {},
    undefined,
    undefined,
    undefined,
    undefined,
    { current: () => phone.room, atRefill: () => phone.room },
    () => phone.allowed,
  );
  // Moves no time, but lets the promise callbacks run that follow an answer.
  const settle = () => jest.advanceTimersByTimeAsync(0);
  return {
    pool,
    phone,
    ads,
    // Counts loads still without an answer, not all loads so far: give and refuse empty the list.
    asked: () => loads.length,
    async give() {
      // The list is emptied before anyone is answered, so loads started in response wait for the
      // next call.
      loads.splice(0).forEach(({ give }) => give());
      await settle();
    },
    async refuse(error: unknown = noFill) {
      loads.splice(0).forEach(({ refuse }) => refuse(error));
      await settle();
    },
    // Exactly one call is required, so an ad that is destroyed twice drops out of the list and
    // fails the test.
    destroyed: () => ads.filter(({ destroy }) => destroy.mock.calls.length === 1).map(({ name }) => name),
  };
}

beforeEach(() => {
  jest.useFakeTimers();
  // Fixes the random share that a retry delay may contain, so the waits can be checked to the
  // millisecond.
  jest.spyOn(Math, 'random').mockReturnValue(0.5);
});

test('a network without ads is asked for one at a time, then not at all until somebody asks', async () => {
  const { pool, asked, refuse } = poolWith();
  pool.prime();
  expect(asked()).toBe(5);
  await refuse();
  // Five flat waits of 3 seconds come first, then the growing ones. That makes eight retries, and
  // the failure after the last one parks the pool.
  for (const seconds of [3, 3, 3, 3, 3, 10, 20, 40]) {
    await jest.advanceTimersByTimeAsync(seconds * 1000 - 1);
    expect(asked()).toBe(0);
    await jest.advanceTimersByTimeAsync(1);
    expect(asked()).toBe(1);
    await refuse();
  }
  expect(pool.parked()).toBe(true);

  await jest.advanceTimersByTimeAsync(MINUTE - 1);
  pool.take();
  expect(asked()).toBe(0);
  await jest.advanceTimersByTimeAsync(1);
  // A full minute after parking, a take wakes the pool, and it begins with one probing load
  // instead of five.
  pool.take();
  expect([asked(), pool.parked()]).toEqual([1, false]);
});

test('after an error all are asked for again, and an ad clears the count', async () => {
  const { pool, asked, refuse, give } = poolWith();
  pool.prime();
  await refuse(new Error('network'));
  await jest.advanceTimersByTimeAsync(10_000);
  expect(asked()).toBe(5);
  await give();
  expect(pool.size()).toEqual({ ready: 5, loading: 0 });
  pool.take();
  await refuse(new Error('network'));
  // The wait is 10 seconds again and not the next longer one, because the ads in between reset the
  // backoff. One load is enough, as four ads are still there.
  await jest.advanceTimersByTimeAsync(10_000);
  expect(asked()).toBe(1);
});

test('old ads are destroyed and replaced, taken ones belong to the taker', async () => {
  const { pool, asked, give, destroyed } = poolWith();
  pool.prime();
  await give();
  expect(pool.take()?.name).toBe(0);
  expect(asked()).toBe(1);
  await give();
  // 55 minutes are exactly the greatest age, so the expiry timers fire, and each expiry starts one
  // load in place of its ad.
  await jest.advanceTimersByTimeAsync(55 * MINUTE);
  expect(destroyed()).toEqual([1, 2, 3, 4, 5]);
  expect(pool.size().loading).toBe(5);
});

test('an answer that nobody waits for any more is destroyed', async () => {
  const { pool, give, destroyed } = poolWith({ room: 1 });
  pool.prime();
  // The load times out after a minute, so the answer that follows comes too late and its ad is
  // destroyed.
  await jest.advanceTimersByTimeAsync(MINUTE);
  await give();
  expect([destroyed(), pool.size().ready]).toEqual([[0], 0]);

  await jest.advanceTimersByTimeAsync(10_000);
  // Disposing while the retried load is open makes its ad, number 1, unwanted. Ad 2 is ready when
  // the second dispose comes and is destroyed by it directly.
  pool.dispose();
  await give();
  expect(destroyed()).toEqual([0, 1]);
  pool.prime();
  await give();
  pool.dispose();
  expect(destroyed()).toEqual([0, 1, 2]);
});

test('nothing loads while it may not, except at the start', async () => {
  const { pool, phone, asked, give } = poolWith({ allowed: false });
  pool.prime();
  await give();
  // The first ad wants to be followed by a refill, which has to wait.
  pool.take();
  expect(asked()).toBe(0);
  phone.allowed = true;
  pool.rearm();
  expect(asked()).toBe(1);
});

test('under pressure the newest ads go, and they come back one at a time', async () => {
  const { pool, phone, asked, give, destroyed } = poolWith();
  pool.prime();
  await give();
  // Room for three keeps ads 0 to 2, the oldest. Once the room is back to five, two ads remain
  // after the take, and the three missing ones are loaded in turn.
  phone.room = 3;
  pool.resize();
  expect(destroyed()).toEqual([3, 4]);
  phone.room = 5;
  pool.take();
  expect(asked()).toBe(1);
  await give();
  expect(asked()).toBe(1);
});

test.each([
  ['googleMobileAds/error-code-mediation-no-fill', 'no-fill'],
  ['no-fill', 'no-fill'],
  ['error-code-really-no-fill', 'error'],
  ['internal-error', 'error'],
  [undefined, 'error'],
])('a failure with code %s: %s', (code, kind) => {
  expect(classifyPoolLoadFailure({ code })).toBe(kind);
});
