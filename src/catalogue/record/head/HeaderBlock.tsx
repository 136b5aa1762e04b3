import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { CommunityDeliveredRequestFlag } from '../../../community/cards/DeliveredRequestFlag';
import { logger } from '../../../core/logger';
import { localePath } from '../../../core/routes/routePaths';
import { designEl } from '../../../design/elementIds';
import { ReportIcon, ShareIcon } from '../../../design/icons';
import { Pressable } from '../../../design/Pressable';
import { withAlpha } from '../../../design/sharedStyles';
import { RECORD_HERO } from '../../../design/tables/surfaces';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontFamily, Radius, Spacing } from '../../../design/theme/tokens';
import { useToast } from '../../../design/toast/ToastProvider';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { appRouter } from '../../../navigation/routerBinding';
import { lumoraRecordShareUrl, shareLink } from '../../../navigation/shareLinks';
import { goForward, goUp } from '../../../navigation/verbs';
import { itemSummaryForCard } from '../../../titles/actions/itemTargets';
import { LibraryItemActions } from '../../../titles/actions/LibraryItemActions';
import {
  RECORD_ROW_HEIGHT,
  RecordRowAction,
  recordRowReach,
  RecordRowReachContext,
} from '../../../titles/actions/RecordRowAction';
import { catalogRecordRoute } from '../../../titles/links';
import type { CatalogEpisodeRecord, CatalogGenre, CatalogParentSeries } from '../../../titles/types';
import { forumLinks } from '../discussion/forumLinks';
import type { TitlePageKind } from '../recordLoader';
import { recordShareName } from '../recordTitles';
import { RECORD_RHYTHM } from '../rhythm';
import { episodeSeriesMenuRows } from '../seasons/EpisodeNavigation';
import { GENRE_PILL_HIT_SLOP, PARENT_TITLE_HIT_SLOP, RecordFacts } from './RecordFacts';

const { genrePill, metaRowGapPx, episode } = RECORD_HERO;

type BlockProps = { kind: TitlePageKind; locale: LocaleCode; data: CatalogEpisodeRecord };

/** What the title is, and what can be done with it first. */
export function HeaderBlock({
  kind,
  locale,
  data,
  deliveredBy,
  actions,
  wideWindow,
}: BlockProps & {
  /** The post that asked for this title. */
  deliveredBy: string | null;
  actions: ReactNode;
  wideWindow: boolean;
}) {
  const { colors } = useTheme();
  const { genres } = data.summary.card;
  const isEpisode = kind === 'episode';
  const { onOpenThread } = forumLinks(locale);
  return (
    <View testID={designEl('hero')} style={[styles.block, !isEpisode && styles.underHeader]}>
      {kind === 'season' && data.parentSeries && <SeriesLink locale={locale} series={data.parentSeries} />}
      <View style={[styles.meta, !isEpisode && styles.metaTop]}>
        {genres.length > 0 && (
          <View style={isEpisode && styles.belowFacts}>
            <GenrePills locale={locale} genres={genres} />
          </View>
        )}
        {!isEpisode && <RecordFacts data={data} locale={locale} colors={colors} arm="card" />}
      </View>
      {deliveredBy !== null && (
        <View style={styles.requestFlag}>
          <CommunityDeliveredRequestFlag
            locale={locale}
            onPress={onOpenThread && (() => onOpenThread(deliveredBy))}
            testID={designEl('requestFlag')}
          />
        </View>
      )}
      <View
        testID={designEl('primaryAction')}
        style={[styles.actions, wideWindow && styles.wideActions, isEpisode && styles.episodeActions]}
      >
        {actions}
      </View>
    </View>
  );
}

function SeriesLink({ locale, series }: { locale: LocaleCode; series: CatalogParentSeries }) {
  const { colors } = useTheme();
  return (
    <Pressable
      role="link"
      ripple="none"
      hitSlop={PARENT_TITLE_HIT_SLOP}
      onPress={() => goUp(appRouter, catalogRecordRoute(locale, series.canonicalPath))}
      style={styles.seriesLink}
      testID="record-parent-series"
    >
      <Text
        numberOfLines={1}
        testID="record-parent-series-label"
        style={[styles.seriesTitle, { color: colors.text }]}
      >
        {series.title}
      </Text>
    </Pressable>
  );
}

function GenrePills({ locale, genres }: { locale: LocaleCode; genres: readonly CatalogGenre[] }) {
  const { colors } = useTheme();
  return (
    <View style={styles.pills}>
      {genres.map(({ slug, name }) => (
        <Pressable
          key={slug}
          role="link"
          hitSlop={GENRE_PILL_HIT_SLOP.card}
          onPress={() => goForward(appRouter, `/${locale}/explore?genre=${encodeURIComponent(slug)}`)}
          style={({ pressed }) => [
            styles.pill,
            { borderColor: withAlpha(colors.text, 0.24) },
            pressed && { backgroundColor: colors.surfaceSelected },
          ]}
          testID={`record-genre-${slug}`}
        >
          <Text numberOfLines={1} style={[styles.pillLabel, { color: colors.text }]}>
            {name}
          </Text>
        </Pressable>
      ))}
    </View>
  );
}

