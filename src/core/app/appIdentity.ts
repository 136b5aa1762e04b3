import { applicationInfo } from '../../device/applicationInfo';
import { entryOf } from '../narrow';
import { settings } from './settings';

export type LegalSet = Readonly<{
  name: string;
  /** Versions that members accept. */
  termsLabel: string;
  privacyLabel: string;
  /** Where copyright notices go by post. */
  noticePostal: string;
}>;

/** Who this build is towards the backend and the law. */
export type AppIdentity = Readonly<{
  package: string;
  legalSet: string;
  termsLabel: string;
  privacyLabel: string;
  noticePostal: string;
}>;

export const APP_PACKAGE_HEADER = 'X-Tavorin-App-Package';

/** What a build runs as when the platform can't say. */
export const COMMITTED_PACKAGE = 'com.tavorina.movieslumora';

/** Share links begin with this number, so that the other packages leave them to the one that made them. */
export const LUMORA_IDENTITY_ORDERS: Readonly<Record<string, number>> = Object.freeze({
  'com.tavorina.lumora': 1,
  'com.tavorina.movieslumora': 2,
  'com.tavorina.lumoraapp': 3,
});

export const LUMORA_IDENTITY_LEGAL_SETS: Readonly<Record<string, string>> = Object.freeze({
  'com.tavorina.lumora': 'lumora',
  'com.tavorina.movieslumora': 'lumora',
  'com.tavorina.lumoraapp': 'lumora-ombrin',
});

export const MAKERS_SET: LegalSet = Object.freeze({
  name: 'lumora',
  termsLabel: '2026-10-24',
  privacyLabel: '2026-10-24',
  noticePostal: settings.noticePostal,
});

export const OMBRIN_SET: LegalSet = Object.freeze({
  name: 'lumora-ombrin',
  termsLabel: '2026-11-08',
  privacyLabel: '2026-11-08',
  noticePostal: settings.noticePostalOmbrin,
});

export function builtPackage(candidate: unknown): string {
  const valid = typeof candidate === 'string' && /^[a-z][a-z0-9_]*(\.[a-z][a-z0-9_]*)+$/.test(candidate);
  return valid ? candidate : COMMITTED_PACKAGE;
}

export function legalSetFor(packageId: string): LegalSet {
  return entryOf(LUMORA_IDENTITY_LEGAL_SETS, packageId) === OMBRIN_SET.name ? OMBRIN_SET : MAKERS_SET;
}

export const LUMORA_PACKAGE = builtPackage(applicationInfo.packageName);

export const LUMORA_LEGAL_SET = legalSetFor(LUMORA_PACKAGE);

let registered: AppIdentity | null = null;

export function registerLumoraIdentity(identity: AppIdentity): void {
  registered = Object.freeze({ ...identity });
}

/** Null until start-up has registered the identity. */
export function registeredLumoraIdentity(): AppIdentity | null {
  return registered;
}
