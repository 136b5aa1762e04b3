import { addOtaReloadVeto } from '../../core/app/reloadGuard';
import type { ForceUpdateRule } from '../../core/app/updateState';
import { STORE_ANSWER_DEADLINE_MS, STORE_CHECK_MS, WARN_RESHOW_MS } from '../../core/app/updateTimings';
import { logger } from '../../core/logger';
import { markInAppSite } from '../../core/routes/webOrigins';
import type { Notice } from '../../design/noticeContext';
import { onAppActive } from '../../device/appState';
import {
  addStoreInstallStateListener,
  checkStoreUpdate,
  completeStoreUpdate,
  NO_STORE_UPDATE,
  startStoreUpdate,
  type StoreInstallState,
  type StoreUpdateInfo,
} from '../../device/nativeCore';
import { openLink } from '../../device/openLink';
import type { LocaleCode } from '../../i18n/locales';
import {
  FORCE_WARN_ID,
  forceUpdateWarnNotice,
  STORE_DOWNLOAD_FAILED_ID,
  STORE_DOWNLOADING_ID,
  STORE_UPDATE_ID,
  storeDownloadFailedNotice,
  storeDownloadingNotice,
  storeUpdateNotice,
  updateReadyNotice,
} from '../notices/noticeCatalogue';
import { recordPlayDownload } from '../notices/playDownload';
import {
  decideStoreUpdate,
  readStoreMemo,
  writeStoreMemo,
  type StoreFlow,
  type StoreUpdateMemo,
} from './storeDecision';
import {
  beginFlow,
  endFlow,
  isFlowInFlight,
  isUpdateBusy,
  noteInstallStatus,
  onFlowEnd,
  tellFlowEnd,
} from './storeFlow';

export type UpdateMachineOptions = {
  locale: () => LocaleCode;
  /** The backend's warning, while one is in force. */
  rule: () => ForceUpdateRule | null;
  show: (notice: Notice) => void;
  close: (id: string) => void;
  openFailed: () => void;
  onBusyChange?: (busy: boolean) => void;
  now?: () => number;
};

export type UpdateMachine = { start(): void; stop(): void; ruleChanged(): void };

let completionFailureReported = false;

/** The store's answer; null when it takes too long, and a late one is dropped. */
export async function checkStoreUpdateWithin(ms: number): Promise<StoreUpdateInfo | null> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const tooLate = new Promise<null>((resolve) => {
    timer = setTimeout(resolve, ms, null);
  });
  try {
    return await Promise.race([checkStoreUpdate(), tooLate]);
  } finally {
    clearTimeout(timer);
  }
}

const warningKey = ({ url, forceAt, title, body, message, button, dismiss }: ForceUpdateRule) =>
  [url, forceAt, title, body, message, button, dismiss].map((text) => text ?? '').join('\u0001');

