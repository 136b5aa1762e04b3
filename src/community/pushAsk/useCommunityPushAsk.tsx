/*
 * Decides when a member is offered push notifications, and carries out the answer. `ask` only
 * notes a wish; once nothing else is in the way, an effect reads the push state, and `decide` then
 * drops the wish, quietly repeats a registration that is owed, or opens the sheet. The claim from
 * `enabling` keeps two places from opening it at once, and is given back when `openFor` changes or
 * the component unmounts.
 */
import { useCallback, useEffect, useEffectEvent, useState, type ReactNode } from 'react';

import { useIsOwing } from '../../auth/useIsOwing';
import { AppSheet, useSheetPresence } from '../../chrome/sheets/AppSheet';
import { errorMessage } from '../../core/errors';
import { logger } from '../../core/logger';
import { useAuth } from '../../core/session/authContext';
import { useToast } from '../../design/toast/ToastProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { readPushState, type PushState } from '../../push/registration';
import { communityPushAskStore } from '../communityStorage';
import { usePolicyInterrupting } from '../policies/policyInterrupt';
import { claimAsk, enableFromAsk, isEnabling, owesRetry, releaseAsk } from './enabling';
import { PushAskBody } from './PushAskBody';

const LOG = 'CommunityPushAsk';

/** Offers each member once on this phone to hear of answers, and never over anything else that asks. */
export function useCommunityPushAsk(
  locale: LocaleCode,
  { blocked = false }: { blocked?: boolean } = {},
): { ask: () => void; sheet: ReactNode } {
  const { status, user } = useAuth();
  const toast = useToast();
  const memberId = status === 'authenticated' ? (user?.userId ?? null) : null;
  const isOwing = useIsOwing();
  const isInterrupted = usePolicyInterrupting();
  const isClear = useSheetPresence() === 0 && !blocked && !isOwing && !isInterrupted;

  const [isPending, setPending] = useState(false);
  const [openFor, setOpenFor] = useState<string | null>(null);
  // Set while rendering, so a sheet opened for one member is not shown to the next after a change
  // of account.
  if (openFor !== null && openFor !== memberId) setOpenFor(null);
  // The one place that releases the claim, which is why the handlers below need only clear
  // `openFor`.
  useEffect(() => (openFor === null ? undefined : () => releaseAsk(openFor)), [openFor]);

  const ask = useCallback(() => {
    // Does not look at `isClear`: a wish made while something is in the way waits and is taken up
    // later.
    if (memberId !== null && !communityPushAskStore.asked(memberId)) setPending(true);
  }, [memberId]);

  const tell = ({ kind }: PushState) => {
    if (kind === 'on') toast.show(t(locale, 'settings.devices.pushLive'), { tone: 'success' });
    else if (kind !== 'off') toast.show(t(locale, `notification.push.${kind}`));
  };
  const retryQuietly = async (member: string) => {
    try {
      // Nobody pressed anything for this attempt, so only a success is told; other outcomes stay
      // silent.
      const state = await enableFromAsk(member, { suppressForcedAction: true });
      if (state.kind === 'on') tell(state);
    } catch (error) {
      logger.warn(LOG, 'silent push registration retry failed; the ask stays open', error);
    }
  };

  const decide = useEffectEvent((member: string, state: PushState) => {
    setPending(false);
    // The wish is already spent here. A place that finds a registration under way, or loses the
    // claim below, does not try again until `ask` is called anew.
    if (state.kind !== 'off' || communityPushAskStore.asked(member) || isEnabling(member)) return;
    if (owesRetry(member)) void retryQuietly(member);
    else if (claimAsk(member)) setOpenFor(member);
  });
  const giveUp = useEffectEvent((error: unknown) => {
    setPending(false);
    logger.warn(LOG, 'push state unreadable; not asking', error);
  });
  const isDue = isPending && isClear && openFor === null;
  useEffect(() => {
    if (!isDue || memberId === null) return;
    let isCurrent = true;
    // If something gets in the way during the read, the cleanup makes its result void. `isPending`
    // stays true, so the state is read afresh once the way is clear.
    readPushState().then(
      (state) => isCurrent && decide(memberId, state),
      (error) => isCurrent && giveUp(error),
    );
    return () => {
      isCurrent = false;
    };
  }, [isDue, memberId]);

  const turnOn = async () => {
    // Closes before registering, so the sheet is gone while the system asks for permission.
    // `enableFromAsk` marks the member as enabling at once, which keeps other places from asking
    // meanwhile.
    setOpenFor(null);
    if (memberId === null) return;
    try {
      tell(await enableFromAsk(memberId));
    } catch (error) {
      logger.warn(LOG, 'enabling push failed; the ask stays open', error);
      toast.show(errorMessage(error, locale), { tone: 'error' });
    }
  };
  const notNow = () => {
    // Closing the sheet in any other way also comes here and counts as an answer.
    if (memberId !== null) communityPushAskStore.markAsked(memberId);
    setOpenFor(null);
  };

  // While the member owes something, the sheet is hidden but `openFor` and the claim are kept, so
  // it returns afterwards.
  return {
    ask,
    sheet: (
      <AppSheet
        locale={locale}
        visible={openFor !== null && !isOwing}
        onClose={notNow}
        testID="community-push-ask"
      >
        <PushAskBody locale={locale} onTurnOn={() => void turnOn()} onNotNow={notNow} />
      </AppSheet>
    ),
  };
}
