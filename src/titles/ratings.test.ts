import { t } from '../i18n/translate';
import { cardRatingRendering, headlineRatingSource, ratingRendering, ratingsRowEntries } from './ratings';

const text = (rendering: ReturnType<typeof ratingRendering>) =>
  rendering && t('en', rendering.key, rendering.params);

test.each([
  [7.25, 10, '7.3'],
  [8.45, 10, '8.5'],
  [7, 10, '7.0'],
  [87.5, 100, '88%'],
  [4, 5, '4'],
  [8, null, null],
])('a card’s score of %s out of %s reads %s', (score, max, expected) => {
  expect(text(cardRatingRendering(score, max))).toBe(expected);
});

test.each([
  ['rotten_tomatoes ', 87, 100, '87%'],
  ['METACRITIC', 74, 100, '74 out of 100'],
  ['IMDB', 8, 10, '8.0 out of 10'],
])('a rating of %s', (source, score, max, expected) => {
  expect(text(ratingRendering(source, score, max))).toBe(expected);
});

const imdb = { source: 'IMDB', score: 8, maxScore: 10 };
const tmdb = { source: 'TMDB', score: 7, maxScore: 10 };
const awaited = { source: 'METACRITIC' };
const halfSent = { source: 'OTHER', score: 3 };

test('the headline rating is the first published source by name', () => {
  expect(headlineRatingSource([tmdb, imdb])).toBe('IMDB');
  expect(headlineRatingSource([{ source: 'IMDB' }, tmdb])).toBe('TMDB');
  expect(headlineRatingSource([awaited])).toBeNull();
});

test('the ratings row needs two published ratings, and then shows the awaited ones too', () => {
  const row = { withholdHeadline: false, enforceFloor: true };
  expect(ratingsRowEntries([imdb, awaited], 2, row)).toEqual([]);
  expect(ratingsRowEntries([tmdb, awaited, imdb, halfSent], 2, row)).toEqual([tmdb, awaited, imdb]);
  expect(ratingsRowEntries([tmdb, imdb], 2)).toEqual([tmdb]);
});
