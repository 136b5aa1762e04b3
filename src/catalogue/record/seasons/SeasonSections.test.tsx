/*
 * Checks the episode list of a season and the row that steps to its neighbours. The tests render
 * against the showcase data, break single requests through trouble where a failure is needed, and
 * assert what reaches the screen and the callbacks.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import { SHOWCASE } from '../../../../backend/data/showcase';
import { trouble } from '../../../../tools/jest/control';
import { InApp } from '../../../../tools/jest/inApp';
import { fetchCatalogRecord } from '../../../titles/records';
import { SeasonEpisodeList, SeasonNeighbourRow } from './SeasonSections';

const season = SHOWCASE.longSeason;

const rows = () => screen.getAllByTestId(/^season-episode-/);

/**
 * One failure only, so that a retry gets through.
 */
const failPage = () => trouble({ kind: 'broken', path: `/catalog/${season}/episodes`, times: 1 });

test('a season longer than a page is read whole', async () => {
  const onLoaded = jest.fn();
  render(<SeasonEpisodeList locale="en" seasonRef={season} onLoaded={onLoaded} />, { wrapper: InApp });
  await screen.findByText('S1:E60');
  expect(rows()).toHaveLength(60);
  // The callback gets the ids of the whole season together, not just those of the last page.
  expect(onLoaded.mock.lastCall?.[0]).toHaveLength(60);
  // The link to the full list belongs to a read that was cut short, so it must be absent here.
  expect(screen.queryByText('All episodes')).toBeNull();
});

test('what came before a failure stays, with the way to the rest', async () => {
  const pages = jest.mocked(globalThis.fetch);
  // Taken before the replacement below, which would otherwise end up calling itself.
  const answer = pages.getMockImplementation();
  pages.mockImplementation(async (url, init) => {
    // Only a request with a cursor, one for a later page, is made to fail; the first page's 50
    // rows arrive as usual.
    if (String(url).includes('cursor=')) await failPage();
    return answer?.(url, init) ?? Response.error();
  });
  render(<SeasonEpisodeList locale="en" seasonRef={season} />, { wrapper: InApp });
  await screen.findByText('All episodes');
  expect(rows()).toHaveLength(50);
});

test('a season that fails at once can be asked for again', async () => {
  await failPage();
  render(<SeasonEpisodeList locale="en" seasonRef={season} />, { wrapper: InApp });
  fireEvent.press(await screen.findByText('Try again'));
  await screen.findByText('S1:E1');
});

test('while one episode is being fetched the others wait, except those without a file', async () => {
  const onEpisodePress = jest.fn();
  // Builds the same list each time, so that the rerender changes nothing but the busy id.
  const list = (busyEpisodeId: string | null) => (
    <SeasonEpisodeList
      locale="en"
      seasonRef={season}
      seriesTitle="The Hour"
      onEpisodePress={onEpisodePress}
      markUnavailable
      busyEpisodeId={busyEpisodeId}
    />
  );
  const { rerender } = render(list(null), { wrapper: InApp });
  const first = await screen.findByText('S1:E1');
  fireEvent.press(first);
  const [target] = onEpisodePress.mock.lastCall ?? [];
  expect(target).toMatchObject({
    type: 'EPISODE',
    seriesTitle: 'The Hour',
    seasonNumber: 1,
    episodeNumber: 1,
  });

  // The id from the press comes back as the busy one, as a caller would do while it fetches the
  // episode.
  rerender(list(target.id));
  expect(screen.getAllByRole('link', { busy: true })).toHaveLength(1);
  const missing = screen.getByTestId(`season-episode-${SHOWCASE.episodeWithoutFile}`);
  expect(missing).toHaveTextContent(/Not available yet/);
  // A row marked unavailable skips the wait, so it can be pressed while the ordinary row below
  // can't.
  expect(missing).toBeEnabled();
  expect(screen.getByTestId(`season-episode-${SHOWCASE.episodeWithoutStill}`)).toBeDisabled();
});

test('a step to another season is called by the name of that season', async () => {
  const read = await fetchCatalogRecord('season', season, 'en');
  if (read.kind !== 'ok') throw new Error(read.kind);
  // Season 0 of a known series is named after the series, so the title 'Extras' must not turn up
  // in the label.
  const specials = { title: 'Extras', seasonNumber: 0, canonicalPath: '/season/x' };
  render(<SeasonNeighbourRow locale="en" data={{ ...read.data, previousSeason: specials }} />, {
    wrapper: InApp,
  });
  const names = screen.getAllByRole('link').map((link) => link.props.accessibilityLabel);
  expect(names).toEqual(['The Magic Lantern Hour Specials', 'The Magic Lantern Hour Season 2']);
});
