import { fields, number } from '../../core/narrow';

/** Looked up under `validation.identifier.errors`. */
export const PHONE_INPUT_ERROR_KEYS = {
  CONTAINS_LETTERS: 'phoneContainsLetters',
  INVALID_START: 'phoneInvalidStart',
  TOO_SHORT: 'phoneTooShort',
  INVALID_FORMAT: 'phoneInvalidFormat',
} as const;

export type PhoneInputErrorKey = (typeof PHONE_INPUT_ERROR_KEYS)[keyof typeof PHONE_INPUT_ERROR_KEYS];

const DIRECTION_MARKS = /[\u061C\u200E\u200F\u202A-\u202E\u2066-\u2069]/g;
const SEPARATORS = /[\s()./\-\u2010-\u2015\u2212\uFF08\uFF09\uFF0D\u30FC\u200B]/g;
/** Arabic, Persian, Devanagari, Thai and full-width digits, each block by its zero. */
const ZEROS = [0x0660, 0x06f0, 0x0966, 0x0e50, 0xff10];
const FOREIGN_DIGIT = /[\u0660-\u0669\u06F0-\u06F9\u0966-\u096F\u0E50-\u0E59\uFF10-\uFF19]/g;

/** A number as a person typed it, in the digits and the plus that the backend knows. */
export function foldPhoneDigits(typed?: string | null): string {
  return (typed ?? '')
    .replace(DIRECTION_MARKS, '')
    .replace(/\uFF0B/g, '+')
    .replace(FOREIGN_DIGIT, (digit) => {
      const code = digit.charCodeAt(0);
      return String(code - ZEROS.findLast((zero) => zero <= code)!);
    });
}

/** The one form in which a number travels: a plus and digits, as far as what was typed allows. */
export function normalizePhoneInput(typed?: string | null): string {
  return foldPhoneDigits(typed).replace(SEPARATORS, '').replace(/^00/, '+');
}

export function normalizePhoneIdentifier(typed?: string | null): string {
  return normalizePhoneInput(typed);
}

export function isValidE164(phone?: string | null): boolean {
  return /^\+[1-9][0-9]{6,15}$/.test(phone ?? '');
}

export function validatePhoneInput(typed?: string | null): {
  phone: string;
  errorKey: PhoneInputErrorKey | null;
} {
  const phone = normalizePhoneInput(typed);
  return { phone, errorKey: isValidE164(phone) ? null : whatIsWrong(phone) };
}

function whatIsWrong(phone: string): PhoneInputErrorKey {
  if (/[a-z]/i.test(phone)) return PHONE_INPUT_ERROR_KEYS.CONTAINS_LETTERS;
  if (!phone.startsWith('+')) return PHONE_INPUT_ERROR_KEYS.INVALID_START;
  if (phone.replace(/[^0-9]/g, '').length < 7) return PHONE_INPUT_ERROR_KEYS.TOO_SHORT;
  return PHONE_INPUT_ERROR_KEYS.INVALID_FORMAT;
}

/** The backend may keep the code that it sent before, as long as that one works. */
export function phoneCodeResendOutcome(
  answer: unknown,
  fallbackSeconds: number,
): { expiresInSeconds: number; newCodeSent: boolean } {
  const data = fields(fields(answer)?.data);
  return {
    expiresInSeconds: number(data?.expiresInSeconds) ?? fallbackSeconds,
    newCodeSent: data?.alreadySent !== true,
  };
}
