/*
 * Checks which paths an install referrer may open, and that this happens once for each install.
 * The first tests read only the text; the last one plays whole launches against a storage in
 * memory.
 */
import { installReferrerPath, openInstallReferrerOnce } from './installReferrer';

const MOVIE = 'mv_7X9K2M4P1Q';
const UUID = '01234567-89ab-cdef-0123-456789ABCDEF';
/**
 * The path is encoded, as its slashes and question marks would otherwise mix with the referrer's
 * own fields.
 */
const referrer = (path: string) => `utm_source=share&path=${encodeURIComponent(path)}`;

test.each([
  [`/en/movie/${MOVIE}`, true],
  [`/2/pt-br/movie/${MOVIE}`, `/pt-br/movie/${MOVIE}`],
  [`/zh-TW/movie/${MOVIE}`, true],
  [`/en/collections/${UUID}`, true],
  [`/en/community/p/${UUID}`, true],
  [`/EN/movie/${MOVIE}`, null],
  [`/en/series/${MOVIE}`, null],
  [`/en/movie/${MOVIE}/`, null],
  [`/en/movie/${MOVIE}?next=/auth`, null],
  [`/en/community/p/${UUID}/edit`, null],
  [`/en/community/posts/${UUID}`, null],
  ['/en/settings', null],
  ['//elsewhere.example/en', null],
])('of what a referrer names, only shared pages open: %s', (path, opened) => {
  // `true` stands for the path unchanged. A text is what it becomes: `/2/pt-br/…` opens as
  // `/pt-br/…`.
  expect(installReferrerPath(referrer(path))).toBe(opened === true ? path : opened);
});

test.each([null, ' ', 'path=%E0%A4', `path=/en/movie+/${MOVIE}`, `xpath=/en/movie/${MOVIE}`])(
  'a referrer like %j opens nothing',
  (text) => expect(installReferrerPath(text)).toBeNull(),
);

test('a shared page opens in its tab, once for each install, and never over a link', async () => {
  const open = jest.fn();
  // One `kept` map is one install, so passing it again is a later launch.
  const launch = (kept: Map<string, string>, initialUrl: string | null) =>
    openInstallReferrerOnce({
      readReferrer: async () => referrer(`/en/movie/${MOVIE}`),
      initialUrl: async () => initialUrl,
      storage: {
        getItem: async (key) => kept.get(key) ?? null,
        setItem: async (key, value) => void kept.set(key, value),
      },
      open,
    });

  const phone = new Map<string, string>();
  await launch(phone, null);
  await launch(phone, null);
  expect(open.mock.calls).toEqual([[`/en/(tabs)/(home)/movie/${MOVIE}`]]);

  const other = new Map<string, string>();
  // A launch by a link uses up the one chance: the next launch, without a link, opens nothing
  // either.
  await launch(other, 'https://example.test/en/sign-in');
  await launch(other, null);
  expect(open).toHaveBeenCalledTimes(1);
});
