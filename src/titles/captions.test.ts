import { t as translate } from '../i18n/translate';
import { episodeDisplayTitle, formatChildCounts, recordDisplayTitle, seasonCardCaption } from './captions';
import type { CatalogCard } from './types';

const t = (key: string, params?: Record<string, string | number>) => translate('en', key, params);
const card = (fields: Partial<CatalogCard>): CatalogCard => ({
  id: 'sn_0000000001',
  type: 'SEASON',
  title: 'Chapter house',
  genres: [],
  canonicalPath: '/season/sn_0000000001',
  ...fields,
});

test.each([
  ['SERIES', 3, 62, ['3 seasons', '62 episodes']],
  ['SEASON', 10, 62, ['10 episodes']],
  ['SERIES', 0, null, ['0 seasons']],
  ['MOVIE', null, undefined, []],
] as const)('a %s with %s and %s below it', (type, first, second, texts) => {
  expect(formatChildCounts(type, first, second, t)).toEqual(texts);
});

test.each([
  [{ seriesTitle: ' Les Vampires ', seasonNumber: 1, seasonNumberTo: 3 }, 'Les Vampires, Seasons 1-3'],
  [{ seriesTitle: 'Les Vampires', seasonNumber: 1, seasonNumberTo: 1 }, 'Les Vampires, Season 1'],
  [{ seriesTitle: ' ', seasonNumber: 1 }, undefined],
  [{ seriesTitle: 'Les Vampires' }, undefined],
])('the caption of a season card %j', (fields, spoken) => {
  expect(seasonCardCaption(card(fields), t)?.ariaLabel).toBe(spoken);
});

test.each([
  [{ seriesTitle: 'Judex', seasonNumber: 5, episodeNumber: 14 }, 'Judex · S5:E14'],
  [{ seriesTitle: 'Judex', seasonNumber: 5 }, 'Judex'],
  [{ seriesTitle: '' }, 'Chapter house'],
])('the full title of an episode %j', (fields, title) => {
  expect(episodeDisplayTitle(card({ type: 'EPISODE', ...fields }), 'en')).toBe(title);
});

test.each([
  ['Judex', 0, 'Judex Specials'],
  ['Judex', 2, 'Judex Season 2'],
  [undefined, 2, 'Chapter house'],
])('a season of %s with the number %s is titled %s', (series, seasonNumber, title) => {
  const record = {
    summary: { card: card({ seasonNumber }) },
    parentSeries: series ? { title: series } : null,
  };
  expect(recordDisplayTitle('en', record)).toBe(title);
});
