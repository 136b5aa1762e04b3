/*
 * Draws the upper part of a title page's skeleton: the art, the row with poster, facts and
 * buttons, and the steps to neighbouring episodes or seasons. Measures come mostly from the tables
 * and frame helpers shared with the design and hero modules, so the blocks follow when those
 * change. Which pieces appear is decided by the caller through props, except where the app's item
 * style or the page heading has a say.
 */
import { StyleSheet, View } from 'react-native';

import { useOwnPageHeading } from '../../../chrome/screen/screenRoles';
import { Bone, TextBone, textLineHeight } from '../../../design/bones';
import { useContentWindowDimensions } from '../../../design/contentInsets';
import { repeat } from '../../../design/ghosts';
import { RECORD_HERO } from '../../../design/tables/surfaces';
import { MIN_TOUCH_TARGET, Radius, Spacing } from '../../../design/theme/tokens';
import { useItemStyle } from '../../../titles/cards/itemStyle';
import {
  EPISODE_HERO_COPY,
  EpisodeHeroFrame,
  episodeStillFrame,
  HeroScrims,
  recordHeroArtHeight,
} from '../head/HeroArt';
import { RECORD_ACTION, RECORD_RHYTHM } from '../rhythm';
import { Disc, WIDE_ACTION_PX } from './skeletonSections';

/** The upper part of a title page's skeleton, down to its action buttons. */

const GENRE_WIDTHS = ['22%', '18%', '26%'] as const;

/**
 * `hero` is the mobile part of the table, and the poster takes its measures from it on wide
 * screens too.
 */
const { genrePill, metaRowGapPx, mobile: hero } = RECORD_HERO;

export function HeroArtGhost({ width, topInset }: { width: number; topInset: number }) {
  // The backdrop is as strong as the chosen item style has it. The episode hero below takes the
  // card style's value whatever is chosen.
  const { itemStyle } = useItemStyle();
  const height = recordHeroArtHeight(width);
  return (
    <View testID="record-skeleton-backdrop-box" style={[styles.art, { height }]}>
      <Bone height={height} radius={0} style={{ opacity: hero[itemStyle].backdropOpacity }} />
      <HeroScrims topInset={topInset} />
    </View>
  );
}

/**
 * `height` already contains the inset, as `episodeHeroGhostHeight` adds it. The frame and the bone
 * behind the text get the same height, so the art fills the frame exactly.
 */
export function EpisodeHeroGhost({ topInset, height }: { topInset: number; height: number }) {
  return (
    <EpisodeHeroFrame
      testID="record-skeleton-episode-hero"
      topInset={topInset}
      underHeader
      height={height}
      backdrop={
        <>
          <Bone height={height} radius={0} style={{ opacity: hero.card.backdropOpacity }} />
          <HeroScrims topInset={topInset} />
        </>
      }
    >
      <TextBone fontSize={EPISODE_HERO_COPY.titleSizePx} width="62%" testID="record-skeleton-episode-title" />
      <TextBone fontSize={EPISODE_HERO_COPY.factsSizePx} width="46%" testID="record-skeleton-episode-facts" />
    </EpisodeHeroFrame>
  );
}

export function StillGhost() {
  const { width, height } = useContentWindowDimensions();
  // Needs the window's height as well as its width. The result sizes both the box and the bone in
  // it, and the box does the rounding by clipping, so the bone keeps square corners.
  const frame = episodeStillFrame({ contentWidth: width, windowHeight: height });
  return (
    <View testID="record-skeleton-still-box" style={[styles.still, frame]}>
      <Bone {...frame} radius={0} />
    </View>
  );
}

