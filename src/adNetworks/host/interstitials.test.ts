import { createAdCoordinator, markConsentFormOnScreen } from '../../ads/coordinator';
import { InterstitialRouter, type FullScreenAd } from '../../ads/interstitialRouter';
import type { AdWaitHooks } from '../../ads/runtime';
import { createInterstitials } from './interstitials';

/** One ad, which the test opens and closes. */
function setUp({ loadMs = 0 } = {}) {
  jest.useFakeTimers();
  const screen = { open: () => {}, close: () => {}, destroyed: false };
  const ad: FullScreenAd = {
    placement: 'int_to_details',
    isStale: () => false,
    destroy: () => void (screen.destroyed = true),
    show: (onOpened, onGone) =>
      new Promise((resolve) => {
        screen.open = () => onOpened?.();
        screen.close = () => {
          onGone?.();
          resolve();
        };
      }),
  };
  const poll = () => new Promise<FullScreenAd>((resolve) => setTimeout(resolve, loadMs, ad));
  const coordinator = createAdCoordinator();
  const { step, follow } = createInterstitials(coordinator);
  follow({
    config: { enabled: true, placements: { int_to_details: true } },
    canRequest: true,
    router: new InterstitialRouter(new Map([['int_to_details', poll]])),
    heldByStagger: false,
  });
  const proceed = jest.fn();
  const show = (wait?: AdWaitHooks) => step('int_to_details', proceed, undefined, wait);
  return {
    screen,
    coordinator,
    proceed,
    show,
    step,
    pass: (ms: number) => jest.advanceTimersByTimeAsync(ms),
  };
}

test('the step follows its ad, once', async () => {
  const { screen, coordinator, proceed, show, pass } = setUp();
  show();
  await pass(0);
  screen.open();
  await pass(60_000);
  expect([proceed.mock.calls.length, coordinator.showing()]).toEqual([0, 'interstitial']);
  screen.close();
  await pass(200_000);
  expect([proceed.mock.calls.length, coordinator.showing()]).toEqual([1, null]);
});

test('an ad that does not open holds nobody up, and has the screen again should it open later', async () => {
  const { screen, coordinator, proceed, show, pass } = setUp();
  show();
  await pass(8_000);
  expect([proceed.mock.calls.length, coordinator.mayShow('app_open')]).toEqual([1, true]);
  screen.open();
  expect(coordinator.showing()).toBe('interstitial');
  screen.close();
  await pass(0);
  expect([proceed.mock.calls.length, coordinator.showing()]).toEqual([1, null]);
});

test('an ad that came after its step went on is there for the next one', async () => {
  const { screen, coordinator, proceed, show, pass } = setUp({ loadMs: 100 });
  show({ expired: () => true, onCancelled: jest.fn() });
  await pass(100);
  expect([screen.destroyed, coordinator.showing(), proceed.mock.calls.length]).toEqual([false, null, 1]);
  show();
  await pass(0);
  expect(coordinator.showing()).toBe('interstitial');
});

test('what may not show costs no time', () => {
  const { proceed, show, step } = setUp();
  step('int_tab_switch', proceed);
  step(null, proceed);
  markConsentFormOnScreen(true);
  show();
  markConsentFormOnScreen(false);
  expect(proceed).toHaveBeenCalledTimes(3);
});
