export const MAX_PASSWORD_LENGTH = 128;

export const PASSWORD_STRENGTH_KEYS = ['veryWeak', 'weak', 'fair', 'good', 'strong'] as const;

/** Printable, without the space. */
const ALLOWED = /^[!-~]*$/;
const CLASSES = [/[a-z]/, /[A-Z]/, /\d/, /[^a-zA-Z\d]/];
/** Each length from which a password earns one more point. */
const LENGTH_STEPS = [4, 6, 8, 10, 12, 16];

export function isPasswordAsciiOnly(password: string | null | undefined): boolean {
  return !password || ALLOWED.test(password);
}

/** From 0 to 4. It only advises: the backend decides which password passes. */
export function calculatePasswordStrength(password: string | null | undefined): number {
  if (!password || password.length > MAX_PASSWORD_LENGTH || !isPasswordAsciiOnly(password)) return 0;
  const forLength = LENGTH_STEPS.filter((least) => password.length >= least).length;
  const forClasses = CLASSES.filter((kind) => kind.test(password)).length;
  return Math.ceil((forLength + forClasses) / 2) - 1;
}

export function getStrengthKey(level: number): (typeof PASSWORD_STRENGTH_KEYS)[number] {
  return PASSWORD_STRENGTH_KEYS[Math.min(4, Math.max(0, level))] ?? 'veryWeak';
}
