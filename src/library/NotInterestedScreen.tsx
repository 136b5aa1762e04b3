/*
 * Lists the titles a member has dismissed and lets them be restored, one by one or as a selection.
 * Both ways go through bringBack, which turns a failure into a message in the header and a false
 * result, so the callers only decide what to do with success. The paged list supplies the rows and
 * their loading states, and the selection decides whether a row shows its restore button or a tick
 * box. Single restores mark their row as busy, while a bulk run has one busy state for the whole
 * bar.
 */
import { useState } from 'react';
import { StyleSheet, Text, View, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';

import { useOwnPageHeading } from '../chrome/screen/screenRoles';
import { confirmChoice } from '../chrome/sheets/confirm';
import type { CatalogRef } from '../core/catalogRefs';
import { isAbortError } from '../core/errors';
import { logger } from '../core/logger';
import { AsyncBoundary } from '../design/AsyncBoundary';
import { ListGhost } from '../design/ghosts';
import { RotateCcwIcon } from '../design/icons';
import { Pressable } from '../design/Pressable';
import { CARD_ACTIONS } from '../design/tables/metrics';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing, Type } from '../design/theme/tokens';
import { useToast } from '../design/toast/ToastProvider';
import { useUnseenFailure } from '../forms/unseenFailure';
import { useWrite } from '../forms/useWrite';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { CatalogList } from '../lists/CatalogList';
import { usePagedList } from '../lists/paged/pagedList';
import { PaneMore } from '../lists/paged/PaneFooter';
import { useListSelection, type ListSelection } from '../lists/paged/selection';
import { SelectionTopBar } from '../lists/paged/SelectionTopBar';
import { GLYPH_PX } from '../titles/actions/saveMorph';
import { LibraryRow } from '../titles/cards/LibraryRow';
import { HomeTitleCard } from '../titles/cards/TitleCard';
import { LIBRARY_PAGE_SIZE_DEFAULT, libraryWriteMessage } from '../titles/marks/libraryApi';
import { entryKey, type LibraryEntry } from '../titles/marks/libraryEntry';
import { fetchNotInterested, undismissTitle } from '../titles/marks/notInterested';
import { SelectingRow, selectLongPressProps } from './SelectingRow';
import { useRowsByMarks } from './useRowsByMarks';

/**
 * Spreads what the button lacks of the minimum touch size over both sides. With a minimum of 48
 * and a button of 40, each side would gain 4; a button that is already large enough gains 0, never
 * a negative slop.
 */
const BUTTON_REACH = Math.max(0, (MIN_TOUCH_TARGET - CARD_ACTIONS.hitPx) / 2);

export type NotInterestedScreenProps = {
  locale: LocaleCode;
  topInset?: number;
  onScroll?: (event: NativeSyntheticEvent<NativeScrollEvent>) => void;
  pageSize?: number;
  enabled?: boolean;
};

/** The list's place, until it is known who asks for it. */
export function NotInterestedLoadingPage(props: Omit<NotInterestedScreenProps, 'enabled'>) {
  // Renders the real screen with its list switched off, so the layout doesn't change once the list
  // is enabled.
  return <NotInterestedScreen {...props} enabled={false} />;
}

