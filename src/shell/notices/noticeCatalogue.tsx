/*
 * Builds the records that the queue holds and the sheet draws, from a locale and the callbacks of
 * whoever raises them. Each builder picks a kind, an icon, translated texts and buttons and hands
 * them to the shared notice helper. The id is what the queue goes by: a second notice with a
 * waiting id is dropped unless its countdown ends later. The store and over-the-air variants share
 * three private builders and differ in id, callback or progress source.
 */
import { notice, noticeButton as button } from '../../chrome/sheets/noticeRecord';
import type { ForceUpdateRule } from '../../core/app/updateState';
import { CloudOffIcon, ErrorIcon, PersonIcon, SystemUpdateIcon, WifiOffIcon } from '../../design/icons';
import type { Notice, NoticeProgressSource } from '../../design/noticeContext';
import { formatDate } from '../../i18n/dates';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { PLAY_DOWNLOAD_PROGRESS } from './playDownload';

/** Every notice that the app can raise. Their texts are fixed when they are raised. */

export const FORCE_WARN_ID = 'force-update-warn';
/**
 * These ids also go into the test ids of the shared builders below, so a change here renames them
 * too: ota-failed gives notice-ota-failed-retry.
 */
export const OTA_DOWNLOADING_ID = 'ota-downloading';
export const OTA_READY_ID = 'ota-ready';
export const OTA_FAILED_ID = 'ota-failed';
export const STORE_UPDATE_ID = 'store-update';
export const STORE_DOWNLOADING_ID = 'store-downloading';
export const STORE_DOWNLOAD_FAILED_ID = 'store-download-failed';
/**
 * The queue holds this one back while an update is busy or another update notice of its list
 * waits.
 */
export const UPDATE_AVAILABLE_ID = 'update-available';
export const UPDATE_READY_ID = 'update-ready';

/**
 * Null stands for an unknown share, so the bar runs without a percentage below it.
 */
export const OTA_PROGRESS_INDETERMINATE: NoticeProgressSource = { useValue: () => null };

type Press = () => void;

/**
 * The reachability watch closes this notice by the literal id offline once the network is back, so
 * both places must agree.
 */
export function offlineNotice(locale: LocaleCode, { onRetry }: { onRetry: Press }): Notice {
  return notice('action', WifiOffIcon, {
    id: 'offline',
    title: t(locale, 'notice.offline.title'),
    body: t(locale, 'notice.offline.body'),
    actions: {
      primary: button(t(locale, 'common.retry'), 'notice-offline-retry', onRetry),
      tertiary: button(t(locale, 'common.dismiss'), 'notice-offline-dismiss'),
    },
    testID: 'notice-offline',
  });
}

/**
 * The dismiss handler goes to the button and to the notice itself, because the sheet can also be
 * closed without pressing that button.
 */
export function unreachableNotice(
  locale: LocaleCode,
  { id, onRetry, onDismiss }: { id: string; onRetry: Press; onDismiss?: Press },
): Notice {
  return notice('action', CloudOffIcon, {
    id,
    title: t(locale, 'errors.serverUnreachable'),
    body: t(locale, 'notice.unreachable.body'),
    actions: {
      primary: button(t(locale, 'common.retry'), 'notice-unreachable-retry', onRetry),
      tertiary: button(t(locale, 'common.dismiss'), 'notice-unreachable-dismiss', onDismiss),
    },
    onDismiss,
    testID: 'notice-unreachable',
  });
}

/**
 * Closing the sheet counts as an answer of not now, so onNotNow runs whichever way the person
 * declines.
 */
export function sessionExpiredNotice(
  locale: LocaleCode,
  { id, onSignIn, onNotNow }: { id: string; onSignIn: Press; onNotNow: Press },
): Notice {
  return notice('action', PersonIcon, {
    id,
    title: t(locale, 'notice.sessionExpired.title'),
    body: t(locale, 'notice.sessionExpired.body'),
    actions: {
      primary: button(t(locale, 'nav.signIn'), 'notice-session-sign-in', onSignIn),
      tertiary: button(t(locale, 'common.notNow'), 'notice-session-not-now', onNotNow),
    },
    onDismiss: onNotNow,
    testID: 'notice-session-expired',
  });
}

