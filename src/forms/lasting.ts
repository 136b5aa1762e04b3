import { errorMessage, isOver } from '../core/errors';
import { returns } from '../core/session/returns';
import { useStore } from '../core/state/store';
import { useAppLocale } from '../i18n/LocaleProvider';

/** An error, until what it speaks of has ended: it goes when the connection is back, or its member. */
export function useLastingError(error: unknown): unknown {
  return isOver(error, useStore(returns)) ? null : error;
}

/** What a form says went wrong: a text of its own, or an error, in words for as long as it lasts. */
export function useProblemText(problem: unknown): string | null {
  const locale = useAppLocale();
  const lasting = useLastingError(problem) ?? null;
  if (lasting === null || typeof lasting === 'string') return lasting || null;
  return errorMessage(lasting, locale);
}