/** What the member doesn't want to see suggested, and the way back from there. */
export function NotInterestedScreen({
  locale,
  topInset = 0,
  onScroll,
  pageSize = LIBRARY_PAGE_SIZE_DEFAULT,
  enabled = true,
}: NotInterestedScreenProps) {
  const { colors } = useTheme();
  const toast = useToast();
  const ownHeading = useOwnPageHeading();
  // The page size is the query key, as pages cut to one size can't be continued with another.
  const list = usePagedList((page, signal) => fetchNotInterested({ page, size: pageSize }, { signal }), {
    queryKey: String(pageSize),
    pageSize,
    keyOf: entryKey,
    locale,
    enabled,
    // Only a failed refresh speaks through a toast, since rows may still be on show then. The
    // list's own error appears in place of the empty list, and a failed further page in the
    // footer.
    onRefreshError: (message) => toast.show(message, { tone: 'error' }),
  });
  const selection = useListSelection({ ids: list.items.map(entryKey) });
  // The restore code below never edits list.items itself; the list is handed over here together
  // with the mark it follows.
  useRowsByMarks({ mark: 'notInterested', list });
  // An array, because a second row can be restored while the first is still waiting. Each row
  // finds itself here by its id and disables its own button.
  const [busyRows, setBusyRows] = useState<readonly CatalogRef[]>([]);
  const [error, setError] = useState<string | null>(null);

  const tellIfUnseen = useUnseenFailure(t(locale, 'library.notInterested.title'));

  /** Whether the title is back. */
  const bringBack = async (ref: CatalogRef, what: string) => {
    try {
      await undismissTitle(ref);
      return true;
    } catch (failure) {
      // An aborted request is no failure to tell of, so it leaves no log entry and no message. It
      // still counts as not restored, which also ends a bulk run.
      if (isAbortError(failure)) return false;
      logger.warn('NotInterestedScreen', what, failure);
      const message = libraryWriteMessage(failure, locale);
      // Stays in the header until the next restore or bulk run clears it. The header is drawn for
      // an error even where the page has no heading of its own.
      setError(message);
      tellIfUnseen(message);
      return false;
    }
  };
  const restore = async (ref: CatalogRef) => {
    // Updates from the current rows rather than from a captured array, so that overlapping
    // restores don't overwrite each other's entry.
    setBusyRows((rows) => [...rows, ref]);
    setError(null);
    if (await bringBack(ref, 'undo failed')) {
      toast.show(t(locale, 'library.toast.notInterestedRemoved'), { tone: 'success' });
    }
    // Reached after a failure too, because bringBack answers false instead of throwing. The button
    // then works again for another try.
    setBusyRows((rows) => rows.filter((row) => row !== ref));
  };
  // Restores one title at a time, in order. That keeps the finished ones at the front of refs,
  // which the count and the slice below rely on.
  const many = useWrite(t(locale, 'library.notInterested.undo'), async (refs: readonly CatalogRef[]) => {
    setError(null);
    let done = 0;
    for (const ref of refs) {
      // One that fails ends the run: the rest would most likely fail for the same reason.
      if (!(await bringBack(ref, 'bulk undo failed'))) break;
      // Counts only after success, so it is also the index of the first ref that wasn't restored.
      done += 1;
    }
    // A run that stops halfway still tells what it did, next to the error in the header.
    if (done > 0) toast.show(t(locale, 'library.bulk.removed', { count: String(done) }), { tone: 'success' });
    // Selection mode ends only when everything went through. If the third of five fails, done is
    // 2: the first two are dropped, and the failed one stays selected with the two never tried,
    // ready for another run.
    if (done === refs.length) selection.exit();
    else selection.drop(refs.slice(0, done));
  });
  const undoSelected = async () => {
    // Copied before the question is asked, so the run covers the very titles that were counted in
    // the prompt, whatever happens to the selection meanwhile.
    const refs = [...selection.selected];
    // Keeps the prompt from asking about zero titles, even if the call doesn't come from the bar,
    // whose action is disabled then.
    if (refs.length === 0) return;
    const answer = await confirmChoice(locale, {
      title: t(locale, 'library.notInterested.undoSelectedPrompt', { count: refs.length }),
      confirmLabel: t(locale, 'library.notInterested.undo'),
    });
    // With any other answer nothing is sent and the selection stays as it was.
    if (answer === 'confirm') many.run(refs);
  };

  return (
    <View style={[styles.fill, { backgroundColor: colors.background }]}>
      <CatalogList
        testID="not-interested-list"
        locale={locale}
        data={list.items}
        keyExtractor={entryKey}
        renderItem={(entry) => (
          <Row
            locale={locale}
            entry={entry}
            selection={selection}
            busy={busyRows.includes(entry.id)}
            onRestore={() => void restore(entry.id)}
          />
        )}
        divided
        extraData={[selection.selecting, [...selection.selected], many.busy, busyRows].join('|')}
        topInset={topInset + Spacing.three}
        onScroll={onScroll}
        header={
          (ownHeading || error !== null) && (
            <View style={styles.head}>
              {ownHeading && (
                <Text accessibilityRole="header" style={[styles.heading, { color: colors.text }]}>
                  {t(locale, 'library.notInterested.title')}
                </Text>
              )}
              {error !== null && (
                <Text accessibilityLiveRegion="polite" style={[Type.caption, { color: colors.danger }]}>
                  {error}
                </Text>
              )}
            </View>
          )
        }
        empty={
          <AsyncBoundary
            phase={list.phase}
            locale={locale}
            loading={<ListGhost rows={5} trailing="disc" testID="not-interested-ghost" />}
            errorMessage={list.error}
            emptyMessage={t(locale, 'library.notInterested.empty')}
            onRetry={list.reload}
          />
        }
        footer={
          list.moreError !== null && (
            <PaneMore
              locale={locale}
              moreError={list.moreError}
              onRetry={list.retryMore}
              testID="not-interested-more"
            />
          )
        }
        loadingMore={list.loadingMore}
        exhausted={list.exhausted}
        onEndReached={list.loadMore}
        refreshing={list.refreshing}
        onRefresh={list.refresh}
        refreshEnabled={!selection.selecting}
      />
      <SelectionTopBar
        locale={locale}
        selection={selection}
        total={list.items.length}
        busy={many.busy}
        testID="not-interested-select-bar"
        actions={[
          {
            key: 'undo',
            icon: RotateCcwIcon,
            label: t(locale, 'library.notInterested.undo'),
            disabled: selection.count === 0,
            // undoSelected is async and the bar has no use for its promise; the outcome shows
            // through toasts, the header and many.busy.
            onPress: () => void undoSelected(),
            testID: 'not-interested-bulk-undo',
          },
        ]}
      />
    </View>
  );
}

