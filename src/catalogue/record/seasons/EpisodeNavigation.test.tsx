/*
 * Checks the ways out of an episode's page: the wording of a step to a neighbour, the press on it,
 * the menu rows towards the series, and the header. The wording is tested on plain objects without
 * rendering. The other tests read a showcase episode through fetchCatalogRecord and override just
 * the fields they are about.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import { SHOWCASE } from '../../../../backend/data/showcase';
import { InApp } from '../../../../tools/jest/inApp';
import { appRouter } from '../../../navigation/routerBinding';
import { fetchCatalogRecord } from '../../../titles/records';
import type { CatalogEpisodeRecord } from '../../../titles/types';
import { episodeHeaderTitle, episodeSeriesMenuRows, RecordEpisodeNav } from './EpisodeNavigation';
import { episodeStepText } from './EpisodeStepCards';

async function episode(): Promise<CatalogEpisodeRecord> {
  const read = await fetchCatalogRecord('episode', SHOWCASE.serialEpisode, 'en');
  // Narrows the result to a successful one, so a failed read stops the test with its kind as the
  // message.
  if (read.kind !== 'ok') throw new Error(read.kind);
  return read.data;
}

const pilot = { title: 'Pilot', canonicalPath: '/episode/x', seasonNumber: 1, episodeNumber: 1 };

test.each([
  ['the same season', 'next', pilot, 1, 'Next S1 · E1'],
  ['a season before', 'previous', pilot, 2, 'Previous season S1 · E1'],
  ['the specials', 'previous', { ...pilot, seasonNumber: 0 }, 1, 'Previous season S0 · E1'],
  ['an unknown season', 'next', { ...pilot, seasonNumber: null }, 1, 'Next'],
  ['from an unknown season', 'next', pilot, null, 'Next S1 · E1'],
] as const)('a step to %s', (_, side, neighbour, season, words) => {
  const { kicker, code } = episodeStepText('en', side, neighbour, season);
  // The code is null when the neighbour's season is unknown; filtering it out leaves just 'Next'.
  expect([kicker, code].filter(Boolean).join(' ')).toBe(words);
});

test('an only neighbour takes the whole row, and its page takes the place of this one', async () => {
  // Stubbed so that the press is recorded without navigating.
  const replace = jest.spyOn(appRouter, 'replace').mockReturnValue();
  const data = await episode();
  const next = { ...pilot, title: 'The Ring', episodeNumber: 2 };
  render(
    <RecordEpisodeNav
      locale="en"
      data={{ ...data, previousEpisode: null, nextEpisode: next }}
      variant="cards"
    />,
    {
      wrapper: InApp,
    },
  );
  fireEvent.press(screen.getByRole('link', { name: 'Next, S1 · E2, The Ring' }));
  expect(replace).toHaveBeenCalledWith('/en/episode/x');
});

test('the menu leads to the series and its lists of episodes, as far as the record knows them', async () => {
  const data = await episode();
  const keys = (record: CatalogEpisodeRecord) =>
    episodeSeriesMenuRows('en', record, () => {}).map(({ key }) => key);
  expect(keys(data)).toEqual(['go-to-series', 'season-episodes', 'all-seasons']);
  // Without a parent season there is no address for its list, so that row goes while the one for
  // all seasons stays.
  expect(keys({ ...data, parentSeason: null })).toEqual(['go-to-series', 'all-seasons']);
  expect(keys({ ...data, parentSeries: null })).toEqual([]);

  expect(episodeHeaderTitle('en', data)).toEqual({
    title: 'Les Vampires (1915)',
    subtitle: 'Season 1 · Episode 1',
  });
  // A blank title is truthy, so this shows that the header trims before it decides.
  const nameless = data.parentSeries && { ...data.parentSeries, title: ' ' };
  expect(episodeHeaderTitle('en', { ...data, parentSeries: nameless })).toBeNull();
});
