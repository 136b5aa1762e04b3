/*
 * Checks lookups against the real catalogues: fallback words, one-time reporting and aliases. All
 * three rest on module state, so it is cleared before each test.
 */
import {
  hasTranslation,
  resetMissingKeyReports,
  setKeyAliases,
  setMissingKeySink,
  t,
  tOrKey,
} from './translate';

beforeEach(() => {
  setKeyAliases({});
  setMissingKeySink(null);
  resetMissingKeyReports();
});

test('a missing key reads as words, and is told once even when the listener fails', () => {
  const sink = jest.fn(() => {
    throw new Error('reporting is down');
  });
  expect(t('de', 'auth.noSuchText')).toBe('No such text');
  setMissingKeySink(sink);
  expect(t('de', 'auth.noSuchText')).toBe('No such text');
  expect(tOrKey('de', 'auth.noSuchText')).toBe('auth.noSuchText');
  // The first lookup ran without a listener, which leaves the key untold; of the two later ones
  // only the first reports it.
  expect(sink.mock.calls).toEqual([['auth.noSuchText', 'de']]);
});

test('wild keys cannot flood the reports', () => {
  const sink = jest.fn();
  setMissingKeySink(sink);
  for (let i = 0; i < 600; i++) t('en', `wild.key${i}`);
  expect(sink).toHaveBeenCalledTimes(500);
});

test('an alias is followed one step, for every kind of lookup', () => {
  // A second step would turn 'no.such' into 'Exit'; stopping at 'ads.label' gives 'Ad'.
  setKeyAliases({ 'no.such': 'ads.label', 'ads.label': 'ads.exit.exit' });
  expect(t('en', 'no.such')).toBe('Ad');
  expect(tOrKey('en', 'ads.label')).toBe('Exit');
  expect(hasTranslation('th', 'no.such')).toBe(true);
});
