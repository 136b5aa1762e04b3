import { useEffect, useRef, useState } from 'react';

import { confirmDestructive } from '../../chrome/sheets/confirm';
import type { CatalogRef } from '../../core/catalogRefs';
import { inRuns } from '../../core/inRuns';
import { factLine } from '../../design/factLine';
import { useToast } from '../../design/toast/ToastProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { ListSelection } from '../../lists/paged/selection';
import { markCollectionEdited } from '../changes';
import {
  bulkUpdateCollectionMembers,
  fetchAllCollectionMemberIds,
  removeCollectionMember,
  reorderCollectionMembers,
  setCollectionMemberNote,
} from '../collectionsApi';
import { MAX_COLLECTION_BULK_IDS } from '../limits';
import { buildCollectionReorderOrder, readMemberBulkResult } from '../memberWrites';
import { WordedFailure } from '../wordedFailure';
import type { CollectionPage } from './useCollectionPage';
import type { PageWrite } from './usePageWrite';

/** What an owner does to the titles of a collection. */
export function useMemberWrites({
  locale,
  collectionId,
  page: { members, check },
  write,
  onWithdrew,
}: {
  locale: LocaleCode;
  collectionId: string;
  page: CollectionPage;
  write: PageWrite;
  /** The collection has become too small to be public. */
  onWithdrew: () => void;
}) {
  const toast = useToast();
  const tell = (key: string) => toast.show(t(locale, key), { tone: 'success' });
  /** What became of the last titles that were removed together. */
  const [summary, setSummary] = useState<string | null>(null);
  const ordering = useRef<AbortController | null>(null);
  useEffect(() => () => ordering.current?.abort(), []);

  /** Takes titles out, as many at a time as one request may name. */
  const takeOut = async (refs: readonly CatalogRef[], tally: Tally) => {
    for (const remove of inRuns(refs, MAX_COLLECTION_BULK_IDS)) {
      const answer = await bulkUpdateCollectionMembers(collectionId, { remove });
      const { removed, unchanged, failed } = readMemberBulkResult(answer.results);
      tally.removed.push(...removed);
      tally.unchanged.push(...unchanged);
      tally.failed += failed.length;
      tally.withdrew ||= answer.withdrewFromPublic;
      [...removed, ...unchanged].forEach((ref) => members.remove(ref));
    }
  };
  const report = (tally: Tally) => {
    setSummary(summaryOf(locale, tally));
    if (tally.withdrew) onWithdrew();
    check();
  };

  return {
    summary,
    /** Moves a title up or down by one. The backend wants the whole order, also of titles that aren't loaded. */
    reorder(index: number, step: 1 | -1): void {
      const order = members.items.map((member) => member.id);
      const [moved] = order.splice(index, 1);
      if (moved === undefined || index + step < 0 || index + step > order.length) return;
      order.splice(index + step, 0, moved);
      write.run(async () => {
        ordering.current?.abort();
        const { signal } = (ordering.current = new AbortController());
        members.move(moved, index + step);
        try {
          const all = await fetchAllCollectionMemberIds(collectionId, { signal });
          const whole = buildCollectionReorderOrder(all, 0, order);
          if (!whole) throw new WordedFailure(t(locale, 'library.collections.reorderStale'));
          await reorderCollectionMembers(collectionId, whole);
        } catch (error) {
          members.move(moved, index);
          throw error;
        }
        check();
        tell('library.toast.orderSaved');
      });
    },
    async saveNote(ref: CatalogRef, text: string): Promise<void> {
      const note = text.trim() || null;
      await setCollectionMemberNote(collectionId, ref, note);
      members.update(ref, (member) => ({ ...member, note }));
      markCollectionEdited(collectionId);
    },
    async remove(ref: CatalogRef): Promise<void> {
      if (!(await confirmDestructive(locale, 'library.collections.memberRemovePrompt'))) return;
      write.run(async () => {
        const answer = await removeCollectionMember(collectionId, ref);
        if (answer?.withdrewFromPublic) onWithdrew();
        members.remove(ref);
        check();
        tell('library.toast.collectionRemoved');
      });
    },
    /** What couldn't be removed stays selected, to be tried again. */
    async removeSelected(selection: ListSelection): Promise<void> {
      const refs = [...selection.selected];
      const question = {
        values: { count: refs.length },
        confirmKey: 'common.remove',
      };
      if (refs.length === 0) return;
      if (!(await confirmDestructive(locale, 'library.collections.removeSelectedPrompt', question))) return;
      write.run(async () => {
        setSummary(null);
        const tally = newTally();
        try {
          await takeOut(refs, tally);
        } finally {
          selection.drop([...tally.removed, ...tally.unchanged]);
          report(tally);
        }
        if (tally.failed === 0) selection.exit();
      });
    },
    /** Of the titles that are loaded. */
    async removeUnavailable(): Promise<void> {
      const refs = members.items.filter(({ available }) => available === false).map((member) => member.id);
      if (refs.length === 0) return;
      if (!(await confirmDestructive(locale, 'library.collections.removeUnavailablePrompt'))) return;
      write.run(async () => {
        setSummary(null);
        const tally = newTally();
        await takeOut(refs, tally);
        report(tally);
      });
    },
  };
}

/** What became of titles that were to be taken out together. */
type Tally = { removed: CatalogRef[]; unchanged: CatalogRef[]; failed: number; withdrew: boolean };

const newTally = (): Tally => ({ removed: [], unchanged: [], failed: 0, withdrew: false });

function summaryOf(locale: LocaleCode, { removed, unchanged, failed }: Tally): string | null {
  const part = (kind: string, count: number) => count > 0 && t(locale, `library.bulk.${kind}`, { count });
  return (
    factLine([
      part('removed', removed.length),
      part('unchanged', unchanged.length),
      part('failed', failed),
    ]) || null
  );
}
