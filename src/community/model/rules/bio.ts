/*
 * Measures a bio, compares it with the limit, looks for links and wraps it for sending. Only the
 * measuring normalizes the text; what is sent is the bio as it was typed.
 */
import { COMMUNITY_BIO_MAX_LENGTH } from '../records/limits';

const INVISIBLE = /[\u200B-\u200F\uFEFF\u00AD\u2060\u180E\u202A-\u202E\u2066-\u2069]/g;
/**
 * The lookahead keeps longer words out: 'example.com' matches, 'example.community' does not. The
 * pattern knows lower case only, so the text has to be lowered first.
 */
const LINK = /https?:\/\/|www\.|[a-z0-9-]\.(?:com|net|org|io|co|ru|cn|xyz|top|link|click)(?![a-z0-9-])/;

export function buildCommunityBioBody(bio: string): { bio: string } {
  return { bio };
}

/** The length as the backend counts it. */
export function communityBioLength(bio: string): number {
  // NFKC can change the length, for example the single ligature 'ﬁ' becomes two letters, so it has
  // to run before the count.
  return bio.normalize('NFKC').replace(INVISIBLE, '').length;
}

export function isCommunityBioWithinLimit(bio: string): boolean {
  return communityBioLength(bio) <= COMMUNITY_BIO_MAX_LENGTH;
}

export function communityBioLooksLikeItHasALink(bio: string): boolean {
  return LINK.test(bio.toLowerCase());
}
