/*
 * Checks that page draining stops at its cap, that the season chips switch the guide between one
 * season and all, and that an episode without a file leads to a request. The first test runs the
 * hook alone with a simulated loader; the others render whole screens in the InApp wrapper on
 * showcase data.
 */
import { act, fireEvent, render, renderHook, screen, within } from '@testing-library/react-native';
import { useRef, useState } from 'react';

import { SHOWCASE } from '../../../backend/data/showcase';
import { InApp } from '../../../tools/jest/inApp';
import { EpisodesScreen } from './EpisodesScreen';
import { LumoraEpisodesRoute } from './LumoraEpisodesRoute';
import { DRAIN_MAX_PAGES, usePageDrain } from './pageDrain';

test('a backend that always names the same next page is asked for a while, not for ever', async () => {
  const { result } = renderHook(() => {
    const [reads, setReads] = useState(0);
    const [loadingMore, setLoadingMore] = useState(false);
    const [stalled, setStalled] = useState(false);
    const drainedPagesRef = useRef(0);
    const loadMore = () => {
      setReads((count) => count + 1);
      setLoadingMore(true);
      // Loading ends in a later task. As the cursor stays the same, this change of loadingMore is
      // what sets off the next read.
      setTimeout(() => setLoadingMore(false));
    };
    usePageDrain({
      ready: true,
      stalled,
      loadingMore,
      nextCursor: 'again',
      drainedPagesRef,
      setStalled,
      loadMore,
    });
    return { reads, stalled };
  });
  // Makes 61 turns for 60 reads, because after the last read the effect must run once more to find
  // the cap reached and set stalled.
  for (let page = 0; page <= DRAIN_MAX_PAGES; page += 1) {
    await act(() => new Promise((resolve) => setTimeout(resolve)));
  }
  expect(result.current).toEqual({ reads: DRAIN_MAX_PAGES, stalled: true });
});

test('a season is read by itself, and named by what it holds', async () => {
  render(<EpisodesScreen locale="en" recordRef={SHOWCASE.longSeries} kind="series" />, { wrapper: InApp });
  fireEvent.press(await screen.findByTestId('season-chip-2'));
  expect(await screen.findByRole('header', { name: 'Season 2 · 40 episodes' })).toBeVisible();
  expect(screen.queryByRole('header', { name: /^Season 1/ })).toBeNull();

  // Season 2 is chosen at this point, so the press returns to all seasons instead of opening the
  // sheet.
  fireEvent.press(screen.getByTestId('season-chip-all'));
  expect(await screen.findByRole('header', { name: 'Season 1 · 60 episodes' })).toBeVisible();
});

test('an episode without a file leads to a request for it, not to its files', async () => {
  render(<LumoraEpisodesRoute locale="en" recordRef={SHOWCASE.longSeason} kind="season" />, {
    wrapper: InApp,
  });
  const row = await screen.findByTestId(`episode-${SHOWCASE.episodeWithoutFile}`);
  expect(within(row).getByText('Not available yet')).toBeVisible();
  fireEvent.press(within(row).getByRole('button', { name: 'Request it' }));
  expect(await screen.findByText(/There's no file for this yet/)).toBeVisible();
});
