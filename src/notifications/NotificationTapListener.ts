import { useEffect, useEffectEvent } from 'react';

import { noteReviewMoment } from '../chrome/review/reviewPrompt';
import { notificationOpens } from '../chrome/sheets/dismissal';
import type { AppId } from '../core/app/appId';
import { isAbortError } from '../core/errors';
import { logger } from '../core/logger';
import { parsedJson, text } from '../core/narrow';
import { notifyNotificationCountsChanged } from '../core/session/notificationCounts';
import { asyncStore } from '../device/asyncStore';
import type { LocaleCode } from '../i18n/locales';
import { appRouter, useRootNavigationContainer } from '../navigation/routerBinding';
import { markNotificationRead } from '../push/notificationsApi';
import type { NotificationTap } from '../push/pushPort';
import type { readNotificationTaps } from '../push/registration';
import { fetchSupportDeskOffered } from '../support/client/deskApi';
import {
  isReviewMomentNotification,
  notificationIdOf,
  notificationTapLink,
  notificationTapRoute,
  notificationTarget,
  outcomeOf,
  supportTicketIdFromUrl,
  typeIdOf,
} from './tapRoute';

/** How long a tap on an answer of the support desk waits to learn whether there is a desk. */
export const DESK_WAIT_MS = 2000;
/** So many opened taps are remembered across restarts: a phone tells of the last one again. */
export const TAKEN_LIMIT = 20;

const TAKEN_KEY = 'tavorin.notifications.takenTaps';
const LOG = 'NotificationTap';

type Taps = NonNullable<ReturnType<typeof readNotificationTaps>>;

const taken = new Set<string>();
let takenLoad: Promise<void> | undefined;

const warn = (message: string) => (error: unknown) => logger.warn(LOG, message, error);

function loadTaken(): Promise<void> {
  return (takenLoad ??= asyncStore.getItem(TAKEN_KEY).then((stored) => {
    const ids = parsedJson(stored);
    if (stored && ids === undefined) logger.warn(LOG, 'the taken taps could not be read');
    for (const id of Array.isArray(ids) ? ids : []) if (text(id)) taken.add(id);
  }, warn('the taken taps could not be read')));
}

function keepTaken(id: string): void {
  taken.add(id);
  const newest = [...taken].slice(-TAKEN_LIMIT);
  asyncStore.setItem(TAKEN_KEY, JSON.stringify(newest)).catch(warn('the taken tap could not be kept'));
}

/** Opens the page of a tapped notification, once, also across restarts. */
export function NotificationTapListener({
  locale,
  taps,
  app,
}: {
  locale: LocaleCode;
  taps: Taps;
  app: AppId;
}) {
  const container = useRootNavigationContainer();

  const routeFor = useEffectEvent(async ({ data }: NotificationTap, signal: AbortSignal) => {
    const began = locale;
    const link = notificationTapLink(data);
    const isTicket = link !== null && supportTicketIdFromUrl(notificationTarget(link)) !== null;
    return notificationTapRoute(data, began, isTicket ? await deskOffered(app, began, signal) : true);
  });

  useEffect(() => {
    const gone = new AbortController();
    const { signal } = gone;
    const handled = new Set<string>();
    let whenReady: (() => void) | undefined;

    const open = async (tap: NotificationTap) => {
      const route = await routeFor(tap, signal);
      if (signal.aborted || taken.has(tap.id)) return;
      keepTaken(tap.id);
      try {
        taps.clearNotificationTap();
      } catch (error) {
        logger.warn(LOG, 'the tap could not be cleared', error);
      }
      logger.trace(LOG, 'opening the tapped notification');
      notificationOpens.tell(route);
      appRouter.push(route);
      afterOpening(tap);
    };

    const waiting: NotificationTap[] = [];
    const openWhenReady = (tap: NotificationTap) => {
      if (container.isReady()) return void open(tap);
      waiting.push(tap);
      whenReady ??= container.addListener('state', () => {
        if (!container.isReady()) return;
        whenReady?.();
        whenReady = undefined;
        for (const each of waiting.splice(0)) void open(each);
      });
    };

    const handle = async (tap: NotificationTap) => {
      if (handled.has(tap.id)) return;
      handled.add(tap.id);
      await loadTaken();
      if (!signal.aborted && !taken.has(tap.id)) openWhenReady(tap);
    };

    const stop = taps.onNotificationTap((tap) => void handle(tap));
    try {
      const launchTap = taps.lastNotificationTap();
      if (launchTap) void handle(launchTap);
    } catch (error) {
      logger.warn(LOG, 'the launch tap could not be read', error);
    }
    return () => {
      gone.abort();
      stop();
      whenReady?.();
    };
  }, [taps, app, container]);

  return null;
}

/** No answer in time counts as no: the notification centre is never wrong. */
async function deskOffered(app: AppId, locale: LocaleCode, gone: AbortSignal): Promise<boolean> {
  const check = new AbortController();
  const cancel = () => check.abort();
  gone.addEventListener('abort', cancel);
  let timer: ReturnType<typeof setTimeout> | undefined;
  const tooLate = new Promise<boolean>((resolve) => {
    timer = setTimeout(resolve, DESK_WAIT_MS, false);
  });
  const answer = fetchSupportDeskOffered(app, { locale, signal: check.signal }).catch((error: unknown) => {
    if (!isAbortError(error)) logger.warn(LOG, 'support desk capability unreadable', error);
    return false;
  });
  const offered = await Promise.race([answer, tooLate]);
  clearTimeout(timer);
  cancel();
  return offered;
}

function afterOpening({ data }: NotificationTap): void {
  if (isReviewMomentNotification({ type: typeIdOf(data), outcome: outcomeOf(data) }))
    noteReviewMoment('fulfilled-notification');
  const id = notificationIdOf(data);
  if (!id) return;
  markNotificationRead(id, { background: true, suppressUnauthorized: true, suppressForcedAction: true }).then(
    notifyNotificationCountsChanged,
    warn('the tapped notification could not be marked read'),
  );
}
