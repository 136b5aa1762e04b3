/*
 * Turns the signed-in member's notification counts into what a dot shows and says. Each delivery
 * is stored with the owner it was subscribed for, and every render compares that owner with the
 * current one. Stale counts therefore vanish in the same render that changes the member, before
 * the effect has subscribed anew.
 */
import { useEffect, useState } from 'react';

import { useAuth } from '../../core/session/authContext';
import { subscribeToNotificationCounts } from '../../core/session/notificationCounts';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

export type AccountDot = {
  authenticated: boolean;
  unread: number;
  showDot: boolean;
  /** Something arrived since the member last looked. */
  attention: boolean;
  /** What the dot says aloud. */
  label: string;
};

/**
 * The count wins over unseen: 3 and 2 give the counted label, 0 and 2 the unseen one, 0 and 0 the
 * plain title.
 */
export function buildBellLabel(locale: LocaleCode, count: number, unseen: number = 0): string {
  if (count > 0) return t(locale, 'notification.bellLabel', { count });
  return t(locale, unseen > 0 ? 'notification.bellLabelUnseen' : 'notification.title');
}

/** The unread notifications of whoever is signed in; counts of the member before are nobody's business. */
export function useAccountDot(locale: LocaleCode, enabled: boolean = true): AccountDot {
  const { status, user } = useAuth();
  const owner = status === 'authenticated' && user ? user.userId : null;
  const [held, setHeld] = useState({ owner, unread: 0, unseen: 0 });

  useEffect(() => {
    if (!enabled || owner === null) return;
    // The returned function is the effect's cleanup, so a change of owner ends the old
    // subscription first.
    return subscribeToNotificationCounts(({ count, unseenCount }) =>
      setHeld({ owner, unread: count, unseen: unseenCount }),
    );
  }, [enabled, owner]);

  // Disabling hides the held counts without clearing them.
  const current = enabled && owner !== null && held.owner === owner;
  const { unread, unseen } = current ? held : { unread: 0, unseen: 0 };
  return {
    authenticated: owner !== null,
    unread,
    showDot: unread > 0 || unseen > 0,
    attention: unseen > 0,
    label: buildBellLabel(locale, unread, unseen),
  };
}