/** The row of small actions right below; its touch areas reach beyond the room that it takes. */
export function IconRowStrip({
  kind,
  locale,
  data,
  recordRef,
  reportRoute,
}: BlockProps & { recordRef: string; reportRoute?: string }) {
  const { card } = data.summary;
  const share = useShareRecord(kind, locale, data);
  const isEpisode = kind === 'episode';
  const hasSteps = isEpisode && Boolean(data.previousEpisode || data.nextEpisode);
  const reach = recordRowReach(hasSteps ? RECORD_RHYTHM.episodeStripToNav : null);
  return (
    <View testID={designEl('secondaryActions')} style={styles.strip}>
      <RecordRowReachContext value={reach}>
        <View
          testID="record-icon-row"
          style={[
            styles.iconRow,
            {
              height: RECORD_ROW_HEIGHT + reach.top + reach.bottom,
              marginTop: -reach.top,
              marginBottom: -reach.bottom,
            },
          ]}
        >
          <LibraryItemActions
            layout="record"
            locale={locale}
            catalogRef={recordRef}
            kind={kind}
            testIDPrefix="record-library"
            hideDismissControl={isEpisode || kind === 'season'}
            leadingMenuRows={isEpisode ? (close) => episodeSeriesMenuRows(locale, data, close) : undefined}
            // The page is the details, and it has a share action of its own.
            item={{ ...itemSummaryForCard(card, locale), canonicalPath: null }}
            middle={
              <>
                <RecordRowAction
                  Icon={ShareIcon}
                  accessibilityLabel={t(locale, 'catalog.action.share')}
                  onPress={() => void share()}
                  testID="catalog-share"
                />
                {reportRoute && (
                  <RecordRowAction
                    Icon={ReportIcon}
                    accessibilityLabel={t(locale, 'catalog.report.trigger')}
                    onPress={() =>
                      goForward(
                        appRouter,
                        `${localePath(locale, reportRoute)}?ref=${encodeURIComponent(card.id)}`,
                      )
                    }
                    testID="catalog-report-title"
                  />
                )}
              </>
            }
          />
        </View>
      </RecordRowReachContext>
    </View>
  );
}

function useShareRecord(kind: TitlePageKind, locale: LocaleCode, data: CatalogEpisodeRecord) {
  const toast = useToast();
  const { id, year } = data.summary.card;
  const name = recordShareName(locale, kind, data);
  const title =
    typeof year === 'number' ? t(locale, 'library.collections.titleWithYear', { title: name, year }) : name;

  return async () => {
    const url = lumoraRecordShareUrl(locale, id);
    try {
      if (url !== null) return await shareLink(t(locale, 'catalog.share.onApp', { title }), url);
    } catch (error) {
      logger.warn('RecordScreen', 'share failed', error);
    }
    toast.show(t(locale, 'errors.unexpected'), { tone: 'error' });
  };
}

const styles = StyleSheet.create({
  block: { paddingHorizontal: RECORD_RHYTHM.gutter },
  underHeader: { paddingTop: RECORD_RHYTHM.gutter },
  meta: { gap: metaRowGapPx.mobilePoster },
  metaTop: { marginTop: 6 },
  belowFacts: { paddingTop: RECORD_RHYTHM.attachedStrip },
  seriesLink: { alignSelf: 'flex-start', maxWidth: '100%', marginBottom: Spacing.two },
  seriesTitle: {
    fontFamily: FontFamily.bold,
    fontSize: episode.parentTitle.fontSizePx,
    letterSpacing: episode.parentTitle.fontSizePx * episode.parentTitle.letterSpacingEm,
  },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: genrePill.rowGapPx },
  pill: {
    paddingVertical: genrePill.paddingVerticalPx.card,
    paddingHorizontal: genrePill.paddingHorizontalPx.card,
    borderWidth: 1,
    borderRadius: Radius.full,
  },
  pillLabel: { fontFamily: FontFamily.medium, fontSize: genrePill.fontSizePx.card },
  requestFlag: { marginTop: RECORD_RHYTHM.blockToControl },
  actions: { flexDirection: 'row', gap: 6, marginTop: RECORD_RHYTHM.blockToControl },
  wideActions: { flexWrap: 'wrap', gap: 10 },
  episodeActions: { marginTop: RECORD_RHYTHM.episodeFactsToActions },
  strip: { marginTop: RECORD_RHYTHM.attachedStrip, paddingHorizontal: RECORD_RHYTHM.gutter },
  iconRow: { flexDirection: 'row', maxWidth: 480 },
});
