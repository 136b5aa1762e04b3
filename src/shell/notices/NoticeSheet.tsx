/*
 * Draws one notice as a sheet and takes it away by a press, a dismissal or the end of its
 * countdown. The remaining seconds are derived from the clock on each tick, not counted down, so a
 * late timer cannot make them drift.
 */
import { useEffect, useState } from 'react';

import { AppSheet } from '../../chrome/sheets/AppSheet';
import type { NoticeAction } from '../../design/noticeContext';
import type { LocaleCode } from '../../i18n/locales';
import { deadline, type QueuedNotice } from './noticeQueue';
import { NoticeProgress } from './noticeParts';

const TICK_MS = 1000;

export function NoticeSheet({
  notice,
  locale,
  onClose,
}: {
  notice: QueuedNotice;
  locale: LocaleCode;
  /** Takes the notice away; what a press means comes after it. */
  onClose: () => void;
}) {
  const { icon, title, actions, progress, testID = `notice-${notice.id}` } = notice;
  const remaining = useRemainingSeconds(notice);
  const isOver = remaining === 0;
  // Closing changes the parent's state, so it waits for an effect; until then the null below hides
  // the finished notice.
  useEffect(() => {
    if (isOver) onClose();
  }, [isOver, onClose]);
  if (isOver) return null;

  const closing = (action: NoticeAction | undefined) =>
    action && {
      ...action,
      // Closing comes first because the queue ignores an id it still holds: an action that raises
      // the same notice again would otherwise have no effect.
      onPress: () => {
        onClose();
        action.onPress();
      },
    };

  return (
    <AppSheet
      visible
      ignorePresence
      closeOnInboundLink={false}
      blocking={notice.kind === 'blocking'}
      locale={locale}
      header={{
        kind: 'gate',
        icon: <>{icon}</>,
        title,
        body: remaining === null ? notice.body : (notice.countdownBody?.(remaining) ?? notice.body),
      }}
      actions={{
        primary: closing(actions.primary),
        secondary: closing(actions.secondary),
        tertiary: closing(actions.tertiary),
      }}
      onClose={() => {
        onClose();
        notice.onDismiss?.();
      }}
      testID={testID}
    >
      {progress && <NoticeProgress source={progress} locale={locale} testID={`${testID}-progress`} />}
    </AppSheet>
  );
}

/** Null for a notice without a countdown. */
function useRemainingSeconds({ retryAfter, queuedAt }: QueuedNotice): number | null {
  // Stands in as the start of the countdown for a notice without queuedAt.
  const [shownAt] = useState(Date.now);
  const [now, setNow] = useState(shownAt);
  const counts = retryAfter !== undefined;
  useEffect(() => {
    if (!counts) return;
    const timer = setInterval(() => setNow(Date.now()), TICK_MS);
    return () => clearInterval(timer);
  }, [counts]);

  if (!counts) return null;
  // Rounded up, so 0 appears only once the deadline is reached: with retryAfter 30 and 29.6
  // seconds gone, 0.4 becomes 1.
  return Math.max(0, Math.ceil((deadline({ retryAfter, queuedAt: queuedAt ?? shownAt }) - now) / 1000));
}
