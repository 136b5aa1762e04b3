/*
 * Decides whether a post or reply is shown openly, with a note for its author or behind a cover,
 * and which texts go with that. The marks are first reduced to a single reason, and the texts and
 * the number of reveal steps then follow from it.
 */
import type { CommunityPost } from '../records/posts';

export const COMMUNITY_SENSITIVE_KEYS = {
  label: 'community.sensitive.label',
  show: 'community.sensitive.show',
  markedByStaff: 'community.sensitive.markedByStaff',
} as const;
export const COMMUNITY_SPOILER_KEYS = {
  toggle: 'community.spoiler.toggle',
  label: 'community.spoiler.label',
  authorNote: 'community.spoiler.authorNote',
  markedByStaff: 'community.spoiler.markedByStaff',
} as const;
export const COMMUNITY_SENSITIVE_CONFIRM_KEYS = {
  body: 'community.sensitive.confirmBody',
  show: 'community.sensitive.confirmShow',
  keepHidden: 'community.sensitive.keepHidden',
} as const;

/** Adult content, or what gives away the story. */
export type CommunitySensitiveReason = 'nsfw' | 'spoiler';
/** The author sees a note; everybody else sees a cover first. */
export type CommunitySensitiveTreatment = 'none' | 'authorNote' | 'cover';

type Marks = Pick<CommunityPost, 'removed' | 'nsfw' | 'spoiler'>;

export function communitySensitiveReason({ removed, nsfw, spoiler }: Marks): CommunitySensitiveReason | null {
  if (removed) return null;
  // With both marks set, nsfw wins, so the cover asks for the age confirmation that a spoiler
  // alone wouldn't need.
  if (nsfw) return 'nsfw';
  return spoiler ? 'spoiler' : null;
}

export function communitySensitiveTreatment(
  item: Marks,
  viewerIsAuthor: boolean,
): CommunitySensitiveTreatment {
  // Removed items have no reason, so they get neither note nor cover, whatever their marks say.
  if (communitySensitiveReason(item) === null) return 'none';
  return viewerIsAuthor ? 'authorNote' : 'cover';
}

export function communitySensitiveCoverKeys(reason: CommunitySensitiveReason | null | undefined): {
  label: string;
  authorNote: string;
} {
  // A missing reason gets the same texts as nsfw.
  return reason === 'spoiler'
    ? { label: COMMUNITY_SPOILER_KEYS.label, authorNote: COMMUNITY_SPOILER_KEYS.authorNote }
    : { label: COMMUNITY_SENSITIVE_KEYS.label, authorNote: COMMUNITY_SENSITIVE_KEYS.markedByStaff };
}

/** How often somebody is asked before they see it. */
export function communitySensitiveRevealSteps({
  reason,
  viewerAgeConfirmed,
}: {
  reason: CommunitySensitiveReason | null | undefined;
  viewerAgeConfirmed?: boolean | null;
}): 1 | 2 {
  // An age confirmation that is null or missing counts as not given, so nsfw then takes two steps.
  return reason === 'nsfw' && viewerAgeConfirmed !== true ? 2 : 1;
}
