import { configure } from '@testing-library/react-native';

import { resetMissingKeyReports, setMissingKeySink } from '../../src/i18n/translate';

// A busy machine takes seconds to load a screen for the first time.
configure({ asyncUtilTimeout: process.env.CI ? 25_000 : 5_000 });

// Every test talks to the stand-in backend: only the wire is cut, and nothing leaves the machine.
beforeEach(() => {
  const standIn = (): typeof import('../../backend/app') => require('../../backend/app');
  jest
    .spyOn(globalThis, 'fetch')
    .mockReset()
    .mockImplementation(async (url, init) => standIn().backend.request(String(url), init));
});

afterEach(() => {
  const state: typeof import('../../backend/state') = require('../../backend/state');
  state.resetBackend();
});

// A text that no catalogue has fails the test that met it: people would read words made from its key.
const missingTexts: string[] = [];
beforeEach(() => {
  resetMissingKeyReports();
  setMissingKeySink((key) => missingTexts.push(key));
});
afterEach(() => expect(missingTexts.splice(0)).toEqual([]));

// A timer that outlives its tests would run in a world that is gone, and could end the worker with it.
const timers = new Set<ReturnType<typeof setTimeout>>();
const plan = globalThis.setTimeout;
globalThis.setTimeout = Object.assign((...planned: Parameters<typeof plan>) => {
  const timer = plan(...planned);
  timers.add(timer);
  return timer;
}, plan);
afterAll(() => timers.forEach(clearTimeout));
