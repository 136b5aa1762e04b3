/*
 * Draws the parts of an episode guide: a season's heading, an episode's row, and a placeholder for
 * each. Real parts and placeholders share styles and measures, so that loading doesn't shift the
 * page. The caller decides the width of the still, and heights follow from its aspect ratio.
 * Actions and press handlers are handed in too; nothing here reads data or keeps state.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Bone, TextBone } from '../../design/bones';
import { designEl } from '../../design/elementIds';
import { factLine } from '../../design/factLine';
import { HIDDEN } from '../../design/ghosts';
import { CheckIcon } from '../../design/icons';
import { AppImage } from '../../design/images/AppImage';
import { drawableImage } from '../../design/images/sizeLadder';
import { Pressable, type AppPressableProps } from '../../design/Pressable';
import { LIST_DIVIDER_WIDTH } from '../../design/rows';
import { CARD_META } from '../../design/tables/metrics';
import { EPISODE_ROW } from '../../design/tables/surfaces';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing, Type } from '../../design/theme/tokens';
import { formatDate } from '../../i18n/dates';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { CatalogCard, CatalogEpisodeEntry } from '../../titles/types';
import { SYNOPSIS_TEXT, SynopsisClamp } from '../record/head/Synopsis';
import { seasonLabel } from './SeasonList';

/**
 * Both the heading and its placeholder use this, so a heading without an action is as tall as its
 * ghost.
 */
export const SEASON_HEAD_MIN_HEIGHT = 32;

const { still, gapPx, paddingPx, badge } = EPISODE_ROW;
/**
 * Shared by the clamped synopsis and the placeholder rows, which must reserve the same number of
 * lines.
 */
const SYNOPSIS_LINES = 2;
const CHECK_PX = 14;

/** How much of a list one episode's first line takes. */
export function episodeRowHeight(stillWidth: number): number {
  // The sum follows the row style: one divider, padding above and below, and the still. With a
  // divider of 1, padding of 12 and a 16:9 still 150 wide it is 1 + 24 + 84 = 109, the 84.375
  // being rounded down. The synopsis isn't included.
  return LIST_DIVIDER_WIDTH + 2 * paddingPx.mobile.y + Math.floor(stillWidth / still.aspectRatio);
}

export function formatAirDate(airDate: string, locale: LocaleCode): string {
  return formatDate(airDate, locale);
}

/** Opens the episodes of a season, with what can be done with all of them. */
export function SeasonHead({
  locale,
  seasonNumber,
  metaParts,
  action,
}: {
  locale: LocaleCode;
  seasonNumber: number | null;
  metaParts: readonly string[];
  action?: ReactNode;
}) {
  const { colors } = useTheme();
  // The facts are nested in the heading's own Text, so both share one line and are cut off
  // together when space runs out. Without facts the separator goes as well. The action stands
  // outside, where a long heading can't push it away.
  return (
    <View style={styles.head} testID={designEl('seasonHero')}>
      <Text
        numberOfLines={1}
        accessibilityRole="header"
        style={[styles.headLine, { color: colors.accentText }]}
      >
        {seasonLabel(locale, seasonNumber)}
        {metaParts.length > 0 && (
          <Text
            style={[styles.headMeta, { color: colors.textSecondary }]}
          >{` ${CARD_META.separator} ${factLine(metaParts)}`}</Text>
        )}
      </Text>
      {action}
    </View>
  );
}

export type EpisodeRowProps = {
  locale: LocaleCode;
  episode: CatalogEpisodeEntry;
  /**
   * Width of the still in layout units; its height is derived from it, so the two can't disagree.
   */
  stillWidth: number;
  /** No room for date and runtime on one line, or for a title. */
  narrow: boolean;
  /**
   * Adds a check mark beside the title, with a spoken label because the icon has no text.
   */
  delivered: boolean;
  unavailable: boolean;
  /**
   * Sits at the end of the line, inside the pressable row, and keeps its full width while the
   * texts give way.
   */
  action?: ReactNode;
  /**
   * Without it the row has no link role and no hint, so it isn't announced as something that
   * opens.
   */
  onPress?: () => void;
  hint?: string;
  longPress?: AppPressableProps;
  /** The first episode of a list. */
  listMark?: boolean;
};

