/*
 * Draws a single entry of the home list by switching on its kind, which also decides what other
 * fields it carries. A row of titles reaches the list in one of two forms: whole, as a 'row'
 * entry, or taken apart into a 'row-head' with 'row-card' and 'row-ad' entries. Both forms use
 * HomeRowViewBody for the head, so it looks the same either way. Tail entries go to HomeTailEntry,
 * which finds its own ad.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useAds } from '../../ads/AdsRuntimeProvider';
import { useChromePosture } from '../../chrome/screen/posture';
import type { HomeApp } from '../../core/app/homeApps';
import { useContentWindowDimensions } from '../../design/contentInsets';
import { designEl } from '../../design/elementIds';
import { LIST_AD_ROW_PX } from '../../design/rows';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { ItemStyle } from '../../titles/cards/itemStyles';
import { HOME_GUTTER, posterTileWidthFor } from '../../titles/cards/posterGrid';
import type { HomeTailLayout } from '../feed/exploreTail';
import type { PersonalHomeRow } from '../feed/homeRecords';
import { HOME_ROW_KEY_RELEASED_THIS_WEEK } from '../homeRules';
import { HomeSkeleton } from '../HomeSkeleton';
import { ExploreCta, GuestCommunityBand } from './Bands';
import type { LibraryMarks } from './libraryMarks';
import type { HomeListEntry } from './listEntries';
import { RowHead } from './RowHead';
import { HomeRailTile, HomeRowViewBody } from './RowView';
import { HomeTailEntry } from './TailRows';

type HomeEntryProps = {
  locale: LocaleCode;
  app: HomeApp;
  /**
   * Called just for a row with a personal part. What it returns is shown only if that part also
   * has titles to continue.
   */
  renderContinueWatching?: (personal: PersonalHomeRow) => ReactNode;
  entry: HomeListEntry;
  itemStyle: ItemStyle;
  tailLayout: HomeTailLayout;
  marks: LibraryMarks;
  /** The entry belongs to the page's first row. */
  isFirst: boolean;
};

/** One entry of home's list. */
export function HomeEntry({
  entry,
  locale,
  app,
  itemStyle,
  tailLayout,
  marks,
  isFirst,
  renderContinueWatching,
}: HomeEntryProps) {
  // The hooks stand before the switch because an entry's kind may change between renders, while
  // their order may not.
  const { width } = useContentWindowDimensions();
  const { homeRowDoor } = useChromePosture();
  const ads = useAds();

  switch (entry.kind) {
    case 'cta':
      return <ExploreCta locale={locale} />;
    case 'guest':
      return <GuestCommunityBand locale={locale} app={app} />;
    case 'tail-head':
      return (
        <View testID="home-tail">
          <RowHead title={t(locale, 'home.tail.title')} />
        </View>
      );
    case 'tail': {
      // The row that starts at card 0 is the leading one and gets no row gap above it. Without
      // marks, the tail falls back to plain title cards.
      const { cards, first, last } = entry;
      return (
        <HomeTailEntry
          {...{ locale, cards, first, last }}
          layout={tailLayout}
          leading={first === 0}
          overlays={itemStyle === 'card' ? marks.tail : undefined}
        />
      );
    }
    // The lead card carries the test id that HomeRowViewBody leaves off when the cards are entries
    // of their own.
    case 'row-card':
      return (
        <View testID={entry.lead ? designEl('rows') : undefined} style={styles.inset}>
          <HomeRailTile
            card={entry.card}
            locale={locale}
            posterMode={false}
            tileWidth={posterTileWidthFor(width)}
            weekMeta={entry.row.rowKey === HOME_ROW_KEY_RELEASED_THIS_WEEK}
            last={entry.last}
            flatRow
            overlay={marks.rows.get(entry.card.id) ?? null}
          />
        </View>
      );
    case 'row-ad':
      return (
        <View style={styles.inset}>
          <View testID="home-rail-ad" style={styles.ad}>
            {ads.renderListAd(entry.ad, LIST_AD_ROW_PX, 'row')}
          </View>
        </View>
      );
    case 'row':
    case 'row-head': {
      const { row, personal } = entry;
      if (row.kind === 'SPOTLIGHT') return null;
      // A 'row-head' never shows a skeleton. The lead band is asked for only where rows have doors
      // and another row stands above.
      if (entry.kind === 'row' && entry.pending) {
        return (
          <HomeSkeleton
            testID={`home-personal-ghost-${row.rowKey}`}
            withBand={false}
            railCount={1}
            variant={itemStyle}
            leadBand={homeRowDoor && !isFirst}
          />
        );
      }
      // With cardsAsEntries the body stops after the head. Drawing the cards there as well would
      // show each one twice.
      return (
        <HomeRowViewBody
          locale={locale}
          row={row}
          personal={personal}
          presentation={itemStyle}
          overlays={marks.rows}
          continueWatchingNode={personal && renderContinueWatching?.(personal)}
          firstRail={isFirst}
          cardsAsEntries={entry.kind === 'row-head'}
        />
      );
    }
  }
}

const styles = StyleSheet.create({
  inset: { paddingHorizontal: HOME_GUTTER },
  ad: { height: LIST_AD_ROW_PX },
});
