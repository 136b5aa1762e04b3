import { createFastStorage } from '../../core/state/fastStorage';
import { displayName, simCountry } from '../../device/nativeCore';
import { preferredLocales } from '../../device/preferredLocales';
import type { LocaleCode } from '../../i18n/locales';
import { COUNTRY_TABLE } from './countryTable';
import { normalizePhoneInput } from './phoneInput';
import { visitorCountry } from './visitorCountry';

export type PhoneCountry = {
  code: string;
  /** In English, or in a list's own language. */
  name: string;
  /** With its plus. */
  dialCode: string;
  flag: string;
};

/** What a region is called in a language; nothing where the phone doesn't know. */
type Naming = (code: string, locale: LocaleCode) => string | null | undefined;

export const COUNTRIES: readonly PhoneCountry[] = COUNTRY_TABLE.trim()
  .split('\n')
  .map((line) => {
    const [code = '', digits, ...name] = line.split(' ');
    return { code, name: name.join(' '), dialCode: `+${digits}`, flag: flagOf(code) };
  });

/** They head every list. */
export const TOP_COUNTRIES: readonly string[] = ['US', 'GB', 'CA', 'AU', 'DE', 'FR', 'ES', 'IT', 'JP', 'IN'];

const DEFAULT_COUNTRY = 'US';
const LAST = 'last';
const memory = createFastStorage('tavorin.phone-country', 'PhoneCountry');

/** A flag is written as the code's two letters in characters of their own. */
export function flagOf(code: string): string {
  const offset = 0x1f1e6 - 'A'.charCodeAt(0);
  return [...code.toUpperCase()]
    .map((letter) => String.fromCodePoint(letter.charCodeAt(0) + offset))
    .join('');
}

export function getCountryByCode(code: string): PhoneCountry | undefined {
  return COUNTRIES.find((country) => country.code === code.toUpperCase());
}

export function getCountryByDialCode(dial: string): PhoneCountry | undefined {
  const dialCode = dial.startsWith('+') ? dial : `+${dial}`;
  return COUNTRIES.find((country) => country.dialCode === dialCode);
}

export function sortCountries(locale?: LocaleCode, naming?: Naming): PhoneCountry[] {
  const named = COUNTRIES.map((country) => ({
    ...country,
    name: (locale && naming?.(country.code, locale)) || country.name,
  }));
  const rank = ({ code }: PhoneCountry) => TOP_COUNTRIES.indexOf(code);
  const { compare } = new Intl.Collator(locale);
  return [
    ...named.filter((country) => rank(country) >= 0).sort((a, b) => rank(a) - rank(b)),
    ...named.filter((country) => rank(country) < 0).sort((a, b) => compare(a.name, b.name)),
  ];
}

export function countriesFor(locale: LocaleCode): PhoneCountry[] {
  return sortCountries(locale, (code) => displayName(code, 'region', locale));
}

/** Finds a country by its name in the list's language or in English, by its dial code, or by a whole number. */
export function filterCountries(query: string, countries: readonly PhoneCountry[]): PhoneCountry[] {
  const wanted = query.trim().toLowerCase();
  if (!wanted) return [...countries];
  const digits = wanted.replace('+', '');
  return countries.filter(({ code, name, dialCode }) => {
    const dial = dialCode.slice(1);
    return (
      [name, getCountryByCode(code)?.name].some((known) => known?.toLowerCase().includes(wanted)) ||
      dial.startsWith(digits) ||
      digits.startsWith(dial)
    );
  });
}

export function searchCountries(query: string, countries: readonly PhoneCountry[]): PhoneCountry[] {
  return filterCountries(query, countries);
}

/** Where to start: the last choice, the SIM, what the backend thinks, the phone's own region. */
export function deviceCountry(): PhoneCountry {
  const guesses = [() => memory.read(LAST), simCountry, visitorCountry, preferredRegion];
  for (const guess of guesses) {
    const code = guess();
    const country = code && getCountryByCode(code);
    if (country) return country;
  }
  return getCountryByCode(DEFAULT_COUNTRY)!;
}

function preferredRegion(): string | null {
  try {
    return preferredLocales()[0]?.region ?? null;
  } catch {
    return null; // a phone that can't tell
  }
}

export function rememberPhoneCountry(code: string): void {
  memory.write(LAST, code);
}

/** Whoever typed an international number means that one, whatever country is picked. */
export function phoneFromParts(country: Pick<PhoneCountry, 'dialCode'>, number: string): string {
  const typed = number.trim();
  return normalizePhoneInput(/^(\+|00)/.test(typed) ? typed : country.dialCode + typed);
}
