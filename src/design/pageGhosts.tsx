/*
 * Draws skeletons of whole pages out of bones and smaller ghosts. They keep no state: what they
 * show follows from their props, the shared tokens and, for borders and fills, the theme. Larger
 * ones are built from smaller ones, so a change to SettingsRowGhost shows in SettingsGhost, and a
 * change to FormGhost shows in the reply part of ThreadGhost. The root's testID is the prefix for
 * its parts' testIDs; repeated parts share one, so a lookup by such an ID can find several.
 */
import { StyleSheet, View, type DimensionValue } from 'react-native';

import { Bone, TextBone, textLineHeight } from './bones';
import {
  GridGhost,
  HIDDEN,
  ListGhost,
  repeat,
  TrailingBone,
  useGhostDivider,
  type TrailingBoneKind,
} from './ghosts';
import { RAIL_GEOMETRY } from './tables/metrics';
import { AUTH_NATIVE_SHELL } from './tables/surfaces';
import { useTheme } from './theme/ThemeProvider';
import { FontSize, INPUT_FONT_SIZE, MIN_TOUCH_TARGET, Radius, Spacing } from './theme/tokens';

/**
 * Half of this, 44, is the radius of the square bone, which makes the avatar a circle.
 */
export const PROFILE_GHOST_AVATAR_PX = 88;
export const THREAD_LABEL_FONT_SIZE = 11;
export const THREAD_BODY_LINE_HEIGHT = 20;
export const THREAD_REPLY_MIN_HEIGHT = 120;

/**
 * The font size is the larger of two sources, so a change to the smaller one has no effect until
 * it overtakes the other. Colours are left out because they depend on the theme, which only a
 * render knows.
 */
export const FORM_GHOST_FIELD = {
  labelFontSize: AUTH_NATIVE_SHELL.fieldLabelSizePx,
  labelGap: Spacing.one,
  paddingVertical: AUTH_NATIVE_SHELL.input.paddingPx.vertical,
  fontSize: Math.max(INPUT_FONT_SIZE, AUTH_NATIVE_SHELL.input.fontSizePx),
  borderWidth: 1,
  radius: Radius.md,
} as const;

/**
 * The text column takes the width that the trailing bone leaves, and the percentages count against
 * that column, not the whole row. The row doesn't spread HIDDEN itself; SettingsGhost does that
 * around it, and another caller would have to do the same.
 */
export function SettingsRowGhost({
  trailing = 'switch',
  titleWidth = '52%',
  testID = 'settings-row-ghost',
}: {
  trailing?: TrailingBoneKind;
  titleWidth?: DimensionValue;
  testID?: string;
}) {
  return (
    <View testID={testID} style={styles.settingsRow}>
      <View style={styles.lines}>
        <TextBone fontSize={FontSize.body} width={titleWidth} />
        <TextBone fontSize={FontSize.caption} width="70%" />
      </View>
      <TrailingBone kind={trailing} />
    </View>
  );
}

/**
 * A given rowCounts alone decides how many sections and rows there are: [2, 4] draws sections of 2
 * and 4 rows, whatever sections and rows say. Its default is built from those two, [3, 3] for 2
 * sections of 3 rows, so it must stay after them in the parameter list.
 */
export function SettingsGhost({
  sections = 2,
  rows = 3,
  rowCounts = Array.from({ length: sections }, () => rows),
  trailing = 'switch',
  titledFirst = false,
  testID = 'settings-ghost',
}: {
  sections?: number;
  rows?: number;
  /** The rows of each section, where they differ. */
  rowCounts?: readonly number[];
  trailing?: TrailingBoneKind;
  /**
   * Decides only about the first section; later ones have a title bone in any case.
   */
  titledFirst?: boolean;
  testID?: string;
}) {
  // A hook may not run inside the loop below, so one divider is fetched here and shared by the
  // sections after the first.
  const divider = useGhostDivider('Top', true);
  return (
    <View {...HIDDEN} testID={testID}>
      {rowCounts.map((count, section) => (
        <View
          key={section}
          testID={`${testID}-section`}
          style={[styles.settingsSection, section > 0 && divider]}
        >
          {(section > 0 || titledFirst) && (
            <View testID={`${testID}-title`} style={{ marginBottom: Spacing.one }}>
              <TextBone fontSize={FontSize.small} width="28%" />
            </View>
          )}
          {repeat(count, (row) => (
            <SettingsRowGhost
              key={row}
              trailing={trailing}
              titleWidth={row % 2 === 0 ? '52%' : '40%'}
              testID={`${testID}-row`}
            />
          ))}
        </View>
      ))}
    </View>
  );
}

