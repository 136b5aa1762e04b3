import { isOver, isTextOver } from '../core/errors';
import { returns } from '../core/session/returns';
import { useStore } from '../core/state/store';

/** An error, until what it speaks of has ended: it goes when the connection is back, or its member. */
export function useLastingError(error: unknown): unknown {
  return isOver(error, useStore(returns)) ? null : error;
}

/** The same for the text of one. */
export function useLastingText(message: string | null | undefined): string | null {
  const now = useStore(returns);
  return message && !isTextOver(message, now) ? message : null;
}