/**
 * One entry in either mode. The content is built first, then wrapped: in a tick-box row while
 * selecting, otherwise in a row with its restore button.
 */
function Row({
  locale,
  entry: { id, card, available },
  selection,
  busy,
  onRestore,
}: {
  locale: LocaleCode;
  entry: LibraryEntry;
  selection: ListSelection;
  busy: boolean;
  onRestore: () => void;
}) {
  const { colors } = useTheme();
  // An entry can come without a card. It keeps its row and can still be restored, with this text
  // standing in for the title in labels and hints as well.
  const title = card?.title ?? t(locale, 'library.common.unavailable');
  const { selecting } = selection;
  // Empty while selecting, since the surrounding SelectingRow then handles long presses itself.
  const longPress = selecting ? {} : selectLongPressProps(selection, id, locale);
  const name = <Text style={[Type.small, { color: colors.textSecondary }]}>{title}</Text>;
  // Without a card there is nothing to open, yet a long press must still be able to start a
  // selection, hence the Pressable. While selecting, plain text is enough, as the whole row is the
  // button.
  const content = card ? (
    <HomeTitleCard card={card} locale={locale} flatRow last longPressOverride={longPress} />
  ) : selecting ? (
    <View style={styles.unknown}>{name}</View>
  ) : (
    <Pressable
      {...longPress}
      accessibilityLabel={title}
      style={styles.unknown}
      testID={`not-interested-fallback-${id}`}
    >
      {name}
    </Pressable>
  );

  // No action is passed here, so a single restore can't be started from a row that is being ticked
  // for the bulk one.
  if (selecting) {
    return (
      <SelectingRow selection={selection} id={id} title={title} testID={`not-interested-select-${id}`}>
        <LibraryRow locale={locale} available={available}>
          {content}
        </LibraryRow>
      </SelectingRow>
    );
  }
  // Every restore button has the same label, so the title goes along as its hint to tell a screen
  // reader user which row it belongs to. Being disabled while busy keeps a second press from
  // sending the request twice.
  return (
    <LibraryRow
      locale={locale}
      available={available}
      action={
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={t(locale, 'library.notInterested.undo')}
          accessibilityHint={title}
          accessibilityState={{ disabled: busy }}
          disabled={busy}
          hitSlop={BUTTON_REACH}
          onPress={onRestore}
          style={styles.button}
          testID={`not-interested-restore-${id}`}
        >
          <View style={[styles.disc, { borderColor: colors.border, backgroundColor: colors.surface }]}>
            <RotateCcwIcon size={GLYPH_PX} color={colors.text} />
          </View>
        </Pressable>
      }
    >
      {content}
    </LibraryRow>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  head: { gap: Spacing.one, paddingBottom: Spacing.two },
  heading: { fontFamily: FontFamily.bold, fontSize: FontSize.h3 },
  unknown: { minHeight: MIN_TOUCH_TARGET, justifyContent: 'center' },
  button: {
    width: CARD_ACTIONS.hitPx,
    height: CARD_ACTIONS.hitPx,
    alignItems: 'center',
    justifyContent: 'center',
  },
  disc: {
    width: CARD_ACTIONS.discPx,
    height: CARD_ACTIONS.discPx,
    borderRadius: CARD_ACTIONS.discPx / 2,
    borderWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
