/*
 * Draws the placeholder blocks that stand in for parts of a title page while its content is
 * absent. The pieces hold no state and don't call upon a shared parent: a caller picks the ones
 * that suit the page and passes what changes their shape, such as a disc count, a flag or a
 * content width. Many sizes and gaps are imported from the real sections, so a change there moves
 * the placeholders too. The section pieces carry their own space above them, as a margin or top
 * padding, so a parent that adds more would shift the layout.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Bone, TextBone, textLineHeight } from '../../../design/bones';
import { repeat } from '../../../design/ghosts';
import { RECORD_HERO } from '../../../design/tables/surfaces';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontSize, MIN_TOUCH_TARGET, Radius, Spacing } from '../../../design/theme/tokens';
import { CLUSTER_GAP } from '../../../titles/actions/clusters';
import { RECORD_ROW_HEIGHT, RECORD_ROW_ICON_PX } from '../../../titles/actions/RecordRowAction';
import { EmptyDiscussionGhost } from '../discussion/EmptyDiscussionGhost';
import { SYNOPSIS_LINES, SYNOPSIS_TEXT } from '../head/Synopsis';
import { RECORD_ACTION, RECORD_RHYTHM } from '../rhythm';
import { EPISODE_STEP_CARD_GHOST_PX, EPISODE_STEP_ROW_GAP } from '../seasons/EpisodeStepCards';
import { CastGridGhost } from '../sections/CastSection';
import { SECTION_TITLE_PX } from '../sections/SectionHeading';

/** The sections of a title page's skeleton, in the sizes of those that replace them. */

export const WIDE_ACTION_PX = 160;
const DISC_PX = 34;
const TRAILER_DISC_PX = 44;
/**
 * These discs stand outside the inner cluster, yet they are part of the count that IconRowGhost
 * receives.
 */
const DISCS_AFTER_CLUSTER = 2;
const STRIP_ICONS = 4;
/**
 * Makes the distance between disc centres at least the touch target. With a target of 48, the disc
 * lacks 7 on each side, so the gap is 14 and 34 + 14 = 48. A half pixel is rounded up per side.
 */
const DISC_GAP = 2 * Math.ceil((MIN_TOUCH_TARGET - DISC_PX) / 2);
/**
 * Follows the line height of 13 px text, plus 14 fixed pixels, so a change in textLineHeight
 * resizes the pills.
 */
const RATING_PILL_PX = 12 + textLineHeight(13) + 2;

const { ratingsRowMinSources, synopsisMaxWidthPx } = RECORD_HERO;

/**
 * A radius of half the size turns the square into a circle: 17 for the default 34, 22 for the
 * trailer's 44.
 */
export const Disc = ({ size = DISC_PX, testID }: { size?: number; testID?: string }) => (
  <Bone width={size} height={size} radius={size / 2} testID={testID} />
);

/**
 * The count covers the discs on both sides of the cluster's edge, but not the trailer. With 5
 * discs, the cluster gets 3 and 2 follow it; a trailer and its rule go between the cluster's first
 * disc and the other two. A count below 2 would hand repeat a negative number.
 */
export function IconRowGhost({ discs, trailer }: { discs: number; trailer: boolean }) {
  const { colors } = useTheme();
  const disc = (index: number) => <Disc key={index} testID="record-skeleton-disc" />;
  const [first, ...others] = repeat(discs - DISCS_AFTER_CLUSTER, disc);
  return (
    <View testID="record-skeleton-icon-row" style={styles.iconRow}>
      <View style={styles.cluster}>
        {first}
        {trailer && (
          <>
            <Disc size={TRAILER_DISC_PX} testID="record-skeleton-trailer" />
            <View style={[styles.rule, { backgroundColor: colors.border }]} />
          </>
        )}
        {others}
      </View>
      {repeat(DISCS_AFTER_CLUSTER, disc)}
    </View>
  );
}

/**
 * Shares its testID with IconRowGhost, so a test that looks for the icon row finds either form.
 * The cells split the width equally and centre their icons, whatever the strip's width.
 */
export function StripGhost() {
  return (
    <View testID="record-skeleton-icon-row" style={styles.strip}>
      {repeat(STRIP_ICONS, (index) => (
        <View key={index} style={styles.stripCell}>
          <Bone width={RECORD_ROW_ICON_PX} height={RECORD_ROW_ICON_PX} />
        </View>
      ))}
    </View>
  );
}

/**
 * The two cards have no width of their own; equalShare divides what the row leaves after its gap.
 */
export function EpisodeStepCardsGhost() {
  return (
    <View testID="record-skeleton-episode-cards" style={styles.stepCards}>
      {repeat(2, (index) => (
        <Bone key={index} height={EPISODE_STEP_CARD_GHOST_PX} radius={Radius.lg} style={styles.equalShare} />
      ))}
    </View>
  );
}

/**
 * The flags are independent, and both blocks bring their own top margin, so leaving one out leaves
 * no empty space behind.
 */
export function TavorinaBlocks({ guide, rating }: { guide: boolean; rating: boolean }) {
  return (
    <>
      {guide && (
        <Bone
          width={WIDE_ACTION_PX}
          height={RECORD_ACTION.heightPx}
          radius={RECORD_ACTION.radiusPx}
          style={{ marginTop: RECORD_RHYTHM.blockToControl }}
          testID="record-skeleton-tavorina-guide"
        />
      )}
      {rating && (
        <Bone
          width="100%"
          height={112}
          radius={Radius.xl}
          style={styles.section}
          testID="record-skeleton-tavorina-rating"
        />
      )}
    </>
  );
}

