/*
 * Tests how the gate chooses between MAX and the other network, and what becomes of that choice
 * when MAX fails. Each call of launch plays one start of the app: it resets the modules, fills the
 * storage, registers a false MAX, loads the gate and waits for its early start. What it returns
 * lets a test make MAX fail, draw the app and read the stored fallback.
 */
import type { AdsProvider, MaxMediatorRegistration } from './mediatorRegistry';

/**
 * launch writes '1' here to play a process after a failed one; fallsBackNext reads whether the
 * next start would find it.
 */
const FALLBACK = 'ads.mediator.fallback.v1.lumora';
const MaxProvider: AdsProvider = ({ children }) => children;

/**
 * A process of its own, whose backend asked for MAX. Loading the gate starts its work, so the registration and what the
 * last process stored must be there before. The demonstration network stands where AdMob will.
 */
async function launch({
  fellBack = false,
  ...max
}: { fellBack?: boolean } & Partial<MaxMediatorRegistration>) {
  // The gate keeps its state in module variables. Everything is required after this line, so that
  // the test and the gate share the same fresh copies.
  jest.resetModules();
  const { asyncStore } = jest.requireActual<typeof import('../device/asyncStore')>('../device/asyncStore');
  const config = { enabled: true, placements: {}, mediator: 'max' };
  await asyncStore.setItem('ads.config.v1.lumora', JSON.stringify(config));
  if (fellBack) await asyncStore.setItem(FALLBACK, '1');

  let maxFails: ((error: unknown) => void) | undefined;
  const registry = jest.requireActual<typeof import('./mediatorRegistry')>('./mediatorRegistry');
  registry.registerMaxMediator({
    app: 'lumora',
    available: () => true,
    loadProvider: async () => MaxProvider,
    loadPipeline: async () => ({
      // Only keeps the gate's callback, so the test decides when MAX fails; having received it is
      // also the sign that MAX was started.
      startMaxPipeline: (_app, _startedAt, { onInitFailed }) => void (maxFails = onInitFailed),
      maxConsentFormClosed: async () => {},
    }),
    ...max,
  });
  const gate = jest.requireActual<typeof import('./AdsSdkGate')>('./AdsSdkGate');
  const { demoPipeline } = jest.requireActual<typeof import('./demo/demoNetwork')>('./demo/demoNetwork');
  await gate.prestartAds('lumora');

  return {
    mediator: gate.chosenMediator(),
    maxStarted: maxFails !== undefined,
    // Read at each call, since failMax can change the answer, while mediator and maxStarted above
    // stay as they were after the launch.
    otherStarted: () => demoPipeline.withinColdStartWindow(),
    fallsBackNext: async () => (await asyncStore.getItem(FALLBACK)) === '1',
    async failMax() {
      maxFails?.(new Error('no start'));
      // The callback goes on through several promises; setImmediate runs once they have settled.
      await new Promise((resolve) => setImmediate(resolve));
      return gate.chosenMediator();
    },
    draw() {
      const { act } = jest.requireActual<typeof import('react')>('react');
      const renderer = jest.requireActual<{ create(tree: unknown): { toJSON(): unknown } }>(
        'react-test-renderer',
      );
      let drawn: { toJSON(): unknown } | undefined;
      act(() => {
        drawn = renderer.create(<gate.AdsSdkGate app="lumora">the app</gate.AdsSdkGate>);
      });
      return drawn?.toJSON();
    },
  };
}

// setImmediate stays real because failMax waits on it. The faked setTimeout keeps the gate's limit
// of 3,000 ms from running out while modules load.
beforeEach(() => {
  process.env.EXPO_PUBLIC_DEMO_ADS = '1';
  // Each process goes on trying what fails in it.
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick'] });
});

test('the backend chooses MAX, which leaves the process when it fails before the app is drawn', async () => {
  const { mediator, maxStarted, otherStarted, failMax, fallsBackNext } = await launch({});
  expect([mediator, maxStarted, otherStarted()]).toEqual(['max', true, false]);
  expect(await failMax()).toBe('admob');
  expect([otherStarted(), await fallsBackNext()]).toEqual([true, false]);
});

test('a failure after that counts for the next start, once', async () => {
  const { draw, failMax, otherStarted, fallsBackNext } = await launch({});
  expect(draw()).toBe('the app');
  await failMax();
  expect([otherStarted(), await fallsBackNext()]).toEqual([false, true]);

  // This start takes the flag as it reads it, so the one after may try MAX again.
  const next = await launch({ fellBack: true });
  expect([next.mediator, next.otherStarted(), await next.fallsBackNext()]).toEqual(['admob', true, false]);
});

// A missing MAX is noticed before the flag is read, so a stored flag outlasts the launch. The
// second case begins without one, or MAX would not be tried, and a provider that fails to load
// stores none.
test.each<[string, Partial<MaxMediatorRegistration>, boolean]>([
  ['is missing on this phone', { available: () => false }, true],
  ['does not load', { loadProvider: () => Promise.reject(new Error('no chunk')) }, false],
])('AdMob runs where MAX %s', async (_, max, keepsFlag) => {
  const { mediator, maxStarted, otherStarted, fallsBackNext } = await launch({ ...max, fellBack: keepsFlag });
  expect([mediator, maxStarted, otherStarted()]).toEqual(['admob', false, true]);
  expect(await fallsBackNext()).toBe(keepsFlag);
});
