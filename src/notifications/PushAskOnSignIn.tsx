import { useEffect } from 'react';

import { useIsOwing } from '../auth/useIsOwing';
import { useCommunityPushAsk } from '../community/pushAsk/useCommunityPushAsk';
import { useAuth } from '../core/session/authContext';
import type { LocaleCode } from '../i18n/locales';

/** Who has just signed in is offered to hear of answers, once nothing else is owed. */
export function PushAskOnSignIn({ locale }: { locale: LocaleCode }) {
  const { status, user } = useAuth();
  const blocked = useIsOwing();
  const { ask, sheet } = useCommunityPushAsk(locale, { blocked });
  const memberId = status === 'authenticated' ? user?.userId : undefined;
  useEffect(() => {
    if (memberId && !blocked) ask();
  }, [memberId, ask, blocked]);
  return sheet;
}