/**
 * Adds the space between a heading and its content. Ghosts whose container already sets a gap use
 * a bare TextBone instead, or the two distances would add up.
 */
export function HeadingGhost({
  fontSize = FontSize.sub,
  width = '30%',
}: {
  fontSize?: number;
  width?: `${number}%`;
}) {
  return (
    <View style={styles.heading}>
      <TextBone fontSize={fontSize} width={width} />
    </View>
  );
}

function Section({ testID, children }: { testID: string; children: ReactNode }) {
  return (
    <View testID={testID} style={styles.section}>
      {children}
    </View>
  );
}

/**
 * Later styles win in the array, so the compact margin replaces the one from styles.section. That
 * is why the order matters here, and why this ghost builds its own View instead of using Section,
 * which takes no extra style.
 */
export function SynopsisGhost({ wide, compact }: { wide: boolean; compact: boolean }) {
  return (
    <View
      testID="record-skeleton-synopsis"
      style={[
        styles.section,
        compact && { marginTop: RECORD_RHYTHM.episodeNavToSection },
        wide && { maxWidth: synopsisMaxWidthPx },
      ]}
    >
      <HeadingGhost />
      <TextBone
        fontSize={SYNOPSIS_TEXT.fontSizePx}
        lineHeight={SYNOPSIS_TEXT.lineHeightPx}
        lines={SYNOPSIS_LINES}
        lastWidth="72%"
      />
    </View>
  );
}

/**
 * At 40% of the width, no more than two pills fit on a line, since three would need 120%; further
 * ones wrap.
 */
export function RatingsGhost() {
  return (
    <Section testID="record-skeleton-ratings">
      <HeadingGhost />
      <View style={styles.ratings}>
        {repeat(ratingsRowMinSources, (index) => (
          <Bone key={index} width="40%" height={RATING_PILL_PX} radius={Radius.full} />
        ))}
      </View>
    </Section>
  );
}

/**
 * The two shares take 84% of the width, which leaves 16% for the 24 px column gap. At 300 px that
 * is 108 + 144 + 24 = 276, so both fit on one line; below 150 px the second wraps.
 */
export function CreditsGhost() {
  return (
    <View testID="record-skeleton-credits" style={styles.credits}>
      <View style={styles.creditShort}>
        <TextBone fontSize={12.5} />
      </View>
      <View style={styles.creditLong}>
        <TextBone fontSize={12.5} />
      </View>
    </View>
  );
}

export function DiscussionGhost() {
  return (
    <View testID="record-skeleton-discussion" style={styles.discussion}>
      <View style={styles.discussionBody}>
        <TextBone fontSize={SECTION_TITLE_PX} width="40%" />
        <EmptyDiscussionGhost withPill />
      </View>
    </View>
  );
}

/**
 * The code column has a fixed width, so the titles of the three rows start at the same edge.
 */
export function SeasonEpisodesGhost() {
  return (
    <Section testID="record-skeleton-episodes">
      <HeadingGhost fontSize={SECTION_TITLE_PX} />
      {repeat(3, (index) => (
        <View key={index} style={styles.episodeRow}>
          <View style={styles.episodeCode}>
            <TextBone fontSize={12} />
          </View>
          <View style={styles.stretch}>
            <TextBone fontSize={14} width="70%" />
          </View>
        </View>
      ))}
    </Section>
  );
}

export function CastGhost({ width }: { width: number }) {
  return (
    <View testID="record-skeleton-cast" style={styles.cast}>
      <TextBone fontSize={SECTION_TITLE_PX} width="36%" />
      <CastGridGhost contentWidth={width} />
    </View>
  );
}

/**
 * Kept as a plain object above the sheet because stripCell spreads it while the sheet is being
 * built. A zero basis makes the shares equal regardless of content.
 */
const equalShare = { flexGrow: 1, flexShrink: 1, flexBasis: 0 } as const;

/**
 * The discussion's top padding is reduced by Spacing.three because discussionBody adds that amount
 * itself; together they give the normal section distance. Change one and the other must follow.
 */
const styles = StyleSheet.create({
  stretch: { flex: 1, minWidth: 0 },
  equalShare,
  section: { marginTop: RECORD_RHYTHM.section },
  heading: { marginBottom: RECORD_RHYTHM.headingToRow },
  iconRow: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: DISC_GAP,
    marginTop: RECORD_RHYTHM.section,
  },
  cluster: { flexDirection: 'row', alignItems: 'center', gap: CLUSTER_GAP },
  rule: { width: StyleSheet.hairlineWidth, height: 24, marginHorizontal: 2 },
  strip: { flexDirection: 'row', height: RECORD_ROW_HEIGHT, marginTop: RECORD_RHYTHM.attachedStrip },
  stripCell: { ...equalShare, alignItems: 'center', justifyContent: 'center' },
  stepCards: {
    flexDirection: 'row',
    gap: EPISODE_STEP_ROW_GAP,
    marginTop: RECORD_RHYTHM.episodeStripToNav,
  },
  ratings: { flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.two },
  credits: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap: 24,
    rowGap: 4,
    marginTop: RECORD_RHYTHM.ratingsToCredits,
  },
  creditShort: { width: '36%' },
  creditLong: { width: '48%' },
  discussion: { paddingTop: RECORD_RHYTHM.section - Spacing.three },
  discussionBody: { paddingVertical: Spacing.three, gap: Spacing.two },
  episodeRow: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.three,
    minHeight: MIN_TOUCH_TARGET,
    paddingVertical: Spacing.two,
  },
  episodeCode: { width: 32 },
  cast: { paddingTop: RECORD_RHYTHM.section, gap: RECORD_RHYTHM.headingToRow },
});