/** Turns what the store offers and what the backend warns of into notices, each at its time. */
export function createUpdateMachine({
  locale,
  rule,
  show,
  close,
  openFailed,
  onBusyChange,
  now = Date.now,
}: UpdateMachineOptions): UpdateMachine {
  let started = false;
  let answered = false;
  let passing = false;
  let lastPassAt = 0;
  let warnedAt = 0;
  let warned: string | null = null;
  let offeredVersion: number | null = null;
  let memo: StoreUpdateMemo | null = null;
  let stops: (() => void)[] = [];

  const tellBusy = () => onBusyChange?.(isUpdateBusy());
  const inFlight = () => {
    const flying = isFlowInFlight(now());
    if (!flying) tellBusy();
    return flying;
  };
  const remember = (change: Partial<StoreUpdateMemo>) => {
    memo = { ...(memo ?? readStoreMemo()), ...change };
    writeStoreMemo(memo);
  };

  async function pass(): Promise<void> {
    if (passing) return;
    passing = true;
    lastPassAt = now();
    try {
      const answer = await checkStoreUpdateWithin(STORE_ANSWER_DEADLINE_MS);
      if (!started) return;
      answered = true;
      if (answer) noteInstallStatus(answer.installStatus);
      tellBusy();
      if (!inFlight()) act(answer ?? NO_STORE_UPDATE);
    } finally {
      passing = false;
    }
  }

  function act(info: StoreUpdateInfo): void {
    memo ??= readStoreMemo();
    const decision = decideStoreUpdate(info, now(), memo);
    if (decision === 'immediate' || decision === 'resume-immediate') {
      void startFlow('immediate', info.availableVersionCode);
      return;
    }
    offerWarn();
    if (decision === 'restart') offerRestart();
    if (decision === 'flexible') offerFlexible(info.availableVersionCode);
  }

  async function startFlow(type: StoreFlow, version: number): Promise<void> {
    remember({ startedType: type });
    const flow = beginFlow(now());
    tellBusy();
    let result = 'failed';
    try {
      result = await startStoreUpdate(type);
      if (result === 'canceled' || result === 'failed') {
        remember(
          type === 'immediate' ? { immediateDeclinedAt: now() } : { laterVersion: version, laterAt: now() },
        );
      }
    } finally {
      endFlow(flow);
      tellFlowEnd(type, result);
    }
  }

  function showWarning(current: ForceUpdateRule): void {
    warnedAt = now();
    warned = warningKey(current);
    show(forceUpdateWarnNotice(locale(), current, { onOpen: () => void openRule(current) }));
  }

  async function openRule({ url }: ForceUpdateRule): Promise<void> {
    if (url === null) return;
    try {
      await openLink(markInAppSite(url));
    } catch (error) {
      logger.warn('Updates', 'the force-update link did not open', { error });
      openFailed();
      warned = null;
      warnedAt = 0;
      if (started) offerWarn();
    }
  }

  function offerWarn(): void {
    const current = rule();
    if (!current) return;
    const changed = warned !== null && warned !== warningKey(current);
    const age = now() - warnedAt;
    if (!changed && age >= 0 && age < WARN_RESHOW_MS) return;
    if (changed) close(FORCE_WARN_ID);
    showWarning(current);
  }

  function syncWarn(): void {
    const current = rule();
    if (!current) {
      warned = null;
      close(FORCE_WARN_ID);
    } else if (warningKey(current) !== warned) {
      if (warned !== null) close(FORCE_WARN_ID);
      showWarning(current);
    }
  }

  function offerRestart(): void {
    show(updateReadyNotice(locale(), { onRestart: () => void restart() }));
  }

  async function restart(): Promise<void> {
    if (await completeStoreUpdate()) return;
    const message = 'Play did not complete the downloaded update';
    if (completionFailureReported) logger.warn('Updates', message);
    else logger.error('Updates', message, undefined, { userImpact: 'shown' });
    completionFailureReported = true;
    if (started) await pass();
  }

  function offerFlexible(version: number): void {
    if (offeredVersion !== null && offeredVersion !== version) close(STORE_UPDATE_ID);
    offeredVersion = version;
    show(
      storeUpdateNotice(locale(), {
        onUpdate: () => void startFlow('flexible', version),
        onLater: () => remember({ laterVersion: version, laterAt: now() }),
      }),
    );
  }

  function onForeground(): void {
    if (inFlight()) return;
    const since = now() - lastPassAt;
    if (since >= STORE_CHECK_MS || since < 0) void pass();
    else if (answered) offerWarn();
  }

  function onInstallState(event: StoreInstallState): void {
    const { installStatus } = event;
    noteInstallStatus(installStatus);
    tellBusy();
    recordPlayDownload(event.bytesDownloaded, event.totalBytesToDownload);
    if (installStatus === 'pending' || installStatus === 'downloading') {
      close(STORE_DOWNLOAD_FAILED_ID);
      show(storeDownloadingNotice(locale()));
      return;
    }
    close(STORE_DOWNLOADING_ID);
    if (installStatus === 'downloaded') offerRestart();
    if (installStatus === 'failed') {
      logger.warn('Updates', 'the Play update download failed', { installErrorCode: event.installErrorCode });
      const onRetry = () => {
        if (started) void pass();
      };
      show(storeDownloadFailedNotice(locale(), { onRetry }));
    }
  }

  return {
    start() {
      if (started) return;
      started = true;
      const stopFlowEnd = onFlowEnd((type, result) => {
        tellBusy();
        if (type !== 'immediate' || result !== 'ok') syncWarn();
      });
      void pass();
      const installStates = addStoreInstallStateListener(onInstallState);
      stops = [
        stopFlowEnd,
        addOtaReloadVeto(inFlight),
        onAppActive(onForeground),
        () => installStates.remove(),
      ];
    },
    stop() {
      started = false;
      for (const stop of stops) stop();
      stops = [];
    },
    ruleChanged() {
      if (started && answered && (!inFlight() || !rule())) syncWarn();
    },
  };
}
