import { isBareCatalogPublicId, toBareCatalogRef, type CatalogRef } from '../../../core/catalogRefs';
import { parseCatalogDeepLink } from '../../../titles/links';
import { COPYRIGHT_REASON, needsContactDetails, type ReportReason } from '../reportRules';

export type ReportStep = 'which' | 'reason' | 'contact' | 'details';

/** The steps that this report takes, in order. */
export function reportSteps(
  titleGiven: boolean,
  reason: ReportReason | null,
  signedIn: boolean,
): ReportStep[] {
  const isCopyright = reason?.reason === COPYRIGHT_REASON;
  const asksWho = reason !== null && (isCopyright || needsContactDetails(reason, signedIn));
  return [
    ...(titleGiven ? [] : ['which' as const]),
    'reason',
    ...(asksWho ? ['contact' as const] : []),
    'details',
  ];
}

export function stepOfField(field: string): ReportStep {
  if (field === 'contentRef') return 'which';
  if (field === 'reason') return 'reason';
  return field === 'note' ? 'details' : 'contact';
}

/** The title that a pasted id or page link names. */
export function typedReportRef(typed: string): CatalogRef | null {
  const text = typed.trim();
  const bare = toBareCatalogRef(text);
  if (bare !== null && isBareCatalogPublicId(bare)) return bare;
  const ref = parseCatalogDeepLink(text)?.ref;
  // A page's address ends in the title's name, which nobody else knows it by.
  return ref ? (toBareCatalogRef(ref) ?? ref) : null;
}
