/*
 * Holds the measures, colours, opacities and timings of title, explore, community, sign-in, notice
 * and member surfaces as plain data. Objects and lists pass through `frozen`, which goes into
 * nested entries too, so all readers can share one instance. The rules for the cast section and
 * for reply snippets take their limits from here, so changing those values changes what is shown
 * and not just how it looks.
 */
import { frozen } from './frozen';

/** The hero of a title page: `card` lies over wide art, `mobilePoster` has a poster beside the facts. */
export const RECORD_HERO = frozen({
  synopsisMaxWidthPx: 720,
  backdropHeightPx: { desktop: 520 },
  metaRowGapPx: { mobilePoster: 7 },
  ratingsRowMinSources: 2,
  genrePill: {
    rowGapPx: 8,
    fontSizePx: { card: 11, mobilePoster: 10.5 },
    paddingVerticalPx: { card: 4, mobilePoster: 3 },
    paddingHorizontalPx: { card: 10, mobilePoster: 9 },
  },
  facts: {
    separator: '·',
    gapPx: 10,
    fontSizePx: { card: 12.5, mobilePoster: 12 },
    scoreLabelGapPx: 6,
    scoreLabelSizePx: { mobile: 10 },
    scoreLabelTrackingEm: 0.05,
  },
  mobile: {
    poster: { widthPx: 96, columnGapPx: 14, backdropOpacity: 0.5 },
    card: {
      backdropOpacity: 0.95,
      scrim:
        'linear-gradient(180deg, rgba(9,9,11,0.35) 0%, rgba(9,9,11,0.55) 42%, rgba(9,9,11,1) 98%), ' +
        'linear-gradient(90deg, rgba(9,9,11,0.72) 0%, rgba(9,9,11,0.3) 52%, transparent 78%)',
    },
  },
  episode: {
    parentTitle: { fontSizePx: 15, letterSpacingEm: -0.01 },
    kicker: { fontSizePx: { mobile: 11 }, letterSpacingEm: 0.07 },
  },
});

/**
 * `rows` decides how many people show: `castGridVisibleCount` takes `phone` for up to four columns
 * and `wide` above. Ten people in four columns fill two rows, so eight show; seven in five columns
 * fill one, so five show. A fifth mobile column would therefore also switch to the single row.
 */
export const CAST_GRID = frozen({
  columns: { mobile: 4 },
  minTilePx: { desktop: 88 },
  columnGapPx: { desktop: 14, mobile: 10 },
  rowGapPx: { desktop: 18, mobile: 16 },
  tileRadiusPx: 12,
  captionPaddingTopPx: 8,
  captionPaddingHorizontalPx: 9,
  captionPaddingBottomPx: 9,
  nameSizePx: 13,
  roleSizePx: 11.5,
  rows: { phone: 2, wide: 1 },
});

/** The crew who stand beside the cast in a title's cast section. */
export const CAST_SECTION_KEY_CREW_JOBS: readonly string[] = frozen([
  'director',
  'creator',
  'composer',
  'writer',
]);

/**
 * A still's height follows from its width and the ratio: 128 px wide is 72 high, and 86 px wide is
 * 48.375.
 */
export const EPISODE_ROW = frozen({
  still: {
    widthPx: { tablet: 116, desktop: 128 },
    nativePhoneWidthPx: 86,
    radiusPx: 7,
    aspectRatio: 16 / 9,
  },
  gapPx: { mobile: 11 },
  paddingPx: { mobile: { y: 9, x: 4 } },
  badge: {
    prefix: 'E',
    fontSizePx: 9.5,
    radiusPx: 4,
    paddingPx: { y: 1, x: 5 },
    numberInsetPx: 6,
    numberScrimRgba: 'rgba(0,0,0,0.62)',
    labelRgba: 'rgba(255,255,255,1)',
  },
});

export const EXPLORE_RESULTS_HEAD = frozen({
  paddingPx: { top: 0, bottom: 0 },
  shadow: { offsetYPx: 14, blurPx: 24, rgba: 'rgba(0,0,0,0.9)' },
});

