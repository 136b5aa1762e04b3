import { useEffect, useEffectEvent } from 'react';

import { createStore, patchStore, useStore } from '../../../core/state/store';
import type { TypedText } from '../../compose/typedText';
import type { CommunityThreadPage } from '../../model/records/posts';

/**
 * A thread may be left while a reply is on its way, and opened again before the answer comes. The new screen then waits
 * for it, too, instead of offering to send the same text once more.
 */

type Reply = { answer: Promise<CommunityThreadPage>; sent: TypedText; attached: string | null };

const underway = createStore<Readonly<Record<string, Reply | undefined>>>({});

export function keepUnderway(place: string, reply: Reply): void {
  patchStore(underway, { [place]: reply });
  const forget = () => patchStore(underway, { [place]: undefined });
  reply.answer.then(forget, forget);
}

/** Whether a reply is on its way that an earlier screen of the same thread sent. */
export function useReplyUnderway(
  place: string,
  isOwn: boolean,
  told: {
    onDone: (answer: CommunityThreadPage, sent: TypedText, attached: string | null) => void;
    onFailed: (error: unknown, sent: TypedText, attached: string | null) => void;
  },
): boolean {
  const reply = useStore(underway)[place];
  const left = isOwn ? undefined : reply;
  const onDone = useEffectEvent(told.onDone);
  const onFailed = useEffectEvent(told.onFailed);
  useEffect(() => {
    if (!left) return;
    let isWanted = true;
    left.answer.then(
      (answer) => isWanted && onDone(answer, left.sent, left.attached),
      (error) => isWanted && onFailed(error, left.sent, left.attached),
    );
    return () => {
      isWanted = false;
    };
  }, [left]);
  return left !== undefined;
}
