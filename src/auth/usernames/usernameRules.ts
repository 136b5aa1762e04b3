/**
 * Judges the form of a typed username by itself, with no request. The input is trimmed, then run
 * through the rules in a fixed order, and the first one broken decides the error key; a null key
 * means the name fits. Lower-casing is a separate step the check doesn't need, as its patterns
 * take both cases.
 */
export const USERNAME_REQUIREMENTS = {
  MIN_LENGTH: 3,
  MAX_LENGTH: 50,
  PATTERN: /^[a-zA-Z][a-zA-Z0-9_-]*$/,
} as const;

/** Looked up under `validation.username`. */
export const USERNAME_ERROR_KEYS = {
  TOO_SHORT: 'tooShort',
  TOO_LONG: 'tooLong',
  MUST_START_WITH_LETTER: 'mustStartWithLetter',
  INVALID_CHARACTERS: 'invalidCharacters',
} as const;

export type UsernameErrorKey = (typeof USERNAME_ERROR_KEYS)[keyof typeof USERNAME_ERROR_KEYS];

export function normalizeUsername(typed?: string | null): string {
  return (typed ?? '').trim().toLowerCase();
}

export function validateUsernameFormat(typed?: string | null): {
  valid: boolean;
  errorKey: UsernameErrorKey | null;
} {
  const errorKey = whatIsWrong((typed ?? '').trim());
  return { valid: errorKey === null, errorKey };
}

function whatIsWrong(name: string): UsernameErrorKey | null {
  const { MIN_LENGTH, MAX_LENGTH, PATTERN } = USERNAME_REQUIREMENTS;
  if (name.length < MIN_LENGTH) return USERNAME_ERROR_KEYS.TOO_SHORT;
  if (name.length > MAX_LENGTH) return USERNAME_ERROR_KEYS.TOO_LONG;
  // Tested apart from PATTERN so that "_ada" is told about its first character, while "ada.l" gets
  // past here and fails as invalidCharacters.
  if (!/^[a-zA-Z]/.test(name)) return USERNAME_ERROR_KEYS.MUST_START_WITH_LETTER;
  return PATTERN.test(name) ? null : USERNAME_ERROR_KEYS.INVALID_CHARACTERS;
}
