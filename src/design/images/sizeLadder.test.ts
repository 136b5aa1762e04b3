import type { ImageRecord } from './imageRecord';
import { ladderOf, nextLoadable, pickRungUrl, requiredPixelWidth, type Fit } from './sizeLadder';

const poster: ImageRecord = {
  url: 'plain',
  width: 600,
  height: 900,
  srcset: [
    { url: 'w800', width: 800 },
    { url: 'w200', width: 200 },
    { url: '', width: 100 },
    { url: 'w400', width: 400 },
  ],
};

test.each<[number, number | null, number, Fit, number]>([
  [100, null, 3, 'cover', 300],
  [100, 150, 2, 'cover', 200],
  [100, 120, 2, 'contain', 160],
])('a box of %s × %s at ratio %s, %s, needs %s pixels', (width, height, ratio, fit, pixels) => {
  expect(requiredPixelWidth(poster, width, height, ratio, fit)).toBe(pixels);
});

test.each([
  [160, 'w200'],
  [300, 'w400'],
  [5000, 'w800'],
])('%s pixels are served by %s', (required, url) => expect(pickRungUrl(poster, required)).toBe(url));

test('what failed is replaced by something larger, never by something twice too large or blurred', () => {
  const next = (...failed: string[]) => nextLoadable(ladderOf(poster), poster, 300, new Set(failed));
  expect(next('w400')).toBe('plain');
  expect(next('w400', 'plain')).toBeNull();
});
