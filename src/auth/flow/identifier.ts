import { foldPhoneDigits } from '../phone/phoneInput';

const FEWEST_DIGITS = 6;

/** One field takes both: whatever isn't a number is an e-mail address. */
export function looksLikePhone(typed: string): boolean {
  if (typed.includes('@')) return false;
  return (foldPhoneDigits(typed).match(/[0-9]/g)?.length ?? 0) >= FEWEST_DIGITS;
}
