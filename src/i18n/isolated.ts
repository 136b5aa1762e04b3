import { keptWhole } from '../device/keptWhole';
import { isRTL } from './locales';

/** A part of a line that keeps its own reading direction, whatever stands beside it. */
export function isolated(text: string): string {
  return `\u2068${text}\u2069`;
}

/** For numbers and dates, which only an Arabic line turns around: `+44` would stand there as `44+`. */
export function isolatedIn(locale: string, text: string): string {
  const whole = keptWhole(text);
  return isRTL(locale) ? isolated(whole) : whole;
}
