/*
 * Replays lists of actions through the banner reducer and checks the retry times, the layout and
 * the registry around it. Each reducer row starts from the initial slot and compares five fields
 * as one string. The registry test builds on its own earlier steps, so their order matters.
 */
import {
  activeBannerAnchor,
  bannerBandLayout,
  bannerRetryDelayMs,
  bannerSlotReducer,
  bannerTimerRetryAllowed,
  createBannerRegistry,
  INITIAL_BANNER_SLOT,
  type BannerSlotAction,
} from './bannerSlots';

const a: BannerSlotAction = { type: 'surface', unit: 'a' };
const b: BannerSlotAction = { type: 'surface', unit: 'b' };
const [loaded, failed, stalled, retry, nudge] = (
  ['loaded', 'failed', 'stalled', 'retry', 'nudge'] as const
).map((type): BannerSlotAction => ({ type }));
/**
 * The actions above come out of a mapped array, so their type may include undefined; a missing
 * step leaves the state as it is.
 */
type Steps = (BannerSlotAction | undefined)[];

const after = (steps: Steps) =>
  steps.reduce((state, step) => (step ? bannerSlotReducer(state, step) : state), INITIAL_BANNER_SLOT);

// The expected string reads unit, size, phase, attempt, failures. In the third row, load 1 (large)
// and load 2 (standard) fail and make one failure together; the retry is load 3, large again, and
// its failure leads straight to waiting with 2.
test.each<[string, Steps, string]>([
  ['a first failure tries the smaller size at once', [a, failed], 'a standard loading 2 0'],
  ['then the slot waits', [a, failed, failed], 'a standard waiting 2 1'],
  ['a later failure has no second try', [a, failed, failed, retry, failed], 'a large waiting 3 2'],
  ['after a nudge it has one again', [a, failed, failed, nudge, failed], 'a standard loading 4 0'],
  ['another unit never replaces a banner that shows', [a, failed, loaded, b], 'a standard filled 2 0'],
  ['a stalled load waits', [a, stalled], 'a large waiting 1 1'],
  ['its late answer changes nothing', [a, stalled, loaded], 'a large waiting 1 1'],
  ['another unit starts afresh', [a, failed, failed, b], 'b large loading 3 0'],
  ['but not over one that loads', [a, b], 'a large loading 1 0'],
  ['a filled banner stays', [a, loaded, failed, stalled, retry], 'a large filled 1 0'],
])('%s', (_, steps, expected) => {
  const { unit, size, phase, attempt, failures } = after(steps);
  expect([unit, size, phase, attempt, failures].join(' ')).toBe(expected);
});

test('retries come ever later and then end', () => {
  // A random value of 0.5 makes the jitter factor exactly 1. Nine failures would give 10,000 × 2^8
  // = 2,560,000 ms, which the maximum cuts to 300,000.
  expect([0, 1, 2, 3, 9].map((failures) => bannerRetryDelayMs(failures, () => 0.5))).toEqual([
    10_000, 10_000, 20_000, 40_000, 300_000,
  ]);
  // The lowest random value takes a fifth off, 10,000 × 0.8 = 8,000, while the highest can't lift
  // a wait above the maximum.
  expect([bannerRetryDelayMs(1, () => 0), bannerRetryDelayMs(9, () => 0.999)]).toEqual([8_000, 300_000]);
  const waiting = { ...INITIAL_BANNER_SLOT, phase: 'waiting', failures: 3 } as const;
  expect(bannerTimerRetryAllowed(waiting, 'active')).toBe(true);
  expect(bannerTimerRetryAllowed(waiting, 'background')).toBe(false);
  expect(bannerTimerRetryAllowed({ ...waiting, failures: 4 }, 'active')).toBe(false);
});

test('the band takes room only for a banner that has a height', () => {
  // 50.2 is rounded up to 51, and 8 above and 8 below make 67.
  expect(bannerBandLayout(true, 50.2)).toEqual({ height: 67, creativeTop: 8, divider: true });
  expect([bannerBandLayout(true, 0).height, bannerBandLayout(false, 50).height]).toEqual([0, 0]);
});

test('the banner sits where the focus came last, and listeners hear real changes only', () => {
  const registry = createBannerRegistry();
  const heard = jest.fn();
  registry.subscribe(heard);
  const place = (id: number, focusSeq: number, focused = true) =>
    registry.put({ id, surface: 'home', bottom: 0, focused, focusSeq });
  place(1, 3);
  place(2, 5);
  expect(activeBannerAnchor(registry.anchors())?.id).toBe(2);
  const list = registry.anchors();
  // An equal anchor and an equal band are no change: the list stays the same object, and the two
  // calls counted come from the first two places.
  place(2, 5);
  registry.setBand({ anchorId: null, height: 0 });
  expect([registry.anchors() === list, heard.mock.calls.length]).toEqual([true, 2]);
  // Anchor 1 wins because 6 is above 5, not because it was put last.
  place(1, 6);
  expect(activeBannerAnchor(registry.anchors())?.id).toBe(1);
  registry.remove(1);
  place(2, 5, false);
  expect(activeBannerAnchor(registry.anchors())).toBeNull();
});