/**
 * The percentage counts until the maximum takes over: 88 percent of 360 px is 316.8, and from
 * about 391 px on the drawer stays at 344. `offscreenPercent` goes 2 percent beyond the drawer's
 * own width, so at 344 px it moves 350.88 and no edge is left in view.
 */
export const EXPLORE_FILTER_DRAWER = frozen({
  widthPercent: 88,
  maxWidthPx: 344,
  enterMs: 260,
  easing: [0.4, 0, 0.2, 1],
  /** Closed, the drawer stands this far towards the start edge, measured in its own width. */
  offscreenPercent: -102,
  paddingTopPx: 24,
  paddingHorizontalPx: 22,
  paddingBottomPx: 48,
  gapPx: 22,
  scrimRgba: 'rgba(0,0,0,0.6)',
  groupGapPx: 11,
  groupLabelSizePx: 11,
  groupLabelTrackingEm: 0.1,
  footButtonRadiusPx: 10,
  footButtonPaddingVerticalPx: 12,
  footButtonFontSizePx: 14,
  seeResultsKey: 'catalog.explore.seeResults',
});

/**
 * The minimum heights catch low windows: 20 hundredths of 600 px are 120, so 128 applies, and from
 * 640 px on the share is the larger. With the mobile minimum of 112 this point lies at 560 px.
 */
export const FEATURED_BAND = frozen({
  heightVh: 20,
  minHeightPx: 128,
  mobileMinHeightPx: 112,
  dwellMs: 20000,
  eyebrowKey: 'home.spotlight.eyebrow',
  mobileTitleHidden: false,
  mobileSynopsisHidden: false,
  artOpacity: 0.22,
  artFocusY: 0.26,
  indicator: {
    segmentWidthPx: 22,
    segmentHeightPx: 3,
    gapPx: 6,
    insetBottomPx: 14,
    trackRgba: 'rgba(255,255,255,0.25)',
    fillRgba: 'rgba(255,255,255,1)',
  },
});

/**
 * `flair` knows two kinds only; looking up another gives undefined. The `Alpha` values carry no
 * colour, so the reader has to bring one.
 */
export const COMMUNITY_SURFACE = frozen({
  flair: { DISCUSSION: '#60a5fa', REQUEST: '#34d399' },
  rowPaddingYPx: 12,
  sheetScrim: 'rgba(0,0,0,0.55)',
  sheetRadiusPx: 16,
  sheetMaxHeightInsetPx: 80,
  sheetPaddingBottomPx: 22,
  faqRowMinHeightPx: 64,
  faqTitleSizePx: 14,
  faqBodySizePx: 12.5,
  iconGlyphSizePx: 18,
  segmentPaddingXPx: 13,
  segmentRadiusPx: 8,
  segmentFontSizePx: 12.5,
  segmentOnBackgroundAlpha: 0.15,
  segmentOnBorderAlpha: 0.45,
  hintFontSizePx: 11.5,
});

/**
 * `bodyLineHeight` is a factor, while React Native's `lineHeight` takes pixels: 13.5 × 1.45 gives
 * 19.575.
 */
export const REPLY_PEEK = frozen({
  avatarPx: 24,
  gapPx: 9,
  marginTopPx: 13,
  paddingYPx: 9,
  paddingXPx: 12,
  radiusPx: 11,
  bodySizePx: 13.5,
  bodyLineHeight: 1.45,
  staffSizePx: 11,
  moreSizePx: 11.5,
  morePaddingYPx: 2,
  morePaddingXPx: 8,
});

/**
 * The ellipsis is included: `replyPeekSnippet` leaves 96 characters alone and cuts 97 down to 95
 * and the sign. The count is in UTF-16 units, so most emoji take two or more.
 */
export const REPLY_PEEK_SNIPPET_CHARS = 96;

