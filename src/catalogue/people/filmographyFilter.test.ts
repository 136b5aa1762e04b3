import { act, renderHook } from '@testing-library/react-native';

import { InApp } from '../../../tools/jest/inApp';
import type { PersonFilmographyEntry } from '../../titles/types';
import { useFilmographyFilter } from './filmographyFilter';

const credit = (id: string, work: Partial<PersonFilmographyEntry>): PersonFilmographyEntry => ({
  id: id as PersonFilmographyEntry['id'],
  title: id,
  type: 'MOVIE',
  character: null,
  canonicalPath: `/movie/${id}`,
  ...work,
});

const played = credit('played', { character: '' });
const directed = credit('directed', { job: 'Director' });
const both = credit('both', { character: 'The Boy', jobs: [' ', 'Director'] });

test.each([
  [
    'a role and a job stand on both sides',
    [played, directed, both],
    ['played', 'both'],
    ['directed', 'both'],
    4,
  ],
  ['an unnamed role is a role', [played], ['played'], [], 1],
  ['no role is work behind the camera', [credit('helped', {})], [], ['helped'], 1],
])('%s', (_, entries, acting, crew, all) => {
  const { result } = renderHook(() => useFilmographyFilter(entries), { wrapper: InApp });
  expect(result.current.acting.map(({ id }) => id)).toEqual(acting);
  expect(result.current.crew.map(({ id }) => id)).toEqual(crew);
  expect(result.current.counts.all).toBe(all);
});

test('a choice rests while there is nothing to choose, and holds again later', () => {
  const { result, rerender } = renderHook(
    (entries: PersonFilmographyEntry[]) => useFilmographyFilter(entries),
    {
      initialProps: [played, directed],
    },
  );
  act(() => result.current.setTab('crew'));
  rerender([played]);
  expect(result.current.tab).toBe('all');
  rerender([played, directed]);
  expect(result.current.tab).toBe('crew');
});