export function formGhostFieldHeight(
  paddingVertical: number = FORM_GHOST_FIELD.paddingVertical,
  fontSize: number = FORM_GHOST_FIELD.fontSize,
): number {
  // Padding and border lie inside a React Native height, so both are added, for the top and for
  // the bottom. With padding 10, a line height of 20 and border 1 this is 20 + 20 + 2 = 42.
  const field = 2 * paddingVertical + textLineHeight(fontSize) + 2 * FORM_GHOST_FIELD.borderWidth;
  return Math.max(MIN_TOUCH_TARGET, field);
}

/**
 * Each field takes its height from multiline under its index, counted from 0, or else from
 * formGhostFieldHeight. With { 1: 90 } and three fields only the middle one is 90 high; entries
 * beyond the last field are never read.
 */
export function FormGhost({
  fields = 3,
  gap = 8,
  fieldRadius = FORM_GHOST_FIELD.radius,
  fieldPaddingVertical = FORM_GHOST_FIELD.paddingVertical,
  multiline = {},
  label = true,
  button = false,
  buttonRadius = Radius.md,
  testID = 'form-ghost',
}: {
  fields?: number;
  /**
   * Stands between the fields and also above the button; a label keeps its own labelGap to its
   * field.
   */
  gap?: number;
  fieldRadius?: number;
  fieldPaddingVertical?: number;
  /** The heights of taller fields, by their place. */
  multiline?: Readonly<Record<number, number>>;
  label?: boolean;
  button?: boolean;
  buttonRadius?: number;
  testID?: string;
}) {
  const { colors } = useTheme();
  return (
    <View {...HIDDEN} testID={testID} style={{ gap }}>
      {repeat(fields, (field) => (
        <View key={field} testID={`${testID}-block`} style={{ gap: FORM_GHOST_FIELD.labelGap }}>
          {label && <TextBone fontSize={FORM_GHOST_FIELD.labelFontSize} width="26%" />}
          <View
            testID={`${testID}-field`}
            style={{
              width: '100%',
              height: multiline[field] ?? formGhostFieldHeight(fieldPaddingVertical),
              borderWidth: FORM_GHOST_FIELD.borderWidth,
              borderColor: colors.border,
              backgroundColor: colors.surface,
              borderRadius: fieldRadius,
            }}
          />
        </View>
      ))}
      {button && (
        <Bone width="100%" height={MIN_TOUCH_TARGET} radius={buttonRadius} testID={`${testID}-button`} />
      )}
    </View>
  );
}

/**
 * The send button is a bone of its own, since FormGhost's button would come directly under the
 * field, before the three lines of text. The last body line alternates between 58% and 40%, so
 * neighbouring messages differ.
 */
export function ThreadGhost({
  messages = 2,
  reply = true,
  testID = 'thread-ghost',
}: {
  messages?: number;
  reply?: boolean;
  testID?: string;
}) {
  return (
    <View {...HIDDEN} testID={testID} style={styles.page}>
      <TextBone fontSize={FontSize.h3} width="72%" />
      <TextBone fontSize={FontSize.small} width="30%" lines={2} lastWidth="22%" />
      {repeat(messages, (message) => (
        <View key={message} testID={`${testID}-message`} style={{ gap: Spacing.one }}>
          <TextBone fontSize={THREAD_LABEL_FONT_SIZE} width="26%" />
          <TextBone
            fontSize={FontSize.small}
            lineHeight={THREAD_BODY_LINE_HEIGHT}
            width="94%"
            lines={2}
            lastWidth={message % 2 === 0 ? '58%' : '40%'}
          />
          <TextBone fontSize={FontSize.small} width="18%" />
        </View>
      ))}
      {reply && (
        <View testID={`${testID}-reply`} style={styles.page}>
          <FormGhost
            fields={1}
            fieldPaddingVertical={Spacing.two}
            fieldRadius={Radius.lg}
            multiline={{ 0: THREAD_REPLY_MIN_HEIGHT }}
            testID={`${testID}-reply-field`}
          />
          <TextBone fontSize={FontSize.small} width="58%" />
          <TextBone fontSize={FontSize.small} width="30%" />
          <TextBone fontSize={FontSize.small} width="70%" />
          <Bone width="100%" height={MIN_TOUCH_TARGET} radius={Radius.lg} testID={`${testID}-reply-send`} />
        </View>
      )}
    </View>
  );
}

