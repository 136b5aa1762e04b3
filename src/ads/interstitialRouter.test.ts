import { noteRouteMove } from './adGates';
import { startAdWait, type AdWait } from './adWait';
import { InterstitialRouter, type AdMiss, type FullScreenAd, type PoolPoller } from './interstitialRouter';

type FakeAd = FullScreenAd & { stale: boolean; destroyed: number };

function fakeAd(placement: string, stale = false): FakeAd {
  const ad: FakeAd = {
    placement,
    stale,
    destroyed: 0,
    isStale: () => ad.stale,
    destroy: () => void (ad.destroyed += 1),
    show: async () => {},
  };
  return ad;
}

const after = <T>(ms: number, value: T) => new Promise<T>((resolve) => setTimeout(resolve, ms, value));
const empty: PoolPoller = () => null;

/** What a promise gives within `ms`, or "still waiting". */
async function within<T>(ms: number, promise: Promise<T>): Promise<T | string> {
  let result: T | string = 'still waiting';
  void promise.then((value) => (result = value));
  await jest.advanceTimersByTimeAsync(ms);
  return result;
}

beforeEach(() => jest.useFakeTimers());

test('an ad that comes too late waits on the shelf for the next request', async () => {
  const ad = fakeAd('own');
  const poll = jest.fn(() => after(300, ad));
  const router = new InterstitialRouter(new Map([['own', poll]]));
  const first = router.take('own');
  expect(await within(249, first)).toBe('still waiting');
  expect(await within(1, first)).toBeNull();
  // The pool still owes an answer, so it isn't asked again.
  expect(await router.take('own')).toBeNull();
  await jest.advanceTimersByTimeAsync(50);
  expect(await router.take('own')).toBe(ad);
  expect(poll).toHaveBeenCalledTimes(1);
});

test('a pool that never answers is asked again after a while', async () => {
  const poll = jest.fn(() => new Promise<null>(() => {}));
  const router = new InterstitialRouter(new Map([['own', poll]]));
  await within(9_999, router.take('own'));
  await router.take('own');
  expect(poll).toHaveBeenCalledTimes(1);
  await jest.advanceTimersByTimeAsync(1);
  void router.take('own');
  expect(poll).toHaveBeenCalledTimes(2);
});

test('other pools lend, except those that never do, and stale ads are destroyed on the way', async () => {
  const [stale, lent, kept] = [fakeAd('own', true), fakeAd('lender'), fakeAd('private')];
  const pollers = new Map<string, PoolPoller>([
    ['private', () => kept],
    [
      'broken',
      () => {
        throw new Error('no pool');
      },
    ],
    ['lender', () => lent],
    ['own', () => stale],
  ]);
  const router = new InterstitialRouter(pollers, undefined, new Set(['private']));
  expect(await router.take('own')).toBe(lent);
  expect([stale.destroyed, kept.destroyed]).toEqual([1, 0]);
  router.shelve(kept);
  expect(await router.take('own')).toBe(lent);
});

test('a new router takes over the shelf and the answers that are still due', async () => {
  const [due, fresh, stale] = [fakeAd('slow'), fakeAd('fresh'), fakeAd('old')];
  const before = new InterstitialRouter(new Map([['slow', () => after(300, due)]]));
  before.shelve(fresh);
  before.shelve(stale);
  stale.stale = true;
  await within(250, before.take('none'));

  const next = new InterstitialRouter(new Map());
  next.adoptShelf(before);
  await jest.advanceTimersByTimeAsync(50);
  expect([...next.shelf.values()].map(({ placement }) => placement)).toEqual(['fresh', 'slow']);
  expect(stale.destroyed).toBe(1);

  due.stale = true;
  await jest.advanceTimersByTimeAsync(60_000);
  expect([...next.shelf.keys(), due.destroyed]).toEqual(['fresh', 1]);
  next.dispose();
  next.shelve(due);
  expect([fresh.destroyed, due.destroyed]).toEqual([1, 2]);
  expect(jest.getTimerCount()).toBe(0);
});

describe('a wait for an ad', () => {
  const never: AdWait = {
    cancelled: () => false,
    whenCancelled: new Promise(() => {}),
    reason: () => null,
    dispose: () => {},
  };
  const failing = (miss: AdMiss | null) => Object.assign(() => null, { lastMiss: () => miss });

  test.each<[string, AdMiss | null, boolean, number]>([
    ['a press ends at the first error', 'error', true, 0],
    ['another wait ends at the third error', 'error', false, 250],
    ['nothing to come ends any wait', 'no-fill', false, 0],
    ['an empty pool ends it at its cap', null, true, 5_000],
  ])('%s', async (_, miss, browse, ms) => {
    const onPending = jest.fn();
    const router = new InterstitialRouter(new Map([['own', failing(miss)]]));
    const wait = router.takeWaiting('own', 5_000, never, browse ? { onPending } : undefined);
    if (ms > 0) expect(await within(ms - 1, wait)).toBe('still waiting');
    expect(await within(1, wait)).toBeNull();
    expect(onPending).toHaveBeenCalledTimes(browse && ms > 0 ? 1 : 0);
  });

  test('an ad that comes after the person moved on is kept, not shown', async () => {
    const ad = fakeAd('own');
    const router = new InterstitialRouter(new Map([['own', () => after(100, ad)]]));
    const cancel = startAdWait();
    const wait = router.takeWaiting('own', 5_000, cancel);
    noteRouteMove();
    expect(await within(100, wait)).toBeNull();
    expect([cancel.reason(), router.shelf.get('own')]).toEqual(['move', ad]);
    router.dispose();
    cancel.dispose();
  });

  test('a cancelled wait ends before its next try', async () => {
    const router = new InterstitialRouter(new Map([['own', empty]]));
    let cancel = () => {};
    let cancelled = false;
    const whenCancelled = new Promise<void>((resolve) => (cancel = resolve));
    const wait = router.takeWaiting('own', 5_000, { cancelled: () => cancelled, whenCancelled });
    await jest.advanceTimersByTimeAsync(10);
    cancelled = true;
    cancel();
    expect(await within(0, wait)).toBeNull();
  });
});
