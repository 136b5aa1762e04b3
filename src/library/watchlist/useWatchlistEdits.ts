import { useLayoutEffect, useRef, useState } from 'react';

import { confirmDestructive } from '../../chrome/sheets/confirm';
import type { CatalogRef } from '../../core/catalogRefs';
import { isAbortError } from '../../core/errors';
import { inRuns } from '../../core/inRuns';
import { logger } from '../../core/logger';
import { factLine } from '../../design/factLine';
import { useToast } from '../../design/toast/ToastProvider';
import { useWrite } from '../../forms/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { PagedList } from '../../lists/paged/pagedList';
import type { ListSelection } from '../../lists/paged/selection';
import { libraryWriteMessage, type LibraryBulkResult } from '../../titles/marks/libraryApi';
import type { LibraryEntry } from '../../titles/marks/libraryEntry';
import {
  addToWatchlist,
  bulkEditWatchlist,
  clearUnavailableWatchlistEntries,
  MAX_WATCHLIST_BULK_IDS,
  readWatchlistBulkResult,
  removeFromWatchlist,
} from '../../titles/marks/watchlist';
import { useRowsByMarks } from '../useRowsByMarks';

/** What a member does to their watchlist. The rows follow by the titles' marks. */
export function useWatchlistEdits({
  locale,
  scope,
  enabled,
  list,
  selection,
  onCountChange,
}: {
  locale: LocaleCode;
  /** Order and filter of the rows. */
  scope: string;
  enabled: boolean;
  list: PagedList<LibraryEntry>;
  selection: ListSelection;
  onCountChange: (by: number) => void;
}) {
  const toast = useToast();
  const work = useWrite(t(locale, 'library.watchlist.title'), (_about: string, act: () => Promise<void>) =>
    act(),
  );
  const [summary, setSummary] = useState<{ scope: string; text: string } | null>(null);
  if (summary && summary.scope !== scope) setSummary(null);
  const isOpen = useRef(enabled);
  useLayoutEffect(() => {
    isOpen.current = enabled;
    return () => void (isOpen.current = false);
  }, [enabled]);

  useRowsByMarks({
    mark: 'inWatchlist',
    list,
    scope,
    onChange(by) {
      if (by < 0) setSummary(null);
      onCountChange(by);
    },
  });

  const attempt = async (what: string, act: () => Promise<void>) => {
    try {
      await act();
    } catch (error) {
      if (isAbortError(error)) return;
      logger.warn('WatchlistPane', `${what} failed`, error);
      toast.show(libraryWriteMessage(error, locale), { tone: 'error' });
    }
  };
  const change = (about: string, what: string, act: () => Promise<void>) =>
    work.run(about, () => {
      setSummary(null);
      return attempt(what, act);
    });

  const undoRemoval = (ref: CatalogRef) =>
    void attempt('undo', async () => {
      const { inWatchlist } = await addToWatchlist(ref, 'watchlist-undo');
      if (inWatchlist) toast.show(t(locale, 'library.toast.watchlistAdded'), { tone: 'success' });
      else toast.show(t(locale, 'library.common.writeFailed'), { tone: 'error' });
    });

  return {
    busy: work.busy,
    summary: summary?.text ?? null,
    undoRemoval,
    remove: (ref: CatalogRef) =>
      change(ref, 'remove', async () => {
        await removeFromWatchlist(ref);
        toast.show(t(locale, 'library.toast.watchlistRemoved'), {
          tone: 'success',
          action: { label: t(locale, 'common.undo'), onPress: () => undoRemoval(ref) },
        });
      }),
    async removeSelected() {
      const refs = [...selection.selected];
      if (refs.length === 0) return;
      const agreed = await confirmDestructive(locale, 'library.watchlist.removeSelectedPrompt', {
        values: { count: refs.length },
        confirmKey: 'common.remove',
      });
      if (!agreed || !isOpen.current) return;
      change('bulk', 'bulk remove', async () => {
        const results: LibraryBulkResult[] = [];
        try {
          for (const remove of inRuns(refs, MAX_WATCHLIST_BULK_IDS)) {
            results.push(...(await bulkEditWatchlist({ remove })).results);
          }
        } finally {
          // Also of what went before a failure.
          const { removed, unchanged, failed } = readWatchlistBulkResult(results);
          const counts = { removed, unchanged, failed };
          const parts = Object.entries(counts).flatMap(([name, ids]) =>
            ids.length > 0 ? t(locale, `library.bulk.${name}`, { count: String(ids.length) }) : [],
          );
          setSummary(parts.length > 0 ? { scope, text: factLine(parts) } : null);
          // What was gone already leaves the list as well.
          for (const ref of unchanged) list.remove(ref);
          selection.drop([...removed, ...unchanged]);
        }
        if (results.every(({ ok }) => ok)) selection.exit();
      });
    },
    async clearUnavailable() {
      if (!(await confirmDestructive(locale, 'library.watchlist.clearUnavailablePrompt'))) return;
      change('clear-unavailable', 'clear unavailable', async () => {
        await clearUnavailableWatchlistEntries();
        toast.show(t(locale, 'library.toast.unavailableCleared'), { tone: 'success' });
        list.reload();
      });
    },
  };
}
