/*
 * Checks how refusals and timeouts are counted per endpoint and when a count becomes a report. The
 * module under test keeps its counts in module variables, so the setup loads a new copy for each
 * test and hands it the shared mock reporter. The tests then feed in statuses, timeouts and
 * answers and read the mock's calls. Two tables cover the path templates that group the counts and
 * the refusals whose body has to be read first.
 */
import { pathTemplate } from './pathTemplate';

type Bursts = typeof import('./refusalBursts');
const reporter = jest.fn();
let bursts: Bursts;

/** Every test is a process of its own: what was reported stays reported until it ends. */
beforeEach(() => {
  reporter.mockReset();
  // A new copy starts with empty counts and no reporter, so the mock has to be registered again
  // right after loading.
  jest.isolateModules(() => (bursts = jest.requireActual<Bursts>('./refusalBursts')));
  bursts.registerBurstReporter(reporter);
});

const times = (count: number, act: (index: number) => void) =>
  Array.from({ length: count }, (_, index) => act(index));

test.each([
  ['/catalog/title/mv_0123456789?locale=en', '/catalog/title/:id'],
  ['/community/posts/p1/replies#top', '/community/posts/:id/replies'],
  ['/library/downloads/link/', '/library/downloads/link/'],
])('%s is counted as %s', (path, template) => {
  expect(pathTemplate(path)).toBe(template);
});

test('the fifth refusal of one endpoint is reported, once', () => {
  // Six different ids fall under one template and `delete` is upper-cased, so they share a count.
  // The fifth call reports and the sixth is ignored, which is why the count reads 5.
  times(6, (index) => bursts.noteApiStatus('delete', `/collections/c${index}`, 403));
  // Nine rounds pass the threshold, yet 401, 402, 404 and 429 are exempt and 500 lies outside the
  // 4xx range.
  times(9, () => [401, 402, 404, 429, 500].forEach((status) => bursts.noteApiStatus('GET', '/home', status)));
  expect(reporter.mock.calls).toEqual([
    [
      {
        kind: 'refusal-burst',
        method: 'DELETE',
        pathTemplate: '/collections/:id',
        statusClass: '403',
        count: 5,
        message: '[API] 5 403 answers on DELETE /collections/:id this session',
      },
    ],
  ]);
});

test('a burst waits for its reporter', () => {
  bursts.registerBurstReporter(null);
  // Without a reporter the count goes on growing past the threshold: seven are held here, and the
  // next one is reported as 8.
  times(7, () => bursts.noteApiStatus('GET', '/home', 400));
  bursts.registerBurstReporter(reporter);
  bursts.noteApiStatus('GET', '/home', 400);
  expect(reporter).toHaveBeenCalledWith(expect.objectContaining({ count: 8 }));
});

test('timeouts tell a dead link from a slow endpoint, and a dead link is told once until something answers', () => {
  const links = () => reporter.mock.calls.map(([report]) => `${report.pathTemplate} ${report.link}`);
  // An answer between two timeouts of the same endpoint proves the link alive, so the fifth is
  // told as answering.
  times(5, () => {
    bursts.noteApiTimeout('GET', '/home');
    bursts.noteApiAnswer();
  });
  times(5, () => bursts.noteApiTimeout('GET', '/explore'));
  // This burst is swallowed because the dead link was already told. Its count starts over but the
  // endpoint isn't marked as reported, so it can still speak up later.
  times(5, () => bursts.noteApiTimeout('GET', '/library'));
  expect(links()).toEqual(['/home answering', '/explore dead']);

  bursts.noteApiAnswer();
  // The answer lifted the silence, but the count restarted at zero: four timeouts stay quiet and
  // the fifth reports.
  times(4, () => bursts.noteApiTimeout('GET', '/library'));
  expect(links()).toHaveLength(2);
  bursts.noteApiTimeout('GET', '/library');
  expect(links()[2]).toBe('/library dead');
});

test.each([
  [403, 'GET', '/home', true],
  [400, 'DELETE', '/auth/oauth2/link/confirm?x=1', true],
  [400, 'POST', '/community/posts/p1/replies', true],
  [400, 'GET', '/community/posts/p1/replies', false],
  [400, 'POST', '/home', false],
  [404, 'POST', '/auth/phone/request', false],
])('%i on %s %s waits for its body: %p', (status, method, path, expected) => {
  expect(bursts.defersRefusal(status, method, path)).toBe(expected);
});