export function EpisodeRow({
  locale,
  episode,
  stillWidth,
  narrow,
  delivered,
  unavailable,
  action,
  onPress,
  hint,
  longPress,
  listMark = false,
}: EpisodeRowProps) {
  const { colors } = useTheme();
  const { card, synopsis } = episode.summary;
  const { episodeNumber, title, id } = card;
  // Wide rows join the facts into one line, narrow ones give each its own. An empty list is passed
  // through as it is, because joining it would still make one entry and so draw an empty line. The
  // lines serve as keys, which works as a date and a runtime read differently.
  const meta = metaOf(card, locale);
  const small = [Type.small, { color: colors.textSecondary }];

  // The long-press props are spread first, so the row's own press handler, role and style win over
  // them. The number is tested by type and not by truth, so episode 0 shows as "0. Title". The
  // synopsis falls back to null because React Native wants no bare string outside a Text.
  const row = (
    <Pressable
      {...longPress}
      onPress={onPress}
      accessibilityRole={onPress && 'link'}
      accessibilityHint={onPress && hint}
      style={[styles.row, { borderTopColor: colors.divider }]}
      testID={`episode-${id}`}
    >
      <View style={styles.line}>
        <Still card={card} width={stillWidth} />
        <View style={styles.texts}>
          <View style={styles.titleLine}>
            <Text numberOfLines={narrow ? 2 : 1} style={[styles.title, { color: colors.text }]}>
              {typeof episodeNumber === 'number' ? `${episodeNumber}. ${title}` : title}
            </Text>
            {delivered && (
              <View accessible role="img" aria-label={t(locale, 'community.request.deliveredByTeam')}>
                <CheckIcon size={CHECK_PX} color={colors.successBright} />
              </View>
            )}
          </View>
          {(narrow || meta.length === 0 ? meta : [factLine(meta)]).map((line) => (
            <Text key={line} numberOfLines={2} style={small}>
              {line}
            </Text>
          ))}
          {unavailable && (
            <Text style={[Type.small, { color: colors.textMuted }]}>
              {t(locale, 'library.handoff.unavailable.badge')}
            </Text>
          )}
        </View>
        {action && <View style={styles.action}>{action}</View>}
      </View>
      {synopsis ? (
        <SynopsisClamp locale={locale} synopsis={synopsis} lines={SYNOPSIS_LINES} element={null} />
      ) : null}
    </Pressable>
  );
  // The wrapper carries an element id for the list as a whole, which is why a single row, the
  // first, gets it.
  return listMark ? <View testID={designEl('episodeList')}>{row}</View> : row;
}

/**
 * Date first, then runtime. A runtime of 0 is dropped like a missing one, so a card with a date
 * and 0 minutes yields one entry.
 */
function metaOf({ airDate, runtimeMinutes }: CatalogCard, locale: LocaleCode): string[] {
  const date = airDate ? [formatAirDate(airDate, locale)] : [];
  const runtime = runtimeMinutes ? [t(locale, 'catalog.unit.minutes', { minutes: runtimeMinutes })] : [];
  return [...date, ...runtime];
}