/**
 * Callers that share the default id share one place in the queue: while one refusal waits, a
 * second message is dropped. A refusal that must show as well needs its own id.
 */
export function refusedNotice(
  locale: LocaleCode,
  {
    id = 'refused',
    message,
    onOk,
    onRetry,
    nextStep,
  }: {
    id?: string;
    message: string;
    onOk?: Press;
    onRetry?: Press;
    /** What leads out of the refusal; stands before a retry. */
    nextStep?: { label: string; onPress: Press };
  },
): Notice {
  // OK is the primary button when nothing else is offered, and moves to the tertiary place beside
  // a next step or a retry.
  const ok = button(t(locale, 'common.ok'), 'notice-refused-ok', onOk);
  // With both nextStep and onRetry given, only the next step is shown; with neither, this is
  // undefined.
  const wayOut = nextStep
    ? button(nextStep.label, 'notice-refused-next', nextStep.onPress)
    : onRetry && button(t(locale, 'common.retry'), 'notice-refused-retry', onRetry);
  return notice('action', ErrorIcon, {
    id,
    title: t(locale, 'notice.refused.title'),
    body: message,
    actions: wayOut ? { primary: wayOut, tertiary: ok } : { primary: ok },
    onDismiss: onOk,
    testID: 'notice-refused',
  });
}

export function forceUpdateWarnNotice(
  locale: LocaleCode,
  rule: ForceUpdateRule,
  { onOpen }: { onOpen: Press },
): Notice {
  // A rule with its own words names the day itself.
  const deadline = rule.body ? null : forceUpdateDeadline(rule.forceAt, locale);
  // Empty and missing parts are filtered out before joining, so no blank paragraph is left. A rule
  // with only a valid forceAt gives the standard body, an empty line and the deadline sentence.
  const paragraphs = [
    rule.body || t(locale, 'notice.update.body'),
    rule.message,
    deadline && t(locale, 'notice.update.deadline', { date: deadline }),
  ];
  return notice('update', SystemUpdateIcon, {
    id: FORCE_WARN_ID,
    title: rule.title || t(locale, 'notice.update.title'),
    body: paragraphs.filter(Boolean).join('\n\n'),
    actions: {
      primary: button(rule.button || t(locale, 'notice.update.now'), 'notice-force-warn-open', onOpen),
      tertiary: button(rule.dismiss || t(locale, 'notice.update.later'), 'notice-force-warn-dismiss'),
    },
    testID: 'notice-force-warn',
  });
}

/** The day from which a warning counts as a force, in the reader's words. */
export function forceUpdateDeadline(forceAt: string | null, locale: LocaleCode): string | null {
  // A missing or unparsable date gives null, and the warning then simply has no deadline sentence.
  if (forceAt === null || Number.isNaN(Date.parse(forceAt))) return null;
  const day = formatDate(forceAt, locale, { day: 'numeric', month: 'short', year: 'numeric' });
  // Getting the input back means that nothing was formatted, and a raw date string is not shown to
  // the reader.
  return day === forceAt ? null : day;
}

/**
 * Unlike updateAvailableNotice, this one tells its caller about a postponement, whether by the
 * button or by closing the sheet.
 */
export function storeUpdateNotice(
  locale: LocaleCode,
  { onUpdate, onLater }: { onUpdate: Press; onLater: Press },
): Notice {
  return notice('update', SystemUpdateIcon, {
    id: STORE_UPDATE_ID,
    title: t(locale, 'notice.update.title'),
    body: t(locale, 'notice.update.body'),
    actions: {
      primary: button(t(locale, 'notice.update.now'), 'notice-store-update-now', onUpdate),
      tertiary: button(t(locale, 'notice.update.later'), 'notice-store-update-later', onLater),
    },
    onDismiss: onLater,
    testID: 'notice-store-update',
  });
}

