import type { AppId } from '../core/app/appId';
import { registeredLumoraIdentity } from '../core/app/appIdentity';
import type { CurrentUser } from '../core/session/member';
import { frozen } from '../design/tables/frozen';

type LegalVersions = { terms: string; privacy: string };

/** Where a member may be without having accepted the terms: to read them, to leave, or to learn why they are out. */
const EXEMPT_ROUTES = new Set([
  'settings/account/delete-account',
  'settings/account/data-export',
  'account/deletion-status',
  'auth/accept-terms',
  'auth/account-suspended',
  'ip-blocked',
  'policy',
  'get/policy',
]);
const EXEMPT_SECTIONS = new Set(['legal', 'takedown']);

export const RENDERED_LEGAL_VERSIONS: Readonly<Record<AppId, LegalVersions>> = frozen({
  tavorin: { terms: '2026-11-03', privacy: '1.7' },
  tavorina: { terms: '2026-11-10', privacy: '1.8' },
  lumora: { terms: '2026-10-24', privacy: '2026-10-24' },
});

let exemptRouteShows = false;

export function isConsentExemptPath(path: string): boolean {
  const [, ...segments] = path.split('/').filter(Boolean);
  return EXEMPT_SECTIONS.has(segments[0] ?? '') || EXEMPT_ROUTES.has(segments.join('/'));
}

/** Told by the consent gate, which knows the route on screen. */
export function setConsentExemptRoute(exempt: boolean): void {
  exemptRouteShows = exempt;
}

export function isConsentExemptRoute(): boolean {
  return exemptRouteShows;
}

export function owedLegalActions(user: CurrentUser | null): NonNullable<CurrentUser['requiredActions']> {
  return user?.requiredActions ?? [];
}

/** Right after a sign-in the member's record doesn't say yet; then nothing is owed. */
export function owesLegalAcceptance(user: CurrentUser | null): boolean {
  return user?.termsAcceptedAt === null || owedLegalActions(user).length > 0;
}

export function renderedLegalVersionsFor(app: AppId): LegalVersions {
  const identity = app === 'lumora' ? registeredLumoraIdentity() : null;
  return identity
    ? { terms: identity.termsLabel, privacy: identity.privacyLabel }
    : RENDERED_LEGAL_VERSIONS[app];
}

/** The versions that an acceptance records: those that the backend asks for, else those that the app shows. */
export function consentLabelsFor(
  user: CurrentUser | null,
  app: AppId,
): { termsVersion: string; privacyVersion: string } {
  const rendered = renderedLegalVersionsFor(app);
  const owed = (document: 'TERMS' | 'PRIVACY') =>
    owedLegalActions(user).find(({ documentKey }) => documentKey === document)?.versionLabel;
  return {
    termsVersion: owed('TERMS') ?? user?.currentLegalVersions?.terms ?? rendered.terms,
    privacyVersion: owed('PRIVACY') ?? user?.currentLegalVersions?.privacy ?? rendered.privacy,
  };
}
