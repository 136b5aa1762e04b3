import { consent, google } from '../../../tools/jest/falseGoogleAds';
import { clearFastStartTicket } from '../../ads/fastStart';
import { logger } from '../../core/logger';
import type { AdPool } from '../network';
import { createAdsPipeline, type StartableNetwork } from './pipeline';

const turns = async () => {
  for (let turn = 0; turn < 30; turn += 1) await new Promise(setImmediate);
};

/** A network that answers when the test says so. */
function launch(network: Partial<StartableNetwork> = {}) {
  const starts: { succeed: () => void; fail: (error: Error) => void }[] = [];
  const pools: { destroy: jest.Mock }[] = [];
  const pipeline = createAdsPipeline({
    unitFor: (_, placement) => placement,
    oneAdPerUnit: true,
    startsFast: true,
    initialize: () => new Promise((succeed, fail) => void starts.push({ succeed, fail })),
    openPool: async () => {
      const pool = { poll: jest.fn(), addListener: () => () => {}, destroy: jest.fn() } satisfies AdPool;
      pools.push(pool);
      return pool;
    },
    ...network,
  });
  const steps: string[] = [];
  pipeline.subscribe(() => {
    const { sdkReady, appOpenPool } = pipeline.snapshot();
    steps.push(`${sdkReady ? 'ready' : 'starting'}, ${appOpenPool ? 'with' : 'without'} pool`);
  });
  pipeline.start('lumora');
  return { pipeline, starts, pools, lastStep: () => steps.at(-1), steps };
}

beforeEach(() => {
  // Each launch is the first.
  clearFastStartTicket('lumora');
  jest.useFakeTimers({ doNotFake: ['setImmediate', 'nextTick', 'queueMicrotask'] });
  jest.spyOn(logger, 'error').mockImplementation();
  jest.spyOn(logger, 'warn').mockImplementation();
});

test('the first ad loads while the network starts, and is there once it has', async () => {
  const { starts, pools, steps } = launch();
  await turns();
  expect([pools.length, new Set(steps)]).toEqual([1, new Set(['starting, without pool'])]);
  starts[0]?.succeed();
  await turns();
  expect(steps.slice(-2)).toEqual(['ready, without pool', 'ready, with pool']);
});

test('a start that fails is tried again later, without the ads of the first try', async () => {
  const { starts, pools, lastStep } = launch();
  await turns();
  starts[0]?.fail(new Error('no answer'));
  await turns();
  expect(pools[0]?.destroy).toHaveBeenCalled();
  jest.advanceTimersByTime(4_999);
  expect(starts).toHaveLength(1);
  jest.advanceTimersByTime(1);
  await turns();
  starts[1]?.succeed();
  await turns();
  expect([lastStep(), pools.length]).toEqual(['ready, with pool', 2]);
});

test('ads that could not be loaded are tried again, however long the network takes to start', async () => {
  const pool = { poll: jest.fn(), addListener: () => () => {}, destroy: jest.fn() } satisfies AdPool;
  const openPool = jest.fn().mockRejectedValueOnce(new Error('no answer')).mockResolvedValue(pool);
  const { starts, lastStep } = launch({ openPool });
  await turns();
  jest.advanceTimersByTime(5_000);
  await turns();
  starts[0]?.succeed();
  await turns();
  expect(lastStep()).toBe('ready, with pool');
});

test('a phone without Play services is left alone', async () => {
  const { starts, lastStep } = launch({ lacksPlayServices: () => true });
  await turns();
  starts[0]?.fail(new Error('SERVICE_MISSING'));
  await turns();
  jest.advanceTimersByTime(3_600_000);
  await turns();
  expect([starts.length, lastStep()]).toEqual([1, 'starting, without pool']);
});

test('what is loaded when consent is taken back is destroyed, also when it comes later', async () => {
  const { pipeline, starts, pools, lastStep } = launch();
  await turns();
  pipeline.setConsent(false);
  starts[0]?.succeed();
  await turns();
  expect([pools[0]?.destroy.mock.calls.length, lastStep()]).toEqual([1, 'starting, without pool']);
  pipeline.setConsent(true);
  await turns();
  expect([pools.length, lastStep()]).toEqual([2, 'ready, with pool']);
  pipeline.setConsent(false);
  expect([pools[1]?.destroy.mock.calls.length, lastStep()]).toEqual([1, 'ready, without pool']);
});

test('no ad is asked for while the form is open, or after it was refused', async () => {
  let answer = (_: typeof consent) => {};
  Object.assign(consent, { status: 'REQUIRED', canRequestAds: false });
  google.loadAndShowConsentFormIfRequired.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const { pipeline, starts } = launch();
  const closed = jest.fn();
  await turns();
  void pipeline.consentFormClosed().then(closed);
  await turns();
  expect([starts.length, closed.mock.calls.length]).toEqual([0, 0]);
  answer(consent);
  await turns();
  expect([starts.length, closed.mock.calls.length, pipeline.snapshot().consentResolved]).toEqual([
    0,
    1,
    true,
  ]);
});
