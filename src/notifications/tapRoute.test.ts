import { isReviewMomentNotification, notificationTapRoute } from './tapRoute';

const MOVIE = 'mv_7X9K2M4P1Q';

test.each([
  [
    'an app path wins over other links',
    { path: `/de/movie/${MOVIE}`, actionUrl: '/community/p/1' },
    `/en/movie/${MOVIE}`,
  ],
  [
    'a path to another host is passed over',
    { path: '//evil.example/x', link: '/community/p/1' },
    '/en/community/p/1',
  ],
  ['nothing to open', {}, '/en/notifications'],
  [
    'a sign-in link names the real target',
    { url: `https://site.example/de/auth?a=1&redirect=%2Fde%2Fmovie%2F${MOVIE}` },
    `/en/movie/${MOVIE}`,
  ],
  ['an answer of the support desk', { path: '/de/support/tickets/a%20b?x=1' }, '/en/support/tickets/a%20b'],
  ['a title by its public id alone', { path: `/title/${MOVIE}` }, `/en/movie/${MOVIE}`],
  ['a title id of no kind', { path: '/title/xx_1' }, '/en/notifications'],
  ['a title id that would lead elsewhere', { path: '/title/mv_%2F..%2Fadmin' }, '/en/notifications'],
  [
    'statements under their old address',
    { path: '/settings/account/statements' },
    '/en/community/statements',
  ],
  ['a thread with a language in front', { path: '/de/community/p/1' }, '/en/notifications'],
  ['the staff’s pages', { path: '/admin/users' }, '/en/notifications'],
])('%s', (_, data, route) => {
  expect(notificationTapRoute(data, 'en')).toBe(route);
});

test('without a desk, its answer opens the notification centre', () => {
  expect(notificationTapRoute({ path: '/support/tickets/1' }, 'en', false)).toBe('/en/notifications');
});

test.each([
  ['catalog.availability.title.available', null, true],
  ['community.request.state_changed', 'fulfilled', true],
  ['community.request.state_changed', 'declined', false],
])('%s with the outcome %s is good news: %s', (type, outcome, isGood) => {
  expect(isReviewMomentNotification({ type, outcome })).toBe(isGood);
});
