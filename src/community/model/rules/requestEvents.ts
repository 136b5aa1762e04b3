/*
 * Turns what happened to a request into translation keys and, given a translate function, into a
 * finished sentence. The event's kind picks the line, and a change of state is first reduced to a
 * bucket, so that related outcomes share a wording. Kinds and outcomes without a line of their own
 * get a neutral "updated" line. Replies go through communityReplyStatusLine, which prepares the
 * event before the line is chosen.
 */
import { communityRequestStateLabelKey, type CommunityLine } from '../records/labels';
import type { CommunityRequestEvent } from '../records/posts';
import { communityRequestBucket, isCommunityRequestSettled } from './requestStates';

export const COMMUNITY_EVENT_MERGED_INTO_ALONE_KEY = 'community.event.mergedIntoAlone';
export const COMMUNITY_EVENT_LINK_FALLBACK_KEY = 'community.event.openLinked';

/** A line about what happened to a request. The text of `stateLabelKey` fills its `{state}`. */
export type CommunityRequestEventLine = {
  key: string;
  params?: CommunityLine['params'];
  stateLabelKey?: string;
};

type EventFacts = Pick<CommunityRequestEvent, 'kind' | 'outcome' | 'automated' | 'meTooCount'>;

export function communityRequestEventLine(event: EventFacts): CommunityRequestEventLine {
  switch (event.kind) {
    case 'STATE_CHANGED':
      return stateLine(event);
    case 'MERGED_INTO':
      return { key: 'community.event.mergedInto' };
    case 'MERGED_HERE':
      // A missing or negative count is shown as 0.
      return { key: 'community.event.mergedHere', params: { count: Math.max(0, event.meTooCount ?? 0) } };
    case 'REOPENED':
      return { key: 'community.event.reopened' };
    case 'FLAIR_CHANGED':
      if (event.outcome === 'DISCUSSION') return { key: 'community.event.changedToPost' };
      if (event.outcome === 'REQUEST') return { key: 'community.event.changedToRequest' };
      return UPDATED;
    default:
      return UPDATED;
  }
}

/**
 * Stands below the function that returns it: that works because the constant is read when the
 * function is called, which has to be after this module has loaded. The same object is shared by
 * its callers, so it must not be changed.
 */
const UPDATED: CommunityRequestEventLine = { key: 'community.event.updated' };

function stateLine({ outcome, automated }: EventFacts): CommunityRequestEventLine {
  switch (communityRequestBucket(outcome)) {
    case 'ADDED':
      return { key: automated ? 'community.event.addedAutomatically' : 'community.event.added' };
    case 'AVAILABLE':
      return { key: 'community.event.alreadyAvailable' };
    case 'CLOSED':
      // The closed bucket takes in the known outcomes other than open, added and already
      // available, so the label of the outcome itself has to tell them apart.
      return {
        key: 'community.event.closed',
        stateLabelKey: communityRequestStateLabelKey(outcome ?? ''),
      };
    default:
      return UPDATED;
  }
}

/** The line of a reply that carries an event, and the outcome whose usual note stands in for a missing text. */
export function communityReplyStatusLine(event: CommunityRequestEvent): {
  chip: CommunityRequestEventLine;
  defaultNoteState: string | null;
} {
  const { kind, outcome, flair } = event;
  const isOutcome = kind === 'STATE_CHANGED' && isCommunityRequestSettled(outcome);
  // communityRequestEventLine looks for the new flair in `outcome`, so a change of flair is copied
  // there first: flair REQUEST gives "changedToRequest". An outcome that is open or unknown leaves
  // `defaultNoteState` null.
  return {
    chip: communityRequestEventLine(kind === 'FLAIR_CHANGED' ? { ...event, outcome: flair } : event),
    defaultNoteState: isOutcome ? (outcome ?? null) : null,
  };
}

type Translate = (key: string, params?: CommunityLine['params']) => string;

export function communityEventLineText(
  { key, params, stateLabelKey }: CommunityRequestEventLine,
  translate: Translate,
): string {
  // The state's label is translated first and then put into the sentence. Where there is such a
  // label, `params` is ignored.
  return translate(key, stateLabelKey ? { state: translate(stateLabelKey) } : params);
}

/** The event in one sentence, for places without a link to the other request. */
export function communityReplyStatusText(event: CommunityRequestEvent, translate: Translate): string {
  return event.kind === 'MERGED_INTO'
    ? translate(COMMUNITY_EVENT_MERGED_INTO_ALONE_KEY)
    : communityEventLineText(communityReplyStatusLine(event).chip, translate);
}
