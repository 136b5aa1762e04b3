import { useEffect, useEffectEvent } from 'react';

import { createStore, patchStore, useStore } from '../../core/state/store';

/**
 * A composer may be left while its text is on its way, and opened again before the answer comes. The new one then waits
 * for it, too, instead of offering to send the same text once more.
 */

type Underway<About extends unknown[], Answer> = { answer: Promise<Answer>; about: About };

type Sent = Underway<unknown[], unknown>;

const underway = createStore<Readonly<Record<string, readonly Sent[]>>>({});

export function keepUnderway(place: string, sent: Sent): void {
  const all = () => underway.get()[place] ?? [];
  patchStore(underway, { [place]: [...all(), sent] });
  const forget = () => patchStore(underway, { [place]: all().filter((other) => other !== sent) });
  sent.answer.then(forget, forget);
}

/** Whether something is on its way that another composer of the same place sent. */
export function useUnderway<About extends unknown[], Answer>(
  place: string,
  isOwn: boolean,
  told: {
    onDone: (answer: Answer, ...about: About) => void;
    onFailed: (error: unknown, ...about: About) => void;
  },
  /** Whether what was sent stands in this composer, too; left out, all of its place does. */
  isShown: (...about: About) => boolean = () => true,
): boolean {
  const all = useStore(underway)[place] as readonly Underway<About, Answer>[] | undefined;
  const others = isOwn ? undefined : all?.find(({ about }) => isShown(...about));
  const onDone = useEffectEvent(told.onDone);
  const onFailed = useEffectEvent(told.onFailed);
  useEffect(() => {
    if (!others) return;
    let isWanted = true;
    others.answer.then(
      (answer) => isWanted && onDone(answer, ...others.about),
      (error) => isWanted && onFailed(error, ...others.about),
    );
    return () => {
      isWanted = false;
    };
  }, [others]);
  return others !== undefined;
}