export const FEED_SORT_SEGMENT = frozen({
  gapPx: 3,
  paddingPx: 3,
  radiusPx: 9,
  buttonPaddingYPx: 7,
  buttonPaddingXPx: 10,
  buttonRadiusPx: 7,
});

/**
 * The aspects are width over height: a poster 30 px wide is 45 high, a still of 48 is 27. Eight
 * posters alone need 360 px, more than `listMaxHeightPx`, so a full scope of them has to scroll.
 */
export const MENTION_PICKER = frozen({
  scopeTabHeightMobilePx: 38,
  scopeGapPx: 4,
  scopeBarPaddingYPx: 8,
  scopeBarPaddingXPx: 10,
  listMaxHeightPx: 300,
  rowsPerScope: 8,
  rowArt: {
    posterWidthPx: 30,
    posterAspect: 2 / 3,
    stillWidthPx: 48,
    stillAspect: 16 / 9,
    radiusPx: 4,
    squarePx: 34,
    coverRadiusPx: 7,
    gapPx: 11,
  },
});

/**
 * The vertical padding takes 30 px of the button, so `minHeightPx` only matters while the label's
 * line is less than 20 px high.
 */
export const AUTH_NATIVE_SHELL = frozen({
  padding: { topBelowInset: 32, horizontal: 24, bottom: 40 },
  columnGapPx: 20,
  head: { gapPx: 8, titleSizePx: 28, subSizePx: 15 },
  button: { paddingPx: { vertical: 15, horizontal: 16 }, fontSizePx: 15, minHeightPx: 50 },
  input: { paddingPx: { vertical: 14, horizontal: 12 }, fontSizePx: 16 },
  otp: { fontSizePx: 20 },
  fieldLabelSizePx: 13,
  dividerSizePx: 12,
});

/**
 * `maxHeightPct` counts to 100, but `iconAlpha` only to 1.
 */
export const NOTICE_SHEET = frozen({
  scrim: 'rgba(5,5,7,0.72)',
  radiusPx: 18,
  maxHeightPct: 86,
  handle: { widthPx: 36, heightPx: 4 },
  risingMs: 240,
  head: { titlePx: 19, bodyPx: 13, paddingPx: { horizontal: 22 } },
  foot: { paddingPx: { horizontal: 22 } },
  gate: {
    iconPx: 56,
    iconAlpha: 0.14,
    titlePx: 19,
    bodyPx: 13.5,
    bodyMaxWidthPx: 320,
    actionGapPx: 9,
  },
});

export const POLICY_PAGE = frozen({
  columnMaxWidthPx: 680,
  padding: { xPx: 20, bottomPx: 72 },
  sectionGapPx: 24,
  heading: { sizePx: 15 },
  bodySizePx: 13.5,
  bodyLineHeight: 1.6,
  noteSizePx: 11.5,
});

/**
 * Spacing in `Em` needs the font size: 19 × -0.01 is -0.19 px.
 */
export const MEMBER_HEADER = frozen({
  gapPx: { mobile: 13 },
  marginTopPx: 10,
  identity: { gapPx: 5, paddingTopPx: 3 },
  name: { sizePx: { mobile: 19 }, letterSpacingEm: -0.01 },
  bio: { sizePx: 13.5, lineHeight: 1.45 },
});

export const MEMBER_PAGE = frozen({
  maxWidthPx: 720,
  mobile: { paddingHorizontalPx: 14, paddingBottomPx: 150 },
});

export const NOTIFICATION_CENTER = frozen({
  head: { titleSizePx: { mobile: 21 }, titleLineHeight: 1.22, titleLetterSpacingEm: -0.02 },
  row: {
    gapPx: 12,
    paddingPx: { vertical: 13, horizontal: 12 },
    radiusPx: 12,
    listGapPx: 8,
    discPx: 38,
    discTintAlpha: 0.16,
    unreadTintAlpha: 0.06,
    textSizePx: 14,
    textLineHeight: 1.45,
    timeSizePx: 12,
    dotPx: 8,
  },
});
