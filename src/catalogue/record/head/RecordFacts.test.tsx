import { render, screen } from '@testing-library/react-native';

import { InApp } from '../../../../tools/jest/inApp';
import { Palette } from '../../../design/theme/palettes';
import type { CatalogCard, CatalogRating, CatalogTitleRecord } from '../../../titles/types';
import { episodeHeroArt, episodeHeroFacts, heroScrimOver, recordHeroArtHeight } from './HeroArt';
import { GENRE_PILL_HIT_SLOP, PARENT_TITLE_HIT_SLOP, RecordFacts, RecordRatingsRow } from './RecordFacts';

const IMDB = { source: 'IMDB', score: 7.8, maxScore: 10 };
const TOMATOES = { source: 'ROTTEN_TOMATOES', score: 91, maxScore: 100 };
const METACRITIC = { source: 'METACRITIC', score: 85, maxScore: 100 };
const TMDB = { source: 'TMDB' };

function record(
  card: Partial<CatalogCard> = {},
  ratings: CatalogRating[] = [],
  more: Partial<CatalogTitleRecord> = {},
): CatalogTitleRecord {
  const whole: CatalogCard = { id: 'x', type: 'MOVIE', title: 'T', genres: [], canonicalPath: '/x', ...card };
  const summary = { card: whole, certifications: [], countries: [] };
  return { summary, ratings, cast: [], crew: [], backdrops: [], ...more };
}

const colors = Palette.dark;

test.each([
  ['nothing', record(), null],
  ['what a film is', record({ year: 1922, runtimeMinutes: 95 }, [TOMATOES, IMDB]), '1922·IMDb7.8·95 min'],
  ['a score out of a hundred', record({}, [METACRITIC]), 'Metacritic85/100'],
  ['a score of nothing', record({ year: 0 }, [{ source: 'IMDB', score: 0, maxScore: 10 }]), '0·IMDb0.0'],
  [
    'the seasons and episodes of a series',
    record({ type: 'SERIES', episodeCount: 3 }, [], { totalEpisodeCount: 30 }),
    '3 seasons·30 episodes',
  ],
  [
    'or its length, where it has one',
    record({ type: 'SERIES', episodeCount: 3, runtimeMinutes: 50 }),
    '50 min',
  ],
])('the facts line tells %s', (_, data, line) => {
  render(<RecordFacts data={data} locale="en" colors={colors} arm="card" />, { wrapper: InApp });
  if (line === null) expect(screen.queryByTestId('design-el-factsLine')).toBeNull();
  else expect(screen.getByTestId('design-el-factsLine')).toHaveTextContent(line);
});

test.each([
  ['a single rating', [METACRITIC, TMDB], null],
  [
    'every source',
    [{ ...IMDB, voteCount: 1200 }, TOMATOES, TMDB, { source: 'OTHER', score: 3 }],
    'RatingsIMDb7.8/101.2K votesRotten Tomatoes91%TMDBNot enough ratings yet',
  ],
])('the ratings section for %s', (_, ratings, words) => {
  render(<RecordRatingsRow data={record({}, ratings)} locale="en" colors={colors} />, { wrapper: InApp });
  if (words === null) expect(screen.queryByTestId('design-el-ratingsRow')).toBeNull();
  else expect(screen.getByTestId('design-el-ratingsRow')).toHaveTextContent(words);
});

test('small things on the page can be hit over their whole touch height', () => {
  expect([GENRE_PILL_HIT_SLOP, PARENT_TITLE_HIT_SLOP]).toEqual([{ card: 13, mobilePoster: 15 }, 16]);
});

test('the hero of an episode', () => {
  const image = (url: string) => ({ url, width: 16, height: 9 });
  const facts = record({ year: 2019, runtimeMinutes: 52 }, [{ ...IMDB, score: 7.4 }]);
  expect(episodeHeroFacts('en', facts)).toBe('Aired 2019 · IMDb 7.4 · 52 min');
  expect(episodeHeroFacts('en', record({}, [TMDB]))).toBe('');

  const series = record({}, [], { backdrops: [image('series')] });
  expect(episodeHeroArt({ ...facts, still: image('') }, series)?.url).toBe('series');
  expect(episodeHeroArt({ ...record({ still: image('card') }) }, series)?.url).toBe('card');
  expect(episodeHeroArt(facts, null)).toBeNull();
});

test('art is lower on a phone, and its scrim ends in the colour of the page', () => {
  expect([recordHeroArtHeight(639), recordHeroArtHeight(640)]).toEqual([260, 520]);
  expect(heroScrimOver('#09090b')).toBe(heroScrimOver('black'));
  expect(heroScrimOver('#FFffff').match(/rgba\(255,255,255,/g)).toHaveLength(5);
});
