import { NO_TEXT, type TypedText } from '../compose/typedText';

/** A request that is being written. */
export type CommunityRequestDraft = TypedText;

export const EMPTY_COMMUNITY_REQUEST_DRAFT: CommunityRequestDraft = NO_TEXT;
