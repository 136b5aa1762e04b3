/*
 * Gathers what the whole app has to say and draws at most one notice sheet over the screens passed
 * in as children. Those screens reach the queue, the shared retries, the parked action and the
 * sign-in sheet through the context value, while the reachability watch and the update hook put
 * their notices into the same queue. The auth notice is worked out anew on each render and joins
 * the queued ones just before one is picked.
 */
import { useEffect, useLayoutEffect, useMemo, useState, type ReactNode } from 'react';

import { AuthModal } from '../../auth/AuthModal';
import { ConsentGate } from '../../auth/gates/ConsentGate';
import { useIsOwing } from '../../auth/useIsOwing';
import { useSheetPresence } from '../../chrome/sheets/AppSheet';
import { useUpdateGate } from '../../core/app/updateState';
import { useAuth } from '../../core/session/authContext';
import { useStore } from '../../core/state/store';
import { NoticeContext, type NoticeControls } from '../../design/noticeContext';
import type { LocaleCode } from '../../i18n/locales';
import { useSilentOtaFetch } from '../updates/overTheAir';
import { useUpdateNotices } from '../updates/useUpdateNotices';
import { createNoticeQueue, firstNotice } from './noticeQueue';
import { NoticeSheet } from './NoticeSheet';
import { createReachabilityWatch } from './reachability';
import { createSharedRetries } from './sharedRetries';
import { useAuthNotice } from './useAuthNotice';
import { useParkedAction } from './useParkedAction';

/** Says what concerns the whole app, one thing at a time, above every screen, and asks people to sign in. */
export function NoticeProvider({ locale, children }: { locale: LocaleCode; children: ReactNode }) {
  const auth = useAuth();
  const parkedAction = useParkedAction();
  // An object even when no reason is given, because null alone means that nobody asked for a
  // sign-in.
  const [signInRequest, setSignInRequest] = useState<{ reason?: string } | null>(null);
  // Built once in the state initialiser, so that the queue, the retries and the watch keep their
  // identity and the effects below do not start over on a re-render. Building the watch subscribes
  // to nothing; start does that.
  const [{ queue, retries, watch, operations }] = useState(() => {
    const queue = createNoticeQueue();
    const retries = createSharedRetries();
    const { show, close } = queue;
    const watch = createReachabilityWatch({ show, close, retries, surroundings: { locale, auth } });
    const operations: Omit<NoticeControls, 'offline'> = {
      show,
      close,
      openSignIn: (reason) => setSignInRequest({ reason }),
      parkAction: parkedAction.park,
      registerRetry: retries.register,
      unregisterRetry: retries.unregister,
    };
    return { queue, retries, watch, operations };
  });

  // A layout effect runs before the passive effect below, so the watch knows the current locale
  // and auth before it starts to listen.
  useLayoutEffect(() => watch.moveTo({ locale, auth }), [watch, locale, auth]);
  useEffect(() => watch.start(), [watch]);
  const isOwing = useIsOwing();
  const isRefused = isOwing || auth.status !== 'authenticated';
  // As soon as the backend serves the member again: they have signed in, or owe nothing any more.
  useEffect(() => {
    if (!isRefused) retries.runAll();
  }, [isRefused, retries]);
  const offline = useStore(watch.offline);
  // Changes only when offline flips, so a notice that comes or goes does not by itself re-render
  // the users of the context.
  const controls = useMemo(() => ({ ...operations, offline }), [operations, offline]);

  const isUpdateBusy = useUpdateNotices({ locale, show: queue.show, close: queue.close });
  useSilentOtaFetch();

  const queued = useStore(queue.notices);
  const authNotice = useAuthNotice({
    locale,
    offline,
    retryAll: retries.runAll,
    openSignIn: operations.openSignIn,
    forgetAction: parkedAction.drop,
  });
  const gate = useUpdateGate();
  // While the update gate covers the app, neither a notice nor the sign-in sheet is drawn, but the
  // request and the queue are kept and show afterwards.
  const isCovered = gate.mode === 'softForce' && gate.covering;
  const isSheetOpen = useSheetPresence() > 0;
  // Arrivals count from 1, so 0 puts the auth notice before queued ones of equal rank.
  const waiting = authNotice ? [{ ...authNotice, at: 0 }, ...queued] : queued;
  const notice = isCovered || isSheetOpen || signInRequest ? undefined : firstNotice(waiting, isUpdateBusy);

  return (
    <NoticeContext value={controls}>
      {children}
      <ConsentGate locale={locale} />
      {notice && (
        <NoticeSheet key={notice.id} notice={notice} locale={locale} onClose={() => queue.close(notice.id)} />
      )}
      {signInRequest && !isCovered && (
        <AuthModal
          visible
          locale={locale}
          reason={signInRequest.reason}
          onAuthenticated={parkedAction.noteSignIn}
          onClose={() => setSignInRequest(null)}
        />
      )}
    </NoticeContext>
  );
}
