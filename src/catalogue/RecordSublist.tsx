/*
 * Lays out a paged list with a way up to its parent title and an optional row of filters, in one
 * of two forms. With a page heading of its own, both go into a sticky header inside the list.
 * Otherwise they sit in a quick-return block beside the list, which reports its scrolling to the
 * block and takes its top inset from the block's height.
 */
import { useEffect, useEffectEvent, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { FILTER_BAR_HEIGHT } from '../chrome/controls/FilterBar';
import { ParentUp } from '../chrome/header/ParentUp';
import { QuickReturnBlock, useQuickReturn } from '../chrome/header/quickReturn';
import { useOwnPageHeading } from '../chrome/screen/screenRoles';
import { designEl } from '../design/elementIds';
import { HAIRLINE } from '../design/sharedStyles';
import { useTheme } from '../design/theme/ThemeProvider';
import { Spacing } from '../design/theme/tokens';
import { CatalogList, type CatalogListProps } from '../lists/CatalogList';
import { StickyPageHeader, type StickyPageHeaderProps } from '../lists/StickyPageHeader';
import { appRouter } from '../navigation/routerBinding';
import { goUp } from '../navigation/verbs';
import { catalogRecordRoute } from '../titles/links';
import type { CatalogTitleRecord } from '../titles/types';

/**
 * A long list that hangs under a title. Below a native header the way up and the filters slide away with the list;
 * elsewhere they stand in the page's own heading.
 */
export function RecordSublist<T>({
  parent,
  parentTestID,
  heading,
  filters,
  expectsFilters = true,
  subject,
  topInset = 0,
  ...list
}: Omit<CatalogListProps<T>, 'onScroll' | 'stickyHeader'> & {
  parent: CatalogTitleRecord | null;
  parentTestID?: string;
  heading: Pick<StickyPageHeaderProps, 'title' | 'subLine' | 'subLineTestID'>;
  filters: ReactNode;
  /** Leaves room for the filters until they are measured. */
  expectsFilters?: boolean;
  /** What is listed. When that changes, the filters come back. */
  subject: string;
}) {
  const { colors } = useTheme();
  const ownHeading = useOwnPageHeading();
  // Called in both layouts because hooks can't be conditional; the flag turns it off where the
  // page has its own heading. The expected height is 0 when no filters are due, so no gap is held
  // for them.
  const quickReturn = useQuickReturn({
    disabled: ownHeading,
    expectedHeight: expectsFilters ? FILTER_BAR_HEIGHT + HAIRLINE : 0,
  });
  // An effect event reaches the latest reveal without being a dependency, so the effect below runs
  // on mount and when the subject changes, not on every render.
  const reveal = useEffectEvent(quickReturn.reveal);
  useEffect(() => reveal(), [subject]);

  const card = parent?.summary.card;
  // Empty until the parent is there; the list and its filters don't wait for it.
  const up = card && (
    <ParentUp
      locale={list.locale}
      parentTitle={card.title}
      onPress={() => goUp(appRouter, catalogRecordRoute(list.locale, card.canonicalPath))}
      testID={parentTestID}
    />
  );

  if (ownHeading) {
    const header = <StickyPageHeader {...heading} leading={up} trailing={filters} />;
    return (
      <CatalogList
        {...list}
        topInset={topInset}
        stickyHeader={<View style={{ backgroundColor: colors.background }}>{header}</View>}
      />
    );
  }
  // The heading isn't drawn in this layout, so a screen has to hand its title to the native header
  // itself. The list's inset and scroll handler come after the spread props, so the quick-return
  // values win.
  return (
    <View style={styles.fill}>
      <QuickReturnBlock
        quickReturn={quickReturn}
        divider={Boolean(filters)}
        style={styles.block}
        testID={designEl('stickySubHeader')}
      >
        {up}
        {filters}
      </QuickReturnBlock>
      <CatalogList {...list} topInset={quickReturn.height} onScroll={quickReturn.onScroll} />
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  block: { paddingHorizontal: Spacing.three },
});
