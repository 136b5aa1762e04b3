import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { CheckDisc } from '../../chrome/controls/tabsAndSwitch';
import { HIDDEN } from '../../design/ghosts';
import { Pressable } from '../../design/Pressable';
import { selectedFill } from '../../design/rows';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { selectionRowProps, type ListSelection } from '../../lists/paged/selection';
import { CARD_CLUSTER_CIRCLE_PX, CLUSTER_GAP } from '../../titles/actions/clusters';
import { itemSummaryForCard } from '../../titles/actions/itemTargets';
import { LibraryItemActions } from '../../titles/actions/LibraryItemActions';
import { HomeTitleCard } from '../../titles/cards/TitleCard';
import type { LibraryEntry } from '../../titles/marks/libraryEntry';
import type { LibraryOverlay } from '../../titles/marks/overlayApi';
import { selectLongPressProps } from '../SelectingRow';
import { SwipeReveal } from './SwipeReveal';

/** Whether rows are posters of some width, rows of a list, or boxes of a grid. */
export type WatchlistLook = { isPoster: boolean; isList: boolean; tileWidth: number };

export type WatchlistRowProps = {
  locale: LocaleCode;
  entry: LibraryEntry;
  look: WatchlistLook;
  marks: LibraryOverlay;
  selection: ListSelection;
  busy: boolean;
  hideDismissControl: boolean;
  onRemove: () => void;
  onUndoRemove: () => void;
};

/** One title that the member keeps: to open, to swipe away, or to tick. */
export function WatchlistRow(props: WatchlistRowProps) {
  const { locale, entry, look, selection, busy, onRemove } = props;
  const { id, card } = entry;
  const content = <Content {...props} />;

  const row = selection.selecting ? (
    <Selectable selection={selection} id={id} title={card?.title ?? t(locale, 'library.common.unavailable')}>
      {content}
    </Selectable>
  ) : look.isList ? (
    // An open row belongs to its title: lists use their rows again.
    <SwipeReveal
      key={id}
      actionLabel={t(locale, 'common.remove')}
      accessibilityLabel={t(locale, 'library.watchlist.remove')}
      onAction={onRemove}
      disabled={busy}
      testID={`watchlist-swipe-${id}`}
    >
      {content}
    </SwipeReveal>
  ) : (
    content
  );
  return <View testID={`watchlist-row-${id}`}>{row}</View>;
}

function Content({
  locale,
  entry: { id, card, available },
  look: { isPoster, isList, tileWidth },
  marks,
  selection,
  hideDismissControl,
  onUndoRemove,
}: WatchlistRowProps) {
  const { colors } = useTheme();
  const { selecting } = selection;
  const caption = [Type.caption, styles.caption, { color: colors.textSecondary }];
  return (
    <View style={!available && styles.gone}>
      {card ? (
        <HomeTitleCard
          card={card}
          locale={locale}
          variant={isPoster ? 'poster' : 'card'}
          tileWidth={isPoster ? tileWidth : undefined}
          flatRow={isList}
          browseCaption
          last
          actionsInsetPx={0}
          longPressOverride={selecting ? {} : selectLongPressProps(selection, id, locale)}
          actions={
            selecting ? (
              // The tick takes their place: no title runs under it, and no row changes its height.
              !isPoster && <View style={styles.actionsRoom} />
            ) : (
              <LibraryItemActions
                locale={locale}
                catalogRef={id}
                kind={card.type}
                overlay={marks}
                onUndoRemove={onUndoRemove}
                hideDismissControl={hideDismissControl}
                layout={isPoster ? 'chip' : 'cluster'}
                onArt={isPoster}
                item={itemSummaryForCard(card, locale)}
                testIDPrefix={`watchlist-actions-${id}`}
              />
            )
          }
        />
      ) : (
        <Text style={[Type.small, styles.reference, { color: colors.textSecondary }]}>{id}</Text>
      )}
      {!available && <Text style={caption}>{t(locale, 'library.common.unavailable')}</Text>}
    </View>
  );
}

function Selectable({
  selection,
  id,
  title,
  children,
}: {
  selection: ListSelection;
  id: string;
  title: string;
  children: ReactNode;
}) {
  const { colors } = useTheme();
  const isSelected = selection.isSelected(id);
  return (
    <Pressable
      {...selectionRowProps(selection, id, title)}
      onPress={() => selection.toggle(id)}
      style={isSelected && { backgroundColor: selectedFill(colors) }}
      testID={`watchlist-toggle-${id}`}
    >
      <View {...HIDDEN} style={styles.untouched}>
        {children}
      </View>
      <View style={styles.tick}>
        <CheckDisc on={isSelected} testID={`watchlist-toggle-tick-${id}`} />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  actionsRoom: { width: 2 * CARD_CLUSTER_CIRCLE_PX + CLUSTER_GAP, height: CARD_CLUSTER_CIRCLE_PX },
  gone: { opacity: 0.7 },
  caption: { paddingBottom: Spacing.one },
  reference: { paddingVertical: Spacing.three },
  untouched: { pointerEvents: 'none' },
  tick: { position: 'absolute', top: Spacing.two, end: Spacing.two, pointerEvents: 'none' },
});
