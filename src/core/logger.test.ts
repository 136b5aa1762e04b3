/*
 * Checks what the logger hands to its sinks and to the console, and how redaction cleans values
 * beforehand. The redaction tests stand alone. The sink tests share two mocks that the first of
 * them registers with the logger's module state, so it has to run first and the others depend on
 * it.
 */
import {
  breadcrumb,
  hasErrorSink,
  logger,
  setBreadcrumbSink,
  setErrorSink,
  type BreadcrumbSink,
  type ErrorSink,
} from './logger';
import { redact } from './reporting/redaction';

/**
 * The logger sorts errors by their name, so a plain Error with another name can stand in for any
 * class.
 */
const named = (name: string, message = 'x') => Object.assign(new Error(message), { name });

test('redaction tells secrets from names that only look like them', () => {
  const secret = { sessionId: 1, apiKey: 1, 'X-Auth-Token': 1, promoCode: 1, userEmail: 1, JWTToken: 1 };
  const plain = { errorCode: 1, statusCode: 1, countryCode: 1, authStep: 1, monkey: 1, keyword: 1 };
  // The set shrinks to this single text only if every member was redacted.
  expect(new Set(Object.values(Object(redact(secret))))).toEqual(new Set(['[redacted]']));
  expect(redact(plain)).toEqual(plain);
});

test.each([
  ['Authorization: BEARER abc', '[redacted]'],
  ['/open?x=1&code=123', '[redacted]'],
  ['token=1', '[redacted]'],
  ['a barcode=1 is fine', 'a barcode=1 is fine'],
  ['x'.repeat(5000), 'x'.repeat(5000)],
])('redacts a text only when it carries a credential: %.30s', (text, expected) => {
  expect(redact(text)).toBe(expected);
});

test('redaction is bounded in depth and size, and survives cycles and hostile members', () => {
  const shared = { a: 1 };
  const hostile = {
    get broken() {
      throw new Error('no');
    },
  };
  // An object met a second time is marked circular even where it is merely repeated, and a getter
  // that throws costs its own member and not the whole copy.
  expect(redact([shared, shared, hostile])).toEqual([{ a: 1 }, '[circular]', { broken: '[unreadable]' }]);
  expect(redact([[[[[[[1]]]]]]])).toEqual([[[[[[['[depth-limit]']]]]]]]);

  const wide = Object.fromEntries(Array.from({ length: 600 }, (_, index) => [`n${index}`, index]));
  const copy = Object.entries(Object(redact(wide)));
  // Of the 600 members the copy keeps values up to n248; n249 holds a marker and one closing entry
  // stands for the rest.
  expect(copy.slice(-3)).toEqual([
    ['n248', 248],
    ['n249', '[size-limit]'],
    ['...', '[truncated]'],
  ]);
  // A member named plainly code is hidden, although errorCode and statusCode pass above.
  expect(redact(Object.assign(new Error('boom'), { code: 'S3CRET' }))).toEqual({
    name: 'Error',
    message: 'boom',
    code: '[redacted]',
  });
});

