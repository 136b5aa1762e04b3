import type { UserPreferences } from './preferences';

/** What the session's proof learned in passing, and how many language writes the account had taken before. */
export type ProbeAnswer = { preferences: UserPreferences; accountWrites: number };

export type ProbeSlot = { answer: Promise<ProbeAnswer | null>; settle: (answer: ProbeAnswer | null) => void };

/** Hands the preferences that prove a session to the language adoption, which then needs no read of its own. */
export function createProbeAnswers() {
  let open = newSlot();
  let taken = true;
  return {
    openSlot() {
      open.settle(null);
      open = newSlot();
      taken = false;
    },
    current: () => open,
    /** Each slot is taken once. */
    take(): ProbeSlot | null {
      if (taken) return null;
      taken = true;
      return open;
    },
  };
}

function newSlot(): ProbeSlot {
  let settle: ProbeSlot['settle'] = () => undefined;
  const answer = new Promise<ProbeAnswer | null>((resolve) => {
    settle = resolve;
  });
  return { answer, settle };
}
