import { PRIORITY_RANK } from '../../chrome/sheets/notice';
import { createStore } from '../../core/state/store';
import type { Notice } from '../../design/noticeContext';
import { UPDATE_NOTICE_IDS, UPDATE_NOTICE_ORDER } from '../updates/updateNoticeOrder';
import { UPDATE_AVAILABLE_ID } from './noticeCatalogue';

export type QueuedNotice = Notice & {
  /** The place in the order of arrival. */
  at: number;
  /** Where its countdown begins. */
  queuedAt?: number;
};

export function createNoticeQueue() {
  const notices = createStore<readonly QueuedNotice[]>([]);
  let arrivals = 0;

  /** A notice that comes again changes nothing, unless its countdown now ends later. */
  function show(notice: Notice): void {
    const queuedAt = Date.now();
    const known = notices.get().find(({ id }) => id === notice.id);
    if (!known) {
      arrivals += 1;
      notices.set([...notices.get(), { ...notice, at: arrivals, queuedAt }]);
      return;
    }
    if (notice.retryAfter === undefined || deadline({ ...notice, queuedAt }) <= deadline(known)) return;
    notices.set(
      notices.get().map((queued) => (queued === known ? { ...notice, at: known.at, queuedAt } : queued)),
    );
  }

  function close(id: string): void {
    const left = notices.get().filter((queued) => queued.id !== id);
    if (left.length < notices.get().length) notices.set(left);
  }

  return { notices, show, close };
}

/** When a notice with a countdown closes by itself. */
export function deadline({ queuedAt = 0, retryAfter = 0 }: Pick<QueuedNotice, 'queuedAt' | 'retryAfter'>) {
  return queuedAt + retryAfter * 1000;
}

/** The one notice that shows of all that wait: the most pressing, then the oldest. */
export function firstNotice(
  waiting: readonly QueuedNotice[],
  isUpdateBusy: boolean,
): QueuedNotice | undefined {
  const updateUnderWay = isUpdateBusy || waiting.some(({ id }) => UPDATE_NOTICE_IDS.includes(id));
  return waiting
    .filter(({ id }) => !(updateUnderWay && id === UPDATE_AVAILABLE_ID))
    .sort(
      (a, b) =>
        PRIORITY_RANK[a.priority] - PRIORITY_RANK[b.priority] || updateRank(a) - updateRank(b) || a.at - b.at,
    )[0];
}

function updateRank({ id, priority }: Notice): number {
  return priority === 'update' ? UPDATE_NOTICE_ORDER.indexOf(id) : 0;
}
