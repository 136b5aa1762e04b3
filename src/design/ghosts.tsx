/*
 * Draws placeholder shapes in the form of lists and grids while the content loads. ListGhost and
 * GridGhost repeat a row or a tile as often as asked and build it from bones, sized by shared
 * tokens and metrics and by fixed numbers kept here. Both hide themselves from screen readers
 * through HIDDEN, so the spoken label has to come from a GhostRegion around them. The module holds
 * no state of its own; colours for the dividers come from the theme.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { Bone, TextBone, textLineHeight } from './bones';
import { LIST_DIVIDER_WIDTH, LIST_ROW_MIN_HEIGHT } from './rows';
import { CARD_META, RAIL_GEOMETRY } from './tables/metrics';
import { useTheme } from './theme/ThemeProvider';
import { FontSize, MIN_TOUCH_TARGET, Radius, Spacing } from './theme/tokens';

/** Bones say nothing to a screen reader; the region around them does. */
export const HIDDEN = { accessible: false, 'aria-hidden': true } as const;

export const LIST_GHOST_ROWS = 5;
export const GHOST_PILL_HEIGHT = 34;
export const GHOST_PILL_WIDTH = 116;
export const GHOST_TEXT_ACTION_WIDTH = 52;
export const HUB_ICON_SIZE = 22;

export const LIST_GHOST_GEOMETRY = {
  titleFontSize: FontSize.sub,
  supportingFontSize: FontSize.small,
  leadingGap: Spacing.three,
  trailingGap: Spacing.two,
} as const;

/**
 * Panel tiles borrow the mobile figures of the poster rail's caption, so a change there moves
 * these ghosts too.
 */
const { caption } = RAIL_GEOMETRY.poster;

/**
 * PanelCaption takes lineHeight out and spreads the rest onto its view, so a key added here lands
 * in that style.
 */
export const GRID_GHOST_PANEL = {
  paddingTop: caption.paddingTopPx.mobile,
  paddingHorizontal: caption.paddingHorizontalPx.mobile,
  paddingBottom: caption.paddingBottomPx.mobile,
  gap: caption.gapPx.mobile,
  backgroundColor: caption.panelRgba,
  lineHeight: textLineHeight(CARD_META.posterCaption.fontSizeMaxPx),
} as const;

/** As many pieces as asked for, each knowing its place. */
export function repeat(count: number, piece: (index: number) => ReactNode): ReactNode[] {
  // A count of zero or less gives an empty array, so callers can pass lines - 1 unchecked.
  return Array.from({ length: Math.max(0, count) }, (_, index) => piece(index));
}

export function useGhostDivider(edge: 'Top' | 'Bottom', shown: boolean): ViewStyle | undefined {
  // The theme is read before the check on shown, because hooks must run in the same order on every
  // draw.
  const { colors } = useTheme();
  if (!shown) return undefined;
  return edge === 'Top'
    ? { borderTopWidth: LIST_DIVIDER_WIDTH, borderTopColor: colors.divider }
    : { borderBottomWidth: LIST_DIVIDER_WIDTH, borderBottomColor: colors.divider };
}

/** The one element that a screen reader finds while a region loads. */
export function GhostRegion({
  locale,
  style,
  children,
  testID,
}: {
  locale: LocaleCode;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
  testID?: string;
}) {
  // With accessible set, the view and its children are one element to a screen reader, which
  // speaks the label and not the parts.
  return (
    <View
      accessible
      role="progressbar"
      aria-label={t(locale, 'common.loading')}
      aria-live="polite"
      style={style}
      testID={testID}
    >
      {children}
    </View>
  );
}

export type TrailingBoneKind =
  'none' | 'switch' | 'chevron' | 'disc' | 'disc-glyph' | 'text' | 'pill' | 'chips' | 'actions';

