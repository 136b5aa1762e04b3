/*
 * Pins the score at its edges; for instance, 32 repeats make 128 characters and still pass, while
 * 33 make 132 and drop to the bottom.
 */
import { calculatePasswordStrength, getStrengthKey } from './passwordStrength';

test.each([
  ['', 'veryWeak'],
  ['aA1!', 'fair'],
  ['abcdefgh', 'weak'],
  ['abcdefg1', 'fair'],
  ['abcdefghijklmnop', 'good'],
  ['abcdefghiA1!', 'strong'],
  ['abcdefgh A1!', 'veryWeak'],
  ['abcdefghéA1!', 'veryWeak'],
  ['aA1!'.repeat(32), 'strong'],
  ['aA1!'.repeat(33), 'veryWeak'],
])('%s is %s', (password, strength) => {
  expect(getStrengthKey(calculatePasswordStrength(password))).toBe(strength);
});