export function CollectionGhost({
  rows = 4,
  posterGrid = false,
  actions = true,
  testID = 'collection-ghost',
}: {
  /**
   * Read only for the list; the poster grid has a fixed 6 tiles in 3 columns.
   */
  rows?: number;
  posterGrid?: boolean;
  actions?: boolean;
  testID?: string;
}) {
  const { colors } = useTheme();
  // The cover's width serves as its height too, so the bone stays square when the table changes.
  const { detailCoverWidthPx: cover, detailTitleSizePx, detailBarGapPx } = RAIL_GEOMETRY.collections;
  return (
    <View {...HIDDEN} testID={testID}>
      <View style={{ gap: 10 }}>
        <Bone width={cover} height={cover} radius={Radius.lg} testID={`${testID}-cover`} />
        <TextBone fontSize={detailTitleSizePx} lineHeight={24.4} width="58%" />
        <TextBone fontSize={13.5} lineHeight={19.6} width="92%" lines={2} lastWidth="60%" />
        <View style={styles.row}>
          <Bone width={22} height={22} radius={11} />
          <TextBone fontSize={12.5} width={120} />
        </View>
        <View
          testID={`${testID}-stats`}
          style={[styles.stats, { gap: detailBarGapPx, borderTopColor: colors.border }]}
        >
          <TextBone fontSize={FontSize.small} width={84} />
          <TextBone fontSize={FontSize.small} width={72} />
        </View>
      </View>
      {actions && (
        <View testID={`${testID}-actions`} style={[styles.row, { marginVertical: Spacing.three }]}>
          <Bone width={140} height={MIN_TOUCH_TARGET} radius={Radius.lg} />
          <Bone width={MIN_TOUCH_TARGET} height={MIN_TOUCH_TARGET} radius={Radius.lg} />
        </View>
      )}
      {posterGrid ? (
        <GridGhost columns={3} count={6} caption={2} tile="panel" testID={`${testID}-grid`} />
      ) : (
        <ListGhost rows={rows} trailing="actions" testID={`${testID}-list`} />
      )}
    </View>
  );
}

/**
 * The three count boxes have no width: flex 1 gives each an equal share of what the gaps leave.
 * With 'none' the ghost ends there; with 'collections' six square tiles in three columns follow,
 * which makes two rows.
 */
export function ProfileGhost({
  body = 'collections',
  testID = 'profile-ghost',
}: {
  body?: 'collections' | 'none';
  testID?: string;
}) {
  return (
    <View {...HIDDEN} testID={testID}>
      <View style={styles.profileHead}>
        <Bone
          width={PROFILE_GHOST_AVATAR_PX}
          height={PROFILE_GHOST_AVATAR_PX}
          radius={PROFILE_GHOST_AVATAR_PX / 2}
          testID={`${testID}-avatar`}
        />
        <View style={styles.lines}>
          <TextBone fontSize={19} width="56%" />
          <TextBone fontSize={FontSize.small} width="34%" />
          <TextBone fontSize={FontSize.small} width="42%" />
        </View>
      </View>
      <View testID={`${testID}-counts`} style={[styles.row, { marginTop: Spacing.three }]}>
        {repeat(3, (count) => (
          <Bone
            key={count}
            height={MIN_TOUCH_TARGET + Spacing.three}
            radius={Radius.md}
            style={{ flex: 1 }}
          />
        ))}
      </View>
      {body === 'collections' && (
        <View style={{ marginTop: Spacing.three }}>
          <GridGhost
            columns={3}
            count={6}
            aspectRatio={1}
            caption={2}
            gap={8}
            rowGap={14}
            testID={`${testID}-grid`}
          />
        </View>
      )}
    </View>
  );
}

/**
 * The last line of a paragraph is 71% wide at even places and 58% at odd ones, so three paragraphs
 * end at 71%, 58% and 71%.
 */
export function DocumentGhost({
  paragraphs = 3,
  testID = 'document-ghost',
}: {
  paragraphs?: number;
  testID?: string;
}) {
  return (
    <View {...HIDDEN} testID={testID} style={[styles.page, { paddingVertical: Spacing.three }]}>
      <TextBone fontSize={FontSize.h3} width="54%" />
      {repeat(paragraphs, (paragraph) => (
        <TextBone
          key={paragraph}
          fontSize={FontSize.body}
          lines={3}
          lastWidth={paragraph % 2 === 0 ? '71%' : '58%'}
          testID={`${testID}-paragraph`}
        />
      ))}
    </View>
  );
}

/**
 * Made once at load, so colours from the theme, such as the border of stats, are added inline at
 * render. The flex in lines gives the text column a definite width inside its row, from which the
 * percentages of its bones are taken.
 */
const styles = StyleSheet.create({
  page: { gap: Spacing.three },
  row: { flexDirection: 'row', alignItems: 'center', gap: Spacing.two },
  lines: { flex: 1, gap: Spacing.half },
  settingsRow: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: MIN_TOUCH_TARGET,
    paddingVertical: Spacing.two,
    gap: Spacing.two,
  },
  settingsSection: {
    paddingHorizontal: Spacing.three,
    paddingTop: Spacing.three,
    paddingBottom: Spacing.two,
  },
  stats: {
    flexDirection: 'row',
    alignItems: 'center',
    marginTop: Spacing.one,
    paddingTop: Spacing.three,
    borderTopWidth: 1,
  },
  profileHead: { flexDirection: 'row', alignItems: 'flex-start', gap: 13, marginTop: 10 },
});