/** What stands at the end of a row: each kind takes the room of the control that it stands for. */
export function TrailingBone({ kind }: { kind: TrailingBoneKind }) {
  // A slot of at least MIN_TOUCH_TARGET each way centres the disc, glyph, text and pill bones, so
  // the row keeps that room even where the drawn shape is smaller. The switch, chevron, chips and
  // actions stand without a slot.
  switch (kind) {
    case 'none':
      return null;
    case 'switch':
      return <Bone width={52} height={32} radius={Radius.full} testID="ghost-trailing-switch" />;
    case 'chevron':
      return <Bone width={20} height={20} />;
    case 'disc':
      return (
        <View style={styles.slot} testID="ghost-trailing-disc">
          <Bone width={34} height={34} radius={Radius.full} />
        </View>
      );
    // The component draws its own 'disc' kind again and sets a glyph in a second slot beside it.
    case 'disc-glyph':
      return (
        <View style={styles.row} testID="ghost-trailing-disc-glyph">
          <TrailingBone kind="disc" />
          <View style={styles.slot}>
            <Bone width={HUB_ICON_SIZE} height={HUB_ICON_SIZE} />
          </View>
        </View>
      );
    case 'text':
      return (
        <View style={styles.slot} testID="ghost-trailing-text">
          <TextActionBone />
        </View>
      );
    case 'pill':
      return (
        <View style={styles.slot} testID="ghost-trailing-pill">
          <Bone width={GHOST_PILL_WIDTH} height={GHOST_PILL_HEIGHT} radius={Radius.full} />
        </View>
      );
    case 'chips':
      return (
        <View style={styles.pair}>
          <Bone width={64} height={36} radius={Radius.full} />
          <Bone width={72} height={36} radius={Radius.full} />
        </View>
      );
    // Of the present kinds only 'actions' arrives here. A new kind without a case would also draw
    // these two discs, with no type error to warn of it.
    default:
      return (
        <View style={styles.pair}>
          <Bone width={32} height={32} radius={Radius.full} />
          <Bone width={32} height={32} radius={Radius.full} />
        </View>
      );
  }
}

function TextActionBone() {
  return (
    <View style={{ width: GHOST_TEXT_ACTION_WIDTH }}>
      <TextBone fontSize={FontSize.small} />
    </View>
  );
}

export type ListGhostProps = {
  rows?: number;
  leading?: 'thumb' | 'disc' | 'icon' | 'none';
  lines?: number;
  trailing?: TrailingBoneKind;
  accessory?: 'text';
  inset?: boolean;
  thumbWidth?: number;
  thumbAspect?: number;
  discSize?: number;
  supportingFontSize?: number;
  rowGap?: number;
  testID?: string;
};

/**
 * The props gathered in row go on to GhostRow, which sets their defaults. The row at index rows -
 * 1 is marked as last and draws no line below itself.
 */
export function ListGhost({ rows = LIST_GHOST_ROWS, rowGap, testID = 'list-ghost', ...row }: ListGhostProps) {
  return (
    <View {...HIDDEN} testID={testID} style={{ rowGap }}>
      {repeat(rows, (index) => (
        <GhostRow key={index} index={index} last={index === rows - 1} testID={testID} {...row} />
      ))}
    </View>
  );
}

/**
 * thumbAspect is width over height, so a thumb 60 wide at 2 / 3 is 90 high. lines counts the title
 * too: 3 gives the title and two supporting bones, 34% and 46% wide.
 */
function GhostRow({
  index,
  last,
  leading = 'thumb',
  lines = 2,
  trailing = 'none',
  accessory,
  inset = false,
  thumbWidth = RAIL_GEOMETRY.card.thumbPx.mobile,
  thumbAspect = 2 / 3,
  discSize = 40,
  supportingFontSize = LIST_GHOST_GEOMETRY.supportingFontSize,
  testID,
}: Omit<ListGhostProps, 'rows' | 'rowGap'> & { index: number; last: boolean }) {
  // A thumb makes the row tall even with one line: lines = 1 beside a thumb gets the twoLine
  // minimum, beside an icon the oneLine minimum.
  const twoLines = lines >= 2 || leading === 'thumb';
  const divider = useGhostDivider('Bottom', !last);
  return (
    <View
      testID={`${testID}-row`}
      style={[
        styles.listRow,
        { minHeight: twoLines ? LIST_ROW_MIN_HEIGHT.twoLine : LIST_ROW_MIN_HEIGHT.oneLine },
        inset && { paddingHorizontal: Spacing.three },
        divider,
      ]}
    >
      <View testID={`${testID}-body`} style={styles.listBody}>
        {leading === 'thumb' && (
          <Bone width={thumbWidth} height={Math.round(thumbWidth / thumbAspect)} testID={`${testID}-thumb`} />
        )}
        {leading === 'disc' && <Bone width={discSize} height={discSize} radius={discSize / 2} />}
        {leading === 'icon' && (
          <Bone width={HUB_ICON_SIZE} height={HUB_ICON_SIZE} testID={`${testID}-icon`} />
        )}
        <View testID={`${testID}-lines`} style={styles.listText}>
          <TextBone fontSize={LIST_GHOST_GEOMETRY.titleFontSize} width={index % 2 === 0 ? '64%' : '48%'} />
          {repeat(lines - 1, (line) => (
            <TextBone key={line} fontSize={supportingFontSize} width={line === 0 ? '34%' : '46%'} />
          ))}
        </View>
        {accessory === 'text' && (
          <View testID={`${testID}-accessory`}>
            <TextActionBone />
          </View>
        )}
      </View>
      <TrailingBone kind={trailing} />
    </View>
  );
}

