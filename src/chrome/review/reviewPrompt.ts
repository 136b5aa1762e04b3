import { currentProcessToken, holdOtaReload, otaReloadBlocker } from '../../core/app/reloadGuard';
import { logger } from '../../core/logger';
import { createFastStorage } from '../../core/state/fastStorage';
import { applicationInfo } from '../../device/applicationInfo';
import { currentAppState, onAppStateChange } from '../../device/appState';
import { requestInAppReview } from '../../device/nativeCore';
import { optionalModulesPrepared, prepareOptionalModules } from '../../device/optionalModules';
import { currentRestorableRoute } from '../../navigation/lastScreen';
import { openSheetCount } from '../sheets/AppSheet';
import {
  afterAttempt,
  afterLaunch,
  afterMoment,
  calmForReview,
  parseReviewState,
  reviewEligible,
  type ReviewMoment,
  type ReviewState,
} from './reviewRules';

/** Asks the store for its review sheet: at most once in a process, shortly after the person came back to the app. */

export const REVIEW_SETTLE_MS = 3000;
export const REVIEW_FLOW_HOLD_MS = 10 * 60 * 1000;
export const IN_APP_REVIEW_STORE_ID = 'tavorin.in-app-review';

const LOG = 'InAppReview';
const storage = createFastStorage(IN_APP_REVIEW_STORE_ID, LOG);

let enabled = false;
let attempted = false;
let skipNextReturn = false;
let waiting: ReturnType<typeof setTimeout> | undefined;

export function enableInAppReview(clock: () => number = Date.now): void {
  if (enabled) return;
  enabled = true;
  onceStoreIsOpen(countLaunch);

  let last = currentAppState();
  onAppStateChange((state) => {
    const cameBack = state === 'active' && last === 'background';
    last = state;
    if (state === 'background') leave();
    else if (cameBack) comeBack(clock);
  });
}

/** Something went well. The review that it may earn waits for a later return to the app. */
export function noteReviewMoment(moment: ReviewMoment, ref?: string | null): void {
  if (!enabled) return;
  clearTimeout(waiting);
  if (currentAppState() !== 'active') skipNextReturn = true;
  onceStoreIsOpen(() => write(afterMoment(read(), moment, ref)));
}

/** The store's package is still loading when the app starts: what is counted earlier would be lost. */
function onceStoreIsOpen(count: () => void) {
  if (optionalModulesPrepared()) count();
  else void prepareOptionalModules().then(count);
}

/** A reload of the app within the same process is no new launch. */
function countLaunch() {
  const process = currentProcessToken();
  if (process !== null && process === storage.read('process')) return;
  write(afterLaunch(read()));
  if (process !== null) storage.write('process', process);
}

function leave() {
  clearTimeout(waiting);
  // The app was left for something that it waits for, such as a sign-in: the return belongs to that.
  const blocker = otaReloadBlocker();
  skipNextReturn = blocker === 'hold' || blocker === 'veto';
}

function comeBack(clock: () => number) {
  const skip = skipNextReturn;
  skipNextReturn = false;
  if (skip || attempted) return;
  clearTimeout(waiting);
  waiting = setTimeout(() => attempt(clock()), REVIEW_SETTLE_MS);
}

function attempt(now: number) {
  const { version } = applicationInfo;
  const state = read();
  if (currentAppState() !== 'active' || !version || !reviewEligible(state, version, now)) return;
  if (!calmForReview(currentRestorableRoute(), openSheetCount(), otaReloadBlocker())) return;

  attempted = true;
  // The store never says whether it showed anything, so every attempt counts.
  write(afterAttempt(state, version, now));
  const release = holdOtaReload(REVIEW_FLOW_HOLD_MS);
  void requestInAppReview().then((outcome) => {
    logger.debug(LOG, `review flow ${outcome}`);
    release();
  });
}

function read(): ReviewState {
  return parseReviewState(storage.read('state'));
}

function write(state: ReviewState) {
  storage.write('state', JSON.stringify(state));
}