describe('with sinks', () => {
  const reports = jest.fn<void, Parameters<ErrorSink>>();
  const crumbs = jest.fn<void, Parameters<BreadcrumbSink>>();
  const shown = jest.spyOn(console, 'error');

  test('nothing is delivered before the sinks are there', () => {
    // Without a sink the logger drops the report and keeps no queue, so this one is not delivered
    // later.
    logger.error('Home', 'early');
    expect(hasErrorSink()).toBe(false);
    setErrorSink(reports);
    setBreadcrumbSink(crumbs);
    expect(hasErrorSink()).toBe(true);
  });

  beforeEach(() => {
    // A reset also removes implementations, which matters because later tests install sinks that
    // log or throw.
    reports.mockReset();
    crumbs.mockReset();
    shown.mockReset().mockImplementation();
  });

  // Program errors are tested before the excuse for ADS, so a TypeError is reported there while a
  // plain Error is not. A TypeError whose text speaks of a failed request is excused earlier
  // still.
  test.each([
    ['a program error, anywhere', 'ADS', { error: named('TypeError', 'undefined is not a function') }, true],
    ['a fetch that found no network', 'Home', named('TypeError', 'Network request failed'), false],
    ['an expected failure', 'Home', named('ApiError'), false],
    ['an unexpected plain error', 'Home', { cause: named('Error') }, true],
    ['a plain error of the ad networks', 'ADS', named('Error'), false],
    ['a full disk', 'Home', named('Error', 'MMKV.set(...): Failed to set value for key "a"!'), false],
    ['no error at all', 'Home', { status: 500 }, false],
  ])(
    'a warning leaves a breadcrumb and reports only the unexpected: %s',
    (_, namespace, context, reported) => {
      logger.warn(namespace, 'failed', context);
      expect(crumbs).toHaveBeenCalledTimes(1);
      expect(reports).toHaveBeenCalledTimes(reported ? 1 : 0);
    },
  );

  test('whoever develops sees a mistake in the code, and no lost connection or refusal', () => {
    const mistake = named('TypeError', 'undefined is not a function');
    logger.warn('Home', 'rows failed', mistake);
    logger.error('Home', 'rows failed', { error: named('NetworkError') });
    logger.error('Home', 'rows failed', named('ApiError'));
    // Under test only program errors are printed, and the console gets the error object itself,
    // not a redacted copy.
    expect(shown.mock.calls).toEqual([['[Home] rows failed', mistake]]);
  });

  test('breadcrumbs carry short, clean facts', () => {
    logger.warn('API', 'refused', {
      status: 404,
      path: 'p'.repeat(300),
      reason: '',
      other: 1,
      e: named('ApiError'),
    });
    // The error is found under e, the path is cut to 200 characters, the empty reason is dropped,
    // and other is not among the members that a warning copies.
    expect(crumbs).toHaveBeenLastCalledWith(
      'API',
      'refused',
      { error: 'ApiError: x', status: 404, path: 'p'.repeat(200) },
      'warning',
    );
    breadcrumb('auth', 'step', { step: 2, url: '?token=1', nested: {}, bad: NaN });
    // A breadcrumb takes any member name but only finite numbers and strings, so the object and
    // NaN vanish.
    expect(crumbs).toHaveBeenLastCalledWith('auth', 'step', { step: 2, url: '[redacted]' }, 'info');
  });

  test('reports name their impact, and a sink that logs while delivering is not called again', () => {
    // The inner call arrives while the first report is still being delivered and is dropped;
    // otherwise the two would call each other without end.
    reports.mockImplementation(() => logger.error('Sentry', 'inner'));
    logger.error('Notice', 'a');
    logger.error('constructor', 'b', { error: named('Error') }, { fingerprint: ['f'] });
    logger.error('Notice', 'c', '', { userImpact: 'none' });
    // The impact comes from the call's option, then the namespace, then falls back to risk. The
    // name constructor, which every plain object inherits, must not be taken for an entry. The
    // sink gets a sixth argument only when there is a fingerprint.
    expect(reports.mock.calls).toEqual([
      ['Notice', 'a', '', undefined, 'shown'],
      ['constructor', 'b', { error: { name: 'Error', message: 'x' } }, expect.any(Error), 'risk', ['f']],
      ['Notice', 'c', '', undefined, 'none'],
    ]);
  });

  test('a sink that fails never fails the caller', () => {
    const fail = () => {
      throw new Error('sink');
    };
    reports.mockImplementation(fail);
    crumbs.mockImplementation(fail);
    expect(() => {
      // A RangeError is escalated, so this one warning meets both failing sinks.
      logger.warn('Home', 'x', named('RangeError'));
      logger.error('Home', 'x');
    }).not.toThrow();
  });
});
