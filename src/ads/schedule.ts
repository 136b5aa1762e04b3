/** Runs `action` after `ms`; the answer takes that back. */
export type Schedule = (action: () => void, ms: number) => () => void;

export const afterMs: Schedule = (action, ms) => {
  const timer = setTimeout(action, ms);
  return () => clearTimeout(timer);
};