export function updateAvailableNotice(locale: LocaleCode, { onUpdate }: { onUpdate: Press }): Notice {
  return notice('update', SystemUpdateIcon, {
    id: UPDATE_AVAILABLE_ID,
    title: t(locale, 'notice.update.title'),
    body: t(locale, 'notice.update.body'),
    actions: {
      primary: button(t(locale, 'notice.update.now'), 'notice-update-now', onUpdate),
      tertiary: button(t(locale, 'notice.update.later'), 'notice-update-later'),
    },
    testID: 'notice-update-available',
  });
}

/**
 * Takes no share as an argument: the progress source reads the store that recordPlayDownload
 * writes, so the bar follows later reports.
 */
export function storeDownloadingNotice(locale: LocaleCode): Notice {
  return downloading(locale, STORE_DOWNLOADING_ID, PLAY_DOWNLOAD_PROGRESS);
}

/**
 * Without a source of its own the download shows as indeterminate.
 */
export function otaDownloadingNotice(locale: LocaleCode, progress = OTA_PROGRESS_INDETERMINATE): Notice {
  return downloading(locale, OTA_DOWNLOADING_ID, progress);
}

export function storeDownloadFailedNotice(locale: LocaleCode, { onRetry }: { onRetry: Press }): Notice {
  return downloadFailed(locale, STORE_DOWNLOAD_FAILED_ID, onRetry);
}

/**
 * Its id differs from that of the store failure, so both can wait in the queue at once.
 */
export function otaFailedNotice(locale: LocaleCode, { onRetry }: { onRetry: Press }): Notice {
  return downloadFailed(locale, OTA_FAILED_ID, onRetry);
}

export function updateReadyNotice(locale: LocaleCode, { onRestart }: { onRestart: Press }): Notice {
  return ready(locale, UPDATE_READY_ID, onRestart);
}

export function otaReadyNotice(locale: LocaleCode, { onRestart }: { onRestart: Press }): Notice {
  return ready(locale, OTA_READY_ID, onRestart);
}

/**
 * Carries the source of the progress, not a number. The queue ignores a repeated id, so raising
 * the notice again with a newer number would not move the bar. No buttons are passed here.
 */
function downloading(locale: LocaleCode, id: string, progress: NoticeProgressSource): Notice {
  return notice('update', SystemUpdateIcon, {
    id,
    title: t(locale, 'notice.update.downloading.title'),
    body: t(locale, 'notice.update.downloading.body'),
    progress,
    testID: `notice-${id}`,
  });
}

/**
 * Later has no handler, so pressing it closes the notice without telling the caller.
 */
function downloadFailed(locale: LocaleCode, id: string, onRetry: Press): Notice {
  return notice('update', ErrorIcon, {
    id,
    title: t(locale, 'notice.update.failed.title'),
    body: t(locale, 'notice.update.failed.body'),
    actions: {
      primary: button(t(locale, 'common.retry'), `notice-${id}-retry`, onRetry),
      tertiary: button(t(locale, 'notice.update.later'), `notice-${id}-later`),
    },
    testID: `notice-${id}`,
  });
}

/**
 * The restart itself is left to onRestart, which the sheet calls after it has closed the notice.
 */
function ready(locale: LocaleCode, id: string, onRestart: Press): Notice {
  return notice('update', SystemUpdateIcon, {
    id,
    title: t(locale, 'notice.update.ready.title'),
    body: t(locale, 'notice.update.ready.body'),
    actions: {
      primary: button(t(locale, 'notice.update.ready.restart'), `notice-${id}-restart`, onRestart),
      tertiary: button(t(locale, 'notice.update.later'), `notice-${id}-later`),
    },
    testID: `notice-${id}`,
  });
}
