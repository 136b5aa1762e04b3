import { useState } from 'react';
import { StyleSheet, Text, View, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';

import { scrollOffsetY } from '../../chrome/header/quickReturn';
import { useOnceInFront } from '../../chrome/screen/screenEvents';
import { useAuth } from '../../core/session/authContext';
import { useOnEvent } from '../../core/state/event';
import { createStore } from '../../core/state/store';
import { AsyncBoundary } from '../../design/AsyncBoundary';
import { useContentWindowDimensions } from '../../design/contentInsets';
import { designEl } from '../../design/elementIds';
import { LinearProgress } from '../../design/LinearProgress';
import { Pressable } from '../../design/Pressable';
import { actionFill, actionLabel } from '../../design/sharedStyles';
import { RAIL_GEOMETRY } from '../../design/tables/metrics';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import { useToast } from '../../design/toast/ToastProvider';
import { useWrite } from '../../forms/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { CatalogList } from '../../lists/CatalogList';
import { ABOVE_FAB } from '../../lists/paged/BackToTop';
import { PaneMore } from '../../lists/paged/PaneFooter';
import { useItemStyle } from '../../titles/cards/itemStyle';
import { libraryWriteMessage } from '../../titles/marks/libraryApi';
import { collectionsBrowseEmptyState } from '../browsing';
import { collectionsChanged } from '../changes';
import { CollectionCard, collectionPosterTile } from '../CollectionCard';
import { CollectionGridGhost } from '../CollectionGhosts';
import { saveCollection, unsaveCollection } from '../collectionsApi';
import type { CollectionRecord } from '../records';
import { BrowseToolbar } from './BrowseToolbar';
import { CreateButton, createExtension } from './CreateButton';
import { MyCollectionsStrip, useMyCollections } from './MyCollectionsStrip';
import { SAVE_DISC_RESERVE, SaveDisc } from './SaveDisc';
import { useBrowseList } from './useBrowseList';

const { cardColumns, columnGapPx: columnGap, rowGapPx: rowGap } = RAIL_GEOMETRY.collections;
const GHOST_ROWS = 3;

/** Everybody's public collections, below the member's own. */
export function CollectionsBrowseScreen({
  locale,
  topInset = 0,
  onScroll,
  pageSize = 24,
}: {
  locale: LocaleCode;
  topInset?: number;
  onScroll?: (event: NativeSyntheticEvent<NativeScrollEvent>) => void;
  pageSize?: number;
}) {
  const { colors } = useTheme();
  const toast = useToast();
  const isMember = useAuth().status === 'authenticated';
  const mine = useMyCollections(locale);
  const { list, sort, setSort, setQuery, facts } = useBrowseList(locale, pageSize);
  const [extended] = useState(() => createStore(true));
  const [followScroll] = useState(() => createExtension(extended));

  const { width } = useContentWindowDimensions();
  const isPoster = useItemStyle().itemStyle === 'poster';
  const poster = collectionPosterTile(width);
  const columns = isPoster ? poster.columns : cardColumns;

  const patch = (id: string, change: Partial<CollectionRecord>) =>
    list.update(id, (collection) => ({ ...collection, ...change }));
  const toggle = useWrite(
    ({ isSaved }) => t(locale, `library.collections.${isSaved ? 'unsave' : 'save'}`),
    ({ id, isSaved, saveCount }: CollectionRecord) => {
      patch(id, { isSaved: !isSaved, saveCount: Math.max(0, saveCount + (isSaved ? -1 : 1)) });
      return (isSaved ? unsaveCollection : saveCollection)(id);
    },
    {
      warning: { namespace: 'CollectionsBrowseScreen', message: 'save toggle failed' },
      onDone(answer, { id, isSaved }) {
        const saved = answer?.saved ?? !isSaved;
        patch(id, { isSaved: saved, ...(answer && { saveCount: answer.saveCount }) });
        const text = saved ? 'collectionSavedToLibrary' : 'collectionUnsaved';
        toast.show(t(locale, `library.toast.${text}`), { tone: 'success' });
      },
      onFailed(error, { id, isSaved, saveCount }) {
        patch(id, { isSaved, saveCount });
        toast.show(libraryWriteMessage(error, locale), { tone: 'error' });
      },
    },
  );
  const readAgain = useOnceInFront(() => {
    mine?.pull();
    list.check();
  });
  useOnEvent(collectionsChanged, () => {
    // What was pressed here shows already, and no row may move away under the finger.
    if (!toggle.busy) readAgain();
  });
  const renderCell = (collection: CollectionRecord, index: number) => {
    const hasDisc = isMember && !collection.isOwner;
    return (
      <View
        style={list.replacing && styles.dimmed}
        testID={index === 0 ? designEl('collectionsGrid') : undefined}
      >
        <CollectionCard
          collection={collection}
          locale={locale}
          coverWidth={isPoster ? poster.tileWidth : undefined}
          endReserve={hasDisc ? SAVE_DISC_RESERVE : 0}
        />
        {hasDisc && (
          <SaveDisc
            locale={locale}
            collection={collection}
            busy={toggle.running?.[0].id === collection.id}
            disabled={toggle.busy}
            onPress={() => toggle.run(collection)}
          />
        )}
      </View>
    );
  };

  const { bodyKey, showNewest } = collectionsBrowseEmptyState({ ...facts, member: isMember, hasMine: false });
  const ghost = (rows: number) => (
    <CollectionGridGhost columns={columns} count={columns * rows} columnGap={columnGap} rowGap={rowGap} />
  );
  return (
    <View style={[styles.page, { backgroundColor: colors.background }]}>
      <CatalogList
        locale={locale}
        data={list.items}
        keyExtractor={({ id }) => id}
        renderItem={renderCell}
        extraData={renderCell}
        columns={columns}
        columnGap={columnGap}
        rowGap={rowGap}
        topInset={topInset + Spacing.three}
        onScroll={(event) => {
          const offset = scrollOffsetY(event);
          if (offset === undefined) return;
          followScroll(offset);
          onScroll?.(event);
        }}
        header={
          <View>
            {mine && <MyCollectionsStrip locale={locale} mine={mine} />}
            <BrowseToolbar locale={locale} sort={sort} onSort={setSort} onSearch={setQuery} />
            <Text accessibilityRole="header" style={[styles.heading, { color: colors.text }]}>
              {t(locale, 'library.collections.browsePublicHeading')}
            </Text>
            <LinearProgress active={list.replacing} locale={locale} />
          </View>
        }
        empty={
          list.phase === 'empty' && !facts.hasQuery ? (
            <View style={styles.empty}>
              <Text style={[Type.sub, styles.centred, { color: colors.textSecondary }]}>
                {t(locale, bodyKey)}
              </Text>
              {showNewest && (
                <Pressable
                  accessibilityRole="button"
                  onPress={() => setSort('newest')}
                  style={({ pressed }) => [styles.newest, actionFill(colors, pressed)]}
                >
                  <Text style={[styles.newestLabel, actionLabel(colors)]}>
                    {t(locale, 'library.collections.trendingEmptyAction')}
                  </Text>
                </Pressable>
              )}
            </View>
          ) : (
            <AsyncBoundary
              phase={list.phase}
              locale={locale}
              errorMessage={list.error}
              emptyMessage={t(locale, bodyKey)}
              onRetry={list.reload}
              loading={ghost(GHOST_ROWS)}
            />
          )
        }
        footer={
          list.moreError !== null && (
            <PaneMore
              locale={locale}
              moreError={list.moreError}
              onRetry={list.retryMore}
              testID="collections-more"
            />
          )
        }
        footerGhost={ghost(1)}
        loadingMore={list.loadingMore}
        exhausted={list.exhausted}
        onEndReached={list.loadMore}
        refreshing={list.refreshing}
        onRefresh={() => {
          list.refresh();
          mine?.pull();
        }}
        fabReserve={ABOVE_FAB.bottomInset}
        backToTopEnd={ABOVE_FAB.endInset}
      />
      <CreateButton locale={locale} extended={extended} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  dimmed: { opacity: 0.6 },
  heading: { marginVertical: Spacing.two, fontFamily: FontFamily.bold, fontSize: FontSize.h3 },
  empty: { alignItems: 'center', gap: Spacing.three, paddingVertical: Spacing.four },
  centred: { textAlign: 'center' },
  newest: {
    minHeight: MIN_TOUCH_TARGET,
    justifyContent: 'center',
    paddingHorizontal: Spacing.four,
    borderRadius: Radius.lg,
  },
  newestLabel: { fontFamily: FontFamily.semibold, fontSize: FontSize.sub },
});
