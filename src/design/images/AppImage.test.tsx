/*
 * Checks which address AppImage shows after failures and loads, by reading the source handed to
 * the picture and firing its events by hand. Fake timers let the wait before a late pass go by at
 * once.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { ThemeProvider } from '../theme/ThemeProvider';
import { AppImage } from './AppImage';
import type { ImageRecord } from './imageRecord';

jest.useFakeTimers();

const at = (name: string) => `https://images.example/${name}`;
const poster: ImageRecord = {
  url: at('plain'),
  width: 1000,
  height: 1500,
  srcset: [200, 400, 800].map((width) => ({ url: at(`w${width}`), width })),
};

/**
 * The source may be a string, an object or an array; flat() makes one list of them and the first
 * entry counts.
 */
const shown = () => {
  const [source] = [screen.getByTestId('poster').props.source].flat();
  return typeof source === 'string' ? source : source?.uri;
};
const fail = () => fireEvent(screen.getByTestId('poster'), 'error', { nativeEvent: { error: 'broken' } });

test('a picture climbs its ladder, gives up calmly, and comes back by itself', () => {
  const onError = jest.fn();
  render(
    <ThemeProvider app="lumora">
      <AppImage testID="poster" image={poster} boxWidth={150} style={{ height: 225 }} onError={onError} />
    </ThemeProvider>,
  );
  expect(shown()).toBe(at('w400'));
  // The first failure tries the same address again; the second leaves no source and reaches
  // onError.
  fail();
  expect(shown()).toBe(at('w400'));
  fail();
  expect(shown()).toBeUndefined();
  expect(onError).toHaveBeenCalledTimes(1);

  act(() => void jest.advanceTimersByTime(4_500));
  expect(shown()).toBe(at('w400'));
  fireEvent(screen.getByTestId('poster'), 'load', { nativeEvent: { source: { url: at('w400') } } });
  expect(shown()).toBe(at('w400'));
});

test('a recycled view shows its new picture at once', () => {
  const other = { ...poster, url: at('other'), srcset: [{ url: at('other400'), width: 400 }] };
  const tree = (image: ImageRecord) => <AppImage testID="poster" image={image} boxWidth={150} />;
  render(tree(poster));
  fail();
  fail();
  // The new url changes the key of the loading state, so the first picture's failures no longer
  // count.
  screen.rerender(tree(other));
  expect(shown()).toBe(at('other400'));
});
