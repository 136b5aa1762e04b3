/*
 * Checks the clamping of page indexes and sizes, and the text shown for a failed library write.
 */
import { ApiError } from '../../core/errors';
import { libraryContractError } from './contractError';
import { clampLibraryPageIndex, clampLibraryPageSize, libraryWriteMessage } from './libraryApi';

test('what a list is asked for stays within what the backend takes', () => {
  // Fractions are cut towards zero before the limits apply: 12.9 gives 12, and -3.7 becomes -3 and
  // then 1. What isn't a finite number falls back to the default of 20.
  expect([0, 51, 12.9, -3.7, NaN, undefined].map(clampLibraryPageSize)).toEqual([1, 50, 12, 1, 20, 20]);
  expect([-1, 2.9, Infinity, undefined].map(clampLibraryPageIndex)).toEqual([0, 2, 0, 0]);
});

const field = (message: string) => ({ field: 'title', message });

// The first case gives no `retryAfter`, and 60 seconds are expected in its place.
test.each([
  ['a limit says how long to wait', new ApiError({ status: 429 }), 'Try again in 60s'],
  [
    'a limit with a reason says both',
    new ApiError({ status: 429, message: ' Slow down. ', metadata: { retryAfter: 12 } }),
    'Slow down. Try again in 12s',
  ],
  [
    'complaints about fields follow, but nothing is said twice',
    new ApiError({ status: 400, message: 'Refused.', errors: [field('Refused.'), field(' Too long. ')] }),
    'Refused. Too long.',
  ],
  [
    'a request that was never sent',
    libraryContractError('bulk: 121 ids'),
    'We could not send that request. Please reload and try again.',
  ],
])('%s', (_, error, text) => {
  expect(libraryWriteMessage(error, 'en')).toBe(text);
});
