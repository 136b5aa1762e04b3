/*
 * Pins down what the scrubber removes from texts, addresses, breadcrumbs and whole events, and
 * what it leaves readable. The tables feed single strings through the text and address functions.
 * The later tests pass structured data through the breadcrumb and event functions, which build on
 * those two. The last tests cover the depth limit for nested data and the fallback for an event
 * that throws while it is cleaned.
 */
import type { Event } from '@sentry/react-native';

import { maskText, sanitizeUrl, scrubBreadcrumb, scrubEvent } from './scrub';

// The rows also fix what must survive: the bracket before or after an address, neighbouring
// cookies and parameters, the port, and the path around a redacted segment. In the last row
// `+12.34.567` has seven digits but no space, bracket or dash, so nine would be needed.
test.each([
  ['scan otpauth://totp/x?secret=A now', 'scan otpauth://[redacted] now'],
  ['(otpauth-migration%3A%2F%2Foffline?data=A', '(otpauth://[redacted]'],
  ['Cookie: a=1; TAVORIN_SESSION=abc.def; b=2', 'Cookie: a=1; TAVORIN_SESSION=[redacted]; b=2'],
  ['sent bearer  abc-1/2=', 'sent Bearer [redacted]'],
  ['at https://me:pw@x.example:8443/a%20b?token=1#top)', 'at https://x.example:8443/a b)'],
  [
    'GET https://x.example/de/support/verify/abc/next',
    'GET https://x.example/de/support/verify/[redacted]/next',
  ],
  ['/open?a=1&Code=xyz&b=2', '/open?a=1&Code=[redacted]&b=2'],
  ['/support/guest/abc?x', '/support/guest/[redacted]?x'],
  ['from ada.l+x%40mail.example.org', 'from [redacted]'],
  ['+1 (555) 010-2345', '[redacted]'],
  ['+155501023456', '[redacted]'],
  ['+12345 and +12.34.567', '+12345 and +12.34.567'],
])('%s is told as %s', (text, expected) => {
  expect(maskText(text)).toBe(expected);
});

// A scheme such as `app:` has no origin of its own, so its path alone is left.
test.each([
  ['/open?token=1', '/open'],
  ['https://x.example/a?b#c', 'https://x.example/a'],
  ['app:///main.bundle', '/main.bundle'],
  ['', ''],
  [undefined, undefined],
])('the address %p leaves as %p', (address, expected) => {
  expect(sanitizeUrl(address)).toBe(expected);
});

test('a breadcrumb is cleaned, or dropped when it holds what must never be told', () => {
  // Names are compared in lower case, so the capital letter doesn't save this breadcrumb.
  expect(scrubBreadcrumb({ data: { Authorization: 'x' } })).toBeNull();
  const list = ['a@b.example', 1, new Error('+1 555 010 2345'), {}];
  // `authorizationHeader` is not one of the forbidden names, which must match whole, so the
  // breadcrumb stays and the value is masked as text.
  expect(
    scrubBreadcrumb({
      message: 'to a@b.example',
      data: { authorizationHeader: 'Bearer x', to: '/a?b', arguments: list },
    }),
  ).toEqual({
    message: 'to [redacted]',
    data: {
      authorizationHeader: 'Bearer [redacted]',
      to: '/a',
      arguments: ['[redacted]', 1, 'Error: [redacted]', '[object]'],
    },
  });
});

test('an event leaves without the person and their secrets', () => {
  const event: Event = {
    user: { id: '1' },
    message: 'a@b.example',
    request: { url: '/a?token=1' },
    contexts: { device: { id: 'd', model: 'M' }, log: { deep: { er: ['a@b.example'] } } },
    exception: {
      values: [{ value: 'a@b.example', stacktrace: { frames: [{ filename: 'https://x.example/a.js?b' }] } }],
    },
    breadcrumbs: [{ message: 'kept' }, { data: { password: 'x' } }],
  };
  expect(scrubEvent(event)).toEqual({
    message: '[redacted]',
    request: { url: '/a' },
    contexts: { device: { model: 'M' }, log: { deep: { er: ['[redacted]'] } } },
    exception: {
      values: [{ value: '[redacted]', stacktrace: { frames: [{ filename: 'https://x.example/a.js' }] } }],
    },
    breadcrumbs: [{ message: 'kept' }],
  });
});

test('bags keep their shape down to the eighth level', () => {
  // Builds the given number of objects inside one another, the innermost holding a number.
  const nested = (levels: number): object => (levels === 1 ? { end: 1 } : { in: nested(levels - 1) });
  // The bag's own members count as level one. The innermost object of `nested(7)` sits at level
  // seven and stays; that of `nested(9)` reaches the limit of nine and becomes a placeholder.
  const { extra } = scrubEvent({ extra: { eight: nested(7), nine: nested(9) } });
  expect(extra?.eight).toEqual(nested(7));
  expect(JSON.stringify(extra?.nine)).toContain('"[object]"');
});

test('an event that cannot be cleaned leaves empty', () => {
  // The getter throws when the tags are copied, which is after the user and message were handled,
  // so the fallback has to empty a half-cleaned event.
  const tags = {
    get broken(): string {
      throw new Error('no');
    },
  };
  expect(scrubEvent({ event_id: 'e', message: 'secret', user: { id: '1' }, tags })).toEqual({
    event_id: 'e',
    message: '[scrub failed — event emptied]',
  });
});