function Still({ card, width }: { card: CatalogCard; width: number }) {
  const { colors } = useTheme();
  // Falls back from the episode's still to its backdrop. With neither, the box keeps its size and
  // shows the surface colour, so the texts stay aligned with other rows.
  const image = drawableImage(card.still) ?? drawableImage(card.backdrop);
  // The badge text ignores the system font scale, as it has to stay small within the still. It
  // tests the number by type, so episode 0 gets a badge too.
  return (
    <View style={[styles.still, { width, backgroundColor: colors.surface }]}>
      {image && (
        <AppImage
          image={image}
          contentFit="cover"
          recyclingKey={card.id}
          style={{ width, height: width / still.aspectRatio }}
        />
      )}
      {typeof card.episodeNumber === 'number' && (
        <View style={styles.badge}>
          <Text allowFontScaling={false} style={styles.badgeText}>
            {badge.prefix}
            {card.episodeNumber}
          </Text>
        </View>
      )}
    </View>
  );
}

/**
 * The action is a placeholder of the caller's, needed where the real action is taller than the
 * minimum height.
 */
export function SeasonHeadGhost({ action }: { action?: ReactNode }) {
  return (
    <View {...HIDDEN} style={styles.head}>
      <View style={styles.fill}>
        <TextBone fontSize={FontSize.small} width="48%" />
      </View>
      {action}
    </View>
  );
}

export function EpisodeRowGhosts({
  rows,
  stillWidth,
  action,
  testID,
}: {
  rows: number;
  stillWidth: number;
  action?: ReactNode;
  testID?: string;
}) {
  // Each ghost repeats the real row's padding, divider, still and synopsis measures. Index keys
  // will do, as these rows are never reordered and hold no state.
  const { colors } = useTheme();
  return (
    <View {...HIDDEN} testID={testID}>
      {Array.from({ length: rows }, (_, index) => (
        <View key={index} style={[styles.row, { borderTopColor: colors.divider }]}>
          <View style={styles.line}>
            <Bone width={stillWidth} height={stillWidth / still.aspectRatio} radius={still.radiusPx} />
            <View style={[styles.texts, styles.ghostLines]}>
              <Bone width="70%" height={12} />
              <Bone width="40%" height={12} />
            </View>
            {action && <View style={styles.action}>{action}</View>}
          </View>
          <TextBone
            fontSize={SYNOPSIS_TEXT.fontSizePx}
            lineHeight={SYNOPSIS_TEXT.lineHeightPx}
            lines={SYNOPSIS_LINES}
            width="92%"
            lastWidth="64%"
          />
        </View>
      ))}
    </View>
  );
}

/**
 * The row's padding and divider are counted in episodeRowHeight, so a change to either belongs in
 * both. Clipping gives the still's image its rounded corners. The title may shrink, which keeps
 * the check mark beside it in view, and `start` puts the badge on the leading side in
 * right-to-left languages as well.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  head: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.two,
    minHeight: SEASON_HEAD_MIN_HEIGHT,
  },
  headLine: { flex: 1, fontFamily: FontFamily.semibold, fontSize: FontSize.small },
  headMeta: { fontFamily: FontFamily.regular },
  row: { gap: Spacing.two, paddingVertical: paddingPx.mobile.y, borderTopWidth: LIST_DIVIDER_WIDTH },
  line: { flexDirection: 'row', alignItems: 'flex-start', gap: gapPx.mobile },
  still: {
    flexShrink: 0,
    aspectRatio: still.aspectRatio,
    borderRadius: still.radiusPx,
    overflow: 'hidden',
  },
  badge: {
    position: 'absolute',
    top: badge.numberInsetPx,
    start: badge.numberInsetPx,
    paddingVertical: badge.paddingPx.y,
    paddingHorizontal: badge.paddingPx.x,
    borderRadius: badge.radiusPx,
    backgroundColor: badge.numberScrimRgba,
  },
  badgeText: { fontFamily: FontFamily.bold, fontSize: badge.fontSizePx, color: badge.labelRgba },
  texts: { flex: 1, gap: 2 },
  ghostLines: { gap: Spacing.two },
  titleLine: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  title: { flexShrink: 1, fontFamily: FontFamily.semibold, fontSize: 14 },
  action: { flexDirection: 'row', flexShrink: 0 },
});
