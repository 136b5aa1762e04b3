/*
 * Checks how a low band shares its height between title and synopsis, and that the slide timer
 * counts only time in view. The second test drives the rendered hero with fake timers and reads
 * the title on show.
 */
import { act, render, screen } from '@testing-library/react-native';

import { InApp } from '../../../tools/jest/inApp';
import type { CatalogCard } from '../../titles/types';
import { HomeSpotlightHero } from './SpotlightHero';
import { bandCopyLayout } from './spotlightLayout';

// With actions, 64 px are taken at the bottom. One synopsis line needs 16 + 6 = 22 and leaves the
// title 42, above its least 32; a second would leave 26. At scale 1.3 one line leaves 37, under
// the grown minimum of 41.6, so none stays.
test.each([
  ['actions leave one line', { hasActionRow: true }, [1, 86, 42, 42]],
  ['without them three fit', {}, [3, 68, 60, 44]],
  ['large texts push the synopsis out', { hasActionRow: true, fontScale: 1.3 }, [0, 64, 64, 44]],
])('on a low band, %s', (_, more, expected) => {
  const band = { bandHeightPx: 128, isPhone: true, hasActionRow: false, hasSynopsis: true };
  const { synopsisLines, logoWrapBottomPx, titleBoxPx, logoHeightPx } = bandCopyLayout({ ...band, ...more });
  expect([synopsisLines, logoWrapBottomPx, titleBoxPx, logoHeightPx]).toEqual(expected);
});

test('a slide keeps the time it has left through a pause', () => {
  jest.useFakeTimers();
  const items = ['One', 'Two'].map((title): CatalogCard => ({
    id: title,
    type: 'MOVIE',
    title,
    genres: [],
    canonicalPath: `/movie/${title}`,
  }));
  const hero = (inView: boolean) => (
    <HomeSpotlightHero
      locale="en"
      row={{ rowKey: 'spotlight', kind: 'SPOTLIGHT', title: '', items, itemCap: 0 }}
      seed={null}
      overlays={new Map()}
      inView={inView}
    />
  );
  const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms));
  const shown = () => screen.getByTestId('home-band-title', { includeHiddenElements: true }).props.children;

  render(hero(true), { wrapper: InApp });
  wait(15_000);
  screen.rerender(hero(false));
  wait(60_000);
  screen.rerender(hero(true));
  // Makes 19.9 seconds in view; the minute away adds nothing.
  wait(4_900);
  expect(shown()).toBe('One');
  wait(200);
  expect(shown()).toBe('Two');
  // One more full turn wraps from the last slide to the first.
  wait(20_000);
  expect(shown()).toBe('One');
  jest.useRealTimers();
});
