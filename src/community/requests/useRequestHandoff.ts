import { useEffect, useEffectEvent, useState } from 'react';

import { communityStorage } from '../communityStorage';
import type { CommunityRequestDraft } from './requestDraft';
import { requestHandoffDraft, requestHandoffKey, type CommunityMentionHandoff } from './requestHandoff';

const SPENT_KEY = 'request-handoff-spent';

/** The last hand-off that was applied in this run. */
let spent: string | null = null;

export function __resetRequestHandoffLatch(): void {
  spent = null;
}

export type RequestHandoffHost = {
  requestsOffered: boolean;
  /** Null until the feed has been read. */
  page: { notSignedIn: boolean; canPost: boolean } | null;
  /** What the request begins with. */
  sentence: string;
  seed: (draft: CommunityRequestDraft) => void;
  /** Opens the request sheet. */
  open: () => void;
  signIn: (retry: () => void) => void;
  tellClosed: () => void;
};

/**
 * Fills in the request that a link asks for, once, and opens it as soon as the member may send it. Seeds while drawing,
 * so that `seed` and `open` have to set the state of the component that calls this.
 */
export function useRequestHandoff(
  handoff: CommunityMentionHandoff | null | undefined,
  host: RequestHandoffHost,
): void {
  const { requestsOffered, page, sentence } = host;
  const [applied, setApplied] = useState(() => spent ?? communityStorage.read(SPENT_KEY));
  const [closed, setClosed] = useState<string | null>(null);
  const [isWaiting, setWaiting] = useState(false);

  const isSignedIn = page !== null && !page.notSignedIn;
  const openIfAllowed = () => {
    if (page?.canPost) host.open();
  };
  const key = handoff && requestHandoffKey(handoff);
  if (handoff && key && key !== applied) {
    setApplied(key);
    if (requestsOffered) {
      host.seed(requestHandoffDraft(handoff, sentence));
      setWaiting(!isSignedIn);
      if (isSignedIn) openIfAllowed();
    } else setClosed(key);
  } else if (isWaiting && isSignedIn) {
    setWaiting(false);
    openIfAllowed();
  }

  const tellClosed = useEffectEvent(host.tellClosed);
  useEffect(() => {
    if (closed !== null) tellClosed();
  }, [closed]);

  // The sheet opens by itself once the feed has been read for the member.
  const signIn = useEffectEvent(() => host.signIn(() => undefined));
  const needsSignIn = isWaiting && page !== null && page.notSignedIn;
  useEffect(() => {
    if (needsSignIn) signIn();
  }, [needsSignIn]);

  useEffect(() => {
    if (applied === null || applied === spent) return;
    spent = applied;
    if (applied.startsWith('n:')) communityStorage.write(SPENT_KEY, applied);
  }, [applied]);
}
