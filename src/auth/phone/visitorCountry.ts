import { fields } from '../../core/narrow';

let country: string | null = null;

/** The backend tells in passing which country a visitor comes from. */
export function noteVisitorCountry(answer: unknown): void {
  const code = fields(answer)?.visitorCountry;
  if (typeof code === 'string' && /^[A-Z]{2}$/.test(code)) country = code;
}

export function visitorCountry(): string | null {
  return country;
}

export function forgetVisitorCountry(): void {
  country = null;
}
