import { relocaleNavigationState } from './relocale';

const stack = (movie: string, other = 'en') => ({
  index: 0,
  routes: [
    {
      key: 'locale',
      name: '[locale]',
      params: { locale: other, screen: '(tabs)', params: { locale: other, screen: '(home)' } },
      state: {
        routes: [{ key: 'movie', name: 'movie/[ref]', params: { locale: movie, ref: 'mv_1' } }],
        preloadedRoutes: [{ key: 'later', name: 'person/[ref]', params: { locale: other } }],
      },
    },
  ],
});

test.each([
  ['every open screen moves, however deep', stack('en'), stack('de', 'de')],
  ['another spelling counts as another language', stack('de-AT', 'de'), stack('de', 'de')],
  ['a language that nobody knows stays', stack('xx'), stack('xx', 'de')],
])('%s', (_, before, after) => {
  expect(relocaleNavigationState(before, 'de')).toEqual(after);
});

test('where nothing changes, the state is the very same', () => {
  const state = stack('de', 'de');
  expect(relocaleNavigationState(state, 'de')).toBe(state);
});
