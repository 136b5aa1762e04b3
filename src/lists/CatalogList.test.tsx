import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { Text } from 'react-native';

import { InApp } from '../../tools/jest/inApp';
import { AdsRuntimeProvider } from '../ads/AdsRuntimeProvider';
import { NO_ADS, type AdsRuntime, type NativeAd } from '../ads/runtime';
import { CatalogList, type CatalogListProps } from './CatalogList';

const titles = (count: number) => Array.from({ length: count }, (_, n) => `Film ${n}`);

function list(props: Partial<CatalogListProps<string>>, ads: AdsRuntime = NO_ADS): ReactElement {
  return (
    <InApp>
      <AdsRuntimeProvider runtime={ads}>
        <CatalogList
          locale="en"
          data={titles(30)}
          keyExtractor={(title) => title}
          renderItem={(title) => <Text>{title}</Text>}
          {...props}
        />
      </AdsRuntimeProvider>
    </InApp>
  );
}

const scrollTo = (offset: number | undefined) =>
  fireEvent.scroll(screen.getByTestId('catalog-list'), {
    nativeEvent: {
      contentOffset: { x: 0, y: offset },
      contentSize: { width: 400, height: 3000 },
      layoutMeasurement: { width: 400, height: 800 },
    },
  });

const backToTop = () => screen.getByTestId('catalog-list-back-to-top', { includeHiddenElements: true });

test('a list shows its first rows, and its way back to the top only from below', () => {
  render(list({}));
  expect(screen.getByText('Film 0')).toBeOnTheScreen();
  expect(backToTop()).toBeDisabled();
  scrollTo(100);
  expect(backToTop()).toBeEnabled();
  scrollTo(undefined);
  expect(backToTop()).toBeEnabled();
});

test('an ad that is ready stands among the first rows, and goes when ads are withdrawn', () => {
  const destroy = jest.fn();
  const ready: NativeAd[] = [{ mediaContent: null, destroy }];
  const ads: AdsRuntime = {
    ...NO_ADS,
    listAdFor: () => 'native_feed',
    takeListAd: () => ready.pop() ?? null,
    renderListAd: () => <Text>An ad</Text>,
  };
  render(list({ adSurface: 'explore' }, ads));
  expect(screen.getByText('An ad')).toBeOnTheScreen();
  screen.rerender(list({ adSurface: 'explore' }, NO_ADS));
  expect(screen.queryByText('An ad')).toBeNull();
  expect(destroy).toHaveBeenCalledTimes(1);
});

test('an empty list says so, and a list that expects more shows it', () => {
  render(list({ data: [], empty: <Text>Nothing here</Text> }));
  expect(screen.getByText('Nothing here')).toBeOnTheScreen();
  act(() => screen.rerender(list({ exhausted: false, onEndReached: () => {} })));
  expect(screen.getByTestId('catalog-list-loading-more')).toBeOnTheScreen();
});
