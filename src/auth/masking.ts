/** Most of an address or number is hidden before it is shown. */
export const MASK = '***';

export function maskEmail(email: string): string;
export function maskEmail(email?: string | null): string | null | undefined;
export function maskEmail(email?: string | null) {
  const at = email?.lastIndexOf('@') ?? -1;
  if (!email || at < 0 || email.includes(MASK)) return email;
  return email.slice(0, Math.min(at, at > 2 ? 2 : 1)) + MASK + email.slice(at);
}

export function maskPhone(phone: string): string;
export function maskPhone(phone?: string | null): string | null | undefined;
export function maskPhone(phone?: string | null) {
  if (!phone || phone.includes(MASK)) return phone;
  // Only the leading number counts: '555 1234 ext 9' gives the digits 5551234 and so '***1234'.
  const [written = ''] = /^\s*\+?[0-9\s().-]+/.exec(phone) ?? [];
  const digits = written.replace(/[^0-9]/g, '');
  return digits.length < 5 ? phone : MASK + digits.slice(-4);
}
