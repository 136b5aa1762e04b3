/*
 * Supplies the pieces from which settings pages build their lists: a card with its title, small
 * notes, badges and rows. All of them only draw what they are given, in the theme's colours, and
 * hold no state. Cards and rows each draw their own dividing rules, so the caller has to say which
 * card needs one above and which row is the last.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { LIST_DIVIDER_WIDTH } from '../../design/rows';
import { HAIRLINE } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Radius, Spacing, Type } from '../../design/theme/tokens';

/**
 * Cards have no side padding or background of their own; the padding at the top separates the
 * content from the rule or from whatever stands above.
 */
export function Card({
  children,
  divided = false,
  testID,
}: {
  children?: ReactNode;
  /** Draws a rule above, towards the card before it. */
  divided?: boolean;
  testID?: string;
}) {
  const { colors } = useTheme();
  return (
    <View
      style={[styles.card, divided && { borderTopWidth: LIST_DIVIDER_WIDTH, borderTopColor: colors.divider }]}
      testID={testID}
    >
      {children}
    </View>
  );
}

/**
 * Looks the same with or without `header`, which only makes a screen reader treat the text as a
 * heading.
 */
export function CardTitle({ children, header = false }: { children?: ReactNode; header?: boolean }) {
  const { colors } = useTheme();
  return (
    <Text accessibilityRole={header ? 'header' : undefined} style={[styles.title, { color: colors.text }]}>
      {children}
    </Text>
  );
}

/**
 * A small note whose tone changes nothing but its colour; it isn't announced when it changes.
 */
export function Meta({
  children,
  tone = 'muted',
  testID,
}: {
  children?: ReactNode;
  tone?: 'muted' | 'danger' | 'success';
  testID?: string;
}) {
  const { colors } = useTheme();
  const color = { muted: colors.textMuted, danger: colors.danger, success: colors.success }[tone];
  return (
    <Text style={[Type.small, { color }]} testID={testID}>
      {children}
    </Text>
  );
}

/**
 * Its text follows the font scale cap for chrome, whereas titles and notes in a card are not
 * capped.
 */
export function Badge({ children }: { children?: ReactNode }) {
  const { colors } = useTheme();
  return (
    <Text
      {...CHROME_TEXT}
      style={[styles.badge, { borderColor: colors.border, color: colors.textSecondary }]}
    >
      {children}
    </Text>
  );
}

/** One entry of a list in a card: a session, a device, an address. */
export function ItemRow({
  title,
  badges,
  meta,
  actions,
  fullTitle = false,
  badgesBelow = false,
  trailing,
  leading,
  current = false,
  testID,
  last = false,
}: {
  title: string;
  badges?: ReactNode;
  meta?: ReactNode;
  actions?: ReactNode;
  /** Lets a long title take all its lines. */
  fullTitle?: boolean;
  /**
   * Moves the badges from the title's line to a line of their own, which is left out when there
   * are no badges.
   */
  badgesBelow?: boolean;
  trailing?: ReactNode;
  leading?: ReactNode;
  /** Marks the entry that the person uses right now. */
  current?: boolean;
  testID?: string;
  /**
   * Leaves out the rule below the row. With a divided card next, the border between them is then
   * drawn once, by that card, instead of twice.
   */
  last?: boolean;
}) {
  const { colors } = useTheme();
  // Derives the test IDs of inner parts from the row's own: `device` gives `device-title` and
  // `device-badges`. A row without an ID gives its parts none.
  const part = (name: string) => (testID ? `${testID}-${name}` : undefined);
  return (
    <View
      style={[
        styles.row,
        !last && { borderBottomWidth: LIST_DIVIDER_WIDTH, borderBottomColor: colors.divider },
        current && styles.current,
        current && { borderStartColor: colors.accent },
      ]}
      testID={testID}
    >
      <View style={styles.line}>
        {leading}
        <Text
          numberOfLines={fullTitle ? undefined : 2}
          style={[styles.rowTitle, { color: colors.text }]}
          testID={part('title')}
        >
          {title}
        </Text>
        {!badgesBelow && badges}
        {trailing && <View style={styles.trailing}>{trailing}</View>}
      </View>
      {badgesBelow && badges && (
        <View style={styles.line} testID={part('badges')}>
          {badges}
        </View>
      )}
      {meta}
      {actions && <View style={[styles.line, styles.actions]}>{actions}</View>}
    </View>
  );
}

/**
 * In a row's line the title may shrink, and items that still don't fit wrap onto the next line.
 * The automatic start margin pushes the trailing part to the far end, in right-to-left layouts
 * too.
 */
const styles = StyleSheet.create({
  card: { gap: Spacing.two, paddingTop: Spacing.three },
  title: { fontFamily: FontFamily.semibold, fontSize: FontSize.body },
  badge: {
    ...Type.caption,
    paddingHorizontal: Spacing.two,
    paddingVertical: Spacing.half,
    borderWidth: HAIRLINE,
    borderRadius: Radius.full,
    overflow: 'hidden',
  },
  row: { gap: Spacing.one, paddingVertical: Spacing.two },
  current: { borderStartWidth: 3, paddingStart: Spacing.two },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: Spacing.two },
  rowTitle: { ...Type.smallSemibold, flexShrink: 1 },
  trailing: { marginStart: 'auto' },
  actions: { marginTop: Spacing.one },
});