/** The poster, the facts and the action buttons. */
export function HeroRowGhost({
  seriesLine,
  poster,
  compact,
  wide,
  actions,
}: {
  /**
   * Space for a line above the heading, which a season has, and an episode that isn't compact.
   */
  seriesLine: boolean;
  /** A poster stands here where the app's titles have posters at all. */
  poster: boolean;
  /** The heading and the facts stand in the hero above. */
  compact: boolean;
  /**
   * Buttons get a fixed width and may wrap. Otherwise they share one row equally.
   */
  wide: boolean;
  /**
   * At 0 the row is left out along with its margin.
   */
  actions: number;
}) {
  // The heading bone appears only if the page shows its own heading, and never when compact, since
  // the title then stands in the hero.
  const ownHeading = useOwnPageHeading();
  const isPosterStyle = useItemStyle().itemStyle === 'poster';
  // Takes both: the app's style must have posters and the caller must want one here. An episode
  // gets none even in poster style.
  const hasPoster = isPosterStyle && poster;
  // Follows the style and not `hasPoster`, so an episode in poster style keeps the poster style's
  // pill measures.
  const arm = isPosterStyle ? 'mobilePoster' : 'card';
  // One line of text, the padding above and below it, and 2 more. A line of 16 with a padding of 3
  // would give 16 + 6 + 2 = 24.
  const pillHeight = textLineHeight(genrePill.fontSizePx[arm]) + 2 * genrePill.paddingVerticalPx[arm] + 2;
  const posterWidth = hero.poster.widthPx;

  // In each style array below the later entry wins, so the order matters: `heroRowBelowHero` has
  // to follow `heroRow` to clear its top padding, and `actionsAtFoot` has to follow `actions` to
  // replace its margin. With a poster, that automatic margin pushes the buttons down to the
  // poster's foot, because the column stretches to the height of the row. The poster is half as
  // tall again as it is wide: 100 gives 150.
  return (
    <View
      testID="record-skeleton-hero-row"
      style={[styles.heroRow, compact && styles.heroRowBelowHero, hasPoster && styles.besidePoster]}
    >
      {hasPoster && (
        <Bone
          width={posterWidth}
          height={Math.round(posterWidth * 1.5)}
          radius={Radius.xl}
          testID="record-skeleton-poster"
        />
      )}
      <View style={styles.stretch}>
        {seriesLine && (
          <View testID="record-skeleton-series-line" style={styles.seriesLine}>
            <Bone width="45%" height={12} />
          </View>
        )}
        {ownHeading && !compact && <TextBone fontSize={20} width="70%" testID="record-skeleton-heading" />}
        <View testID="record-skeleton-meta" style={[styles.meta, !compact && styles.metaTop]}>
          <View style={[styles.pills, compact && styles.pillsBelowHero]}>
            {GENRE_WIDTHS.map((width) => (
              <Bone key={width} width={width} height={pillHeight} radius={Radius.full} />
            ))}
          </View>
          {!compact && <TextBone fontSize={13} width="55%" testID="record-skeleton-facts" />}
        </View>
        {actions > 0 && (
          <View
            testID="record-skeleton-cta-row"
            style={[
              styles.actions,
              compact && styles.episodeActions,
              hasPoster && styles.actionsAtFoot,
              wide && styles.wideActions,
            ]}
          >
            {repeat(actions, (index) => (
              <Bone
                key={index}
                width={wide ? WIDE_ACTION_PX : undefined}
                height={RECORD_ACTION.heightPx}
                radius={RECORD_ACTION.radiusPx}
                style={!wide && styles.equalShare}
                testID="record-skeleton-cta"
              />
            ))}
          </View>
        )}
      </View>
    </View>
  );
}

/**
 * Two short bars at the outer edges, for the step back and the step on. The row keeps the minimum
 * touch height although the bars are only 16 high.
 */
export function EpisodeNavGhost() {
  return (
    <View testID="record-skeleton-episode-nav" style={styles.episodeNav}>
      <Bone width="36%" height={16} />
      <Bone width="36%" height={16} />
    </View>
  );
}

/**
 * A disc at either end and a line of text that takes the room between them.
 */
export function NeighboursGhost() {
  return (
    <View testID="record-skeleton-neighbours" style={styles.neighbours}>
      <Disc />
      <View style={styles.stretch}>
        <TextBone fontSize={12.5} width="50%" />
      </View>
      <Disc />
    </View>
  );
}

/**
 * A basis of 0 shares out the whole width and not just what is left beside the content, so the
 * buttons come out equal: two in a row of 306 with a gap of 6 get 150 each.
 */
const equalShare = { flexGrow: 1, flexShrink: 1, flexBasis: 0 } as const;

/**
 * `art` is absolute and takes no room in the flow, so what follows is laid over the backdrop
 * instead of below it. It must stay the first element on the page, as later siblings are painted
 * on top.
 */
const styles = StyleSheet.create({
  art: { position: 'absolute', top: 0, left: 0, right: 0 },
  still: { alignSelf: 'center', marginTop: 12, borderRadius: Radius.xl, overflow: 'hidden' },
  stretch: { flex: 1, minWidth: 0 },
  equalShare,
  heroRow: {
    flexDirection: 'row',
    paddingHorizontal: RECORD_RHYTHM.gutter,
    paddingTop: RECORD_RHYTHM.gutter,
  },
  heroRowBelowHero: { paddingTop: 0 },
  besidePoster: { gap: hero.poster.columnGapPx },
  seriesLine: { marginBottom: Spacing.two },
  meta: { gap: metaRowGapPx.mobilePoster },
  metaTop: { marginTop: 6 },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: genrePill.rowGapPx },
  pillsBelowHero: { paddingTop: RECORD_RHYTHM.attachedStrip },
  actions: { flexDirection: 'row', gap: 6, marginTop: RECORD_RHYTHM.blockToControl },
  wideActions: { flexWrap: 'wrap', gap: 10 },
  episodeActions: { marginTop: RECORD_RHYTHM.episodeFactsToActions },
  actionsAtFoot: { marginTop: 'auto', paddingTop: RECORD_RHYTHM.blockToControl },
  episodeNav: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: MIN_TOUCH_TARGET,
    marginTop: RECORD_RHYTHM.section,
    paddingHorizontal: RECORD_RHYTHM.gutter,
  },
  neighbours: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.three,
    marginTop: RECORD_RHYTHM.section,
    paddingHorizontal: RECORD_RHYTHM.gutter,
  },
});
