import { updateStorage } from '../../core/app/updateState';
import {
  STORE_CHECK_MS,
  STORE_IMMEDIATE_AFTER_STALE_DAYS,
  STORE_LATER_MS,
} from '../../core/app/updateTimings';
import { logger } from '../../core/logger';
import { fields, number } from '../../core/narrow';
import type { StoreUpdateInfo } from '../../device/nativeCore';

/** What a person answered to earlier offers, and what to do with the store's next one. */

export type StoreUpdateMemo = {
  laterVersion: number | null;
  laterAt: number | null;
  startedType: StoreFlow | null;
  /** Known only to the process in which it happened. */
  immediateDeclinedAt: number | null;
};

export type StoreFlow = 'immediate' | 'flexible';
export type StoreDecision = 'restart' | 'resume-immediate' | 'immediate' | 'flexible' | 'none';

export const EMPTY_STORE_MEMO: StoreUpdateMemo = Object.freeze({
  laterVersion: null,
  laterAt: null,
  startedType: null,
  immediateDeclinedAt: null,
});

const MEMO_KEY = 'storeUpdateMemo';
let immediateDeclinedAt: number | null = null;

export function windowRunning(start: number | null, length: number, now: number): boolean {
  return start !== null && now - start >= 0 && now - start < length;
}

export function wantsImmediate({ updatePriority, clientVersionStalenessDays }: StoreUpdateInfo): boolean {
  if (updatePriority >= 4) return true;
  return updatePriority === 3 && (clientVersionStalenessDays ?? 0) >= STORE_IMMEDIATE_AFTER_STALE_DAYS;
}

export function decideStoreUpdate(info: StoreUpdateInfo, now: number, memo: StoreUpdateMemo): StoreDecision {
  const declined = windowRunning(memo.immediateDeclinedAt, STORE_CHECK_MS, now);
  if (info.installStatus === 'downloaded') return 'restart';
  if (info.inProgress) return memo.startedType === 'immediate' && !declined ? 'resume-immediate' : 'none';
  if (!info.available) return 'none';
  if (wantsImmediate(info) && info.immediateAllowed) return declined ? 'none' : 'immediate';
  if (!info.flexibleAllowed) return 'none';
  const later =
    memo.laterVersion === info.availableVersionCode && windowRunning(memo.laterAt, STORE_LATER_MS, now);
  return later ? 'none' : 'flexible';
}

export function readStoreMemo(): StoreUpdateMemo {
  const empty = { ...EMPTY_STORE_MEMO, immediateDeclinedAt };
  const text = updateStorage.read(MEMO_KEY);
  if (text === null) return empty;
  try {
    const stored: unknown = JSON.parse(text);
    if (stored === null) throw new TypeError('nothing is stored');
    const { laterVersion, laterAt, startedType } = fields(stored) ?? {};
    return {
      laterVersion: number(laterVersion) ?? null,
      laterAt: number(laterAt) ?? null,
      startedType: startedType === 'flexible' || startedType === 'immediate' ? startedType : null,
      immediateDeclinedAt,
    };
  } catch (error) {
    logger.warn('Updates', 'store-update memo unreadable; dropped', { error });
    updateStorage.remove(MEMO_KEY);
    return empty;
  }
}

export function writeStoreMemo(memo: StoreUpdateMemo): void {
  immediateDeclinedAt = memo.immediateDeclinedAt;
  const { laterVersion, laterAt, startedType } = memo;
  updateStorage.write(MEMO_KEY, JSON.stringify({ laterVersion, laterAt, startedType }));
}
