import { TICKET_MESSAGE_MAX_LENGTH, TICKET_MESSAGE_MIN_LENGTH } from '../../support/client/limits';

/** The support desk hands these to people who had no part in the decision. */
export const APPEAL_CATEGORY = 'moderation_appeal';
/** Both count UTF-16 units of the trimmed text. */
export const APPEAL_MESSAGE_MIN = TICKET_MESSAGE_MIN_LENGTH;
export const APPEAL_MESSAGE_MAX = TICKET_MESSAGE_MAX_LENGTH;