export type GridGhostProps = {
  columns?: number;
  count?: number;
  gap?: number;
  rowGap?: number;
  aspectRatio?: number;
  radius?: number;
  /** How many caption lines a tile has. */
  caption?: number;
  tile?: 'loose' | 'panel';
  testID?: string;
};

export function GridGhost({
  columns = 3,
  count = 9,
  gap = 8,
  rowGap = gap,
  aspectRatio = 2 / 3,
  radius = Radius.lg,
  caption: captionLines = 0,
  tile = 'loose',
  testID = 'grid-ghost',
}: GridGhostProps) {
  // Loose art rounds its own corners. Panel art gets 0, because the wrapper clips art and caption
  // together to one rounded shape.
  const art = (artRadius: number) => (
    <Bone width="100%" radius={artRadius} style={{ aspectRatio }} testID={`${testID}-tile`} />
  );
  // Each cell pads itself by half a gap, and the negative margins take the outer halves away
  // again. With 3 columns, a gap of 8 and 300 of room, the grid is 308 wide, a cell about 102.7
  // and its tile about 94.7; three tiles and two gaps then fill the 300.
  return (
    <View
      {...HIDDEN}
      testID={testID}
      style={[styles.grid, { marginHorizontal: -gap / 2, marginVertical: -rowGap / 2 }]}
    >
      {repeat(count, (index) => (
        <View
          key={index}
          style={{ width: `${100 / columns}%`, paddingHorizontal: gap / 2, paddingVertical: rowGap / 2 }}
        >
          {tile === 'panel' ? (
            <View testID={`${testID}-panel-tile`} style={{ borderRadius: radius, overflow: 'hidden' }}>
              {art(0)}
              {captionLines > 0 && <PanelCaption lines={captionLines} testID={testID} />}
            </View>
          ) : (
            <>
              {art(radius)}
              {captionLines > 0 && (
                <View testID={`${testID}-caption`} style={styles.looseCaption}>
                  <TextBone fontSize={FontSize.small} width="86%" />
                  {captionLines === 2 && <TextBone fontSize={FontSize.caption} width="58%" />}
                </View>
              )}
            </>
          )}
        </View>
      ))}
    </View>
  );
}

/**
 * Each line keeps the full height of a text line and centres a bone 10 high in it, so two lines
 * take two line heights, one gap and the paddings, as real text would.
 */
function PanelCaption({ lines, testID }: { lines: number; testID: string }) {
  const { lineHeight, ...panel } = GRID_GHOST_PANEL;
  return (
    <View testID={`${testID}-panel`} style={panel}>
      {repeat(lines, (line) => (
        <View
          key={line}
          testID={`${testID}-panel-line`}
          style={{ height: lineHeight, width: '100%', justifyContent: 'center' }}
        >
          <Bone width={line === 0 ? '70%' : '45%'} height={10} />
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  pair: { flexDirection: 'row', alignItems: 'center', gap: Spacing.two },
  slot: {
    minWidth: MIN_TOUCH_TARGET,
    minHeight: MIN_TOUCH_TARGET,
    alignItems: 'center',
    justifyContent: 'center',
  },
  listRow: { flexDirection: 'row', alignItems: 'center', gap: LIST_GHOST_GEOMETRY.trailingGap },
  listBody: {
    flex: 1,
    minWidth: 0,
    flexDirection: 'row',
    alignItems: 'center',
    gap: LIST_GHOST_GEOMETRY.leadingGap,
    paddingVertical: RAIL_GEOMETRY.phoneRow.paddingVerticalPx,
  },
  listText: { flex: 1, gap: Spacing.half },
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
  looseCaption: { paddingTop: 6, gap: Spacing.half },
});
