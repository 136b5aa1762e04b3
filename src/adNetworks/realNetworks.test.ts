/** A process of its own, on a phone that has both networks; the backend chose MAX last time. */
async function launch({ withUnits = true, maxStarts = true } = {}) {
  jest.resetModules();
  const { google } = jest.requireActual<typeof import('../../tools/jest/falseGoogleAds')>(
    '../../tools/jest/falseGoogleAds',
  );
  const { max } = jest.requireActual<typeof import('../../tools/jest/falseMaxAds')>(
    '../../tools/jest/falseMaxAds',
  );
  if (!withUnits) {
    process.env.EXPO_PUBLIC_ADMOB_UNIT_IDS = '';
    process.env.EXPO_PUBLIC_MAX_UNIT_IDS = '';
  }
  if (!maxStarts) max.initialize.mockRejectedValue(new Error('no start'));
  const { asyncStore } = jest.requireActual<typeof import('../device/asyncStore')>('../device/asyncStore');
  const config = { enabled: true, placements: { app_open: true }, mediator: 'max' };
  await asyncStore.setItem('ads.config.v1.lumora', JSON.stringify(config));

  jest.requireActual('./max/registration');
  const gate = jest.requireActual<typeof import('./AdsSdkGate')>('./AdsSdkGate');
  await gate.prestartAds('lumora');
  for (let turn = 0; turn < 50; turn += 1) await new Promise(setImmediate);
  return {
    mediator: gate.chosenMediator(),
    asked: google.requestInfoUpdate.mock.calls.length > 0,
    googleStarted: google.initialize.mock.calls.length > 0,
    maxStarted: max.initialize.mock.calls.length > 0,
  };
}

test.each([
  ['the backend chose MAX', {}, { mediator: 'max', asked: true, googleStarted: false, maxStarted: true }],
  [
    'MAX fails to start, and Google takes over',
    { maxStarts: false },
    { mediator: 'admob', asked: true, googleStarted: true, maxStarted: true },
  ],
  [
    'without ids for ads, nobody is asked about them',
    { withUnits: false },
    { mediator: null, asked: false, googleStarted: false, maxStarted: false },
  ],
])('%s', async (_, phone, expected) => {
  expect(await launch(phone)).toEqual(expected);
});
