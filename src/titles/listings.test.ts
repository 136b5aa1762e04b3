/*
 * Pins down how listing paths treat empty parameters and slugged references, and how episodes are
 * grouped.
 */
import { catalogCreditsPath, catalogEpisodesPath } from './listingPaths';
import { groupEpisodesBySeason } from './listings';

test('a listing path leaves out what is empty, and keeps season 0', () => {
  expect(catalogEpisodesPath('sr_4B2NHK8TQZ', { locale: 'en', season: 0, cursor: '', size: 50 })).toBe(
    '/catalog/sr_4B2NHK8TQZ/episodes?locale=en&season=0&size=50',
  );
});

test.each([
  ['550e8400-e29b-41d4-a716-446655440000', null],
  ['mv_7X9K2M4P1Q-the-general', 'still carries a slug tail (mv_7X9K2M4P1Q-the-general)'],
  [' ', 'is empty'],
])('a listing of "%s"', (ref, fault) => {
  // Kept as a function, so that `toThrow` can call it and catch the error itself.
  const path = () => catalogCreditsPath(ref, { locale: 'en' });
  if (fault === null) expect(path()).toContain(ref);
  else expect(path).toThrow(fault);
});

test('episodes are grouped by runs, as sent', () => {
  // The second run of season 1 stays apart from the first, and the episode without a season gets a
  // group of its own.
  const groups = groupEpisodesBySeason([1, 1, 2, 1, null], (season) => season);
  expect(groups.map(({ seasonNumber, episodes }) => [seasonNumber, episodes.length])).toEqual([
    [1, 2],
    [2, 1],
    [1, 1],
    [null, 1],
  ]);
});
