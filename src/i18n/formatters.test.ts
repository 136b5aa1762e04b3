import { dateFormatter, groupedDigits, numberFormatter, relativeTimeFormatter } from './formatters';

/** As a phone has it that writes Arabic with digits of its own. */
const EGYPT = 'ar-EG';

test.each([
  ['a number', numberFormatter(EGYPT).format(1234.5), '1,234.5'],
  ['a number without a formatter', groupedDigits(EGYPT, 1234), '1,234'],
  ['a date', dateFormatter(EGYPT, { day: 'numeric', month: 'long', timeZone: 'UTC' }).format(0), '1 يناير'],
  ['a time ago', relativeTimeFormatter(EGYPT).format(-3, 'hour'), 'قبل 3 ساعات'],
])('%s has the digits of the texts, whatever the phone uses', (_, text, expected) => {
  expect(text).toBe(expected);
});
