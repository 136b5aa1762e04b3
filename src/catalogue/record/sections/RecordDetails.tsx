/*
 * Renders facts as labelled text in two forms. `RecordDetails` asks `detailGroups` for everything
 * worth saying about a title and lays it out in titled groups of `DetailItem`s, where a value or a
 * row of chips stands below its label. `FactRow` is a separate compact form that puts label and
 * value side by side. Each of the three renders nothing when it has nothing to say, so callers can
 * pass incomplete data.
 */
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { letterSpacing } from '../../../design/letterSpacing';
import { HAIRLINE } from '../../../design/sharedStyles';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontFamily, Radius, Spacing, Type } from '../../../design/theme/tokens';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import type { CatalogTitleRecord } from '../../../titles/types';
import { RECORD_RHYTHM } from '../rhythm';
import { detailGroups, saysSomething, type DetailFact } from './detailFacts';
import { SECTION_TITLE_PX, SectionHeading } from './SectionHeading';

/**
 * Widths at a font scale of 1; `FactRow` multiplies both by the reader's scale.
 */
const FACT_LABEL_PX = 68;
const FACT_VALUE_PX = 80;

/** The facts about a title that its head has no room for. */
export function RecordDetails({ locale, data }: { locale: LocaleCode; data: CatalogTitleRecord }) {
  const { colors } = useTheme();
  // Without groups the heading goes too, so no empty section is left behind.
  const groups = detailGroups(locale, data);
  if (groups.length === 0) return null;
  // `key` is taken out of each fact before the spread, because React keeps it for itself and
  // `DetailItem` has no such prop. The last fact of a group gets no divider, as the gap between
  // groups already sets it off.
  return (
    <View testID="record-details" style={styles.section}>
      <SectionHeading fontSize={SECTION_TITLE_PX}>{t(locale, 'catalog.section.details')}</SectionHeading>
      <View style={styles.groups}>
        {groups.map(({ key, title, facts }) => (
          <View key={key}>
            <Text accessibilityRole="header" style={[Type.smallSemibold, { color: colors.textMuted }]}>
              {title}
            </Text>
            {facts.map(({ key: factKey, ...fact }, index) => (
              <DetailItem
                key={factKey}
                {...fact}
                last={index === facts.length - 1}
                testID={`record-detail-${factKey}`}
              />
            ))}
          </View>
        ))}
      </View>
    </View>
  );
}

/**
 * Chips win over `value`: the value is shown only when there are no chips.
 */
export function DetailItem({
  label,
  value,
  chips = [],
  last = false,
  testID,
}: Omit<DetailFact, 'key'> & { last?: boolean; testID?: string }) {
  const { colors } = useTheme();
  // This check comes after `useTheme`, because hooks must run in the same order on every render.
  if (!saysSomething({ value, chips })) return null;
  return (
    <View
      testID={testID}
      style={[styles.item, !last && { borderBottomWidth: HAIRLINE, borderBottomColor: colors.divider }]}
    >
      <Text style={[Type.small, { color: colors.textSecondary }]}>{label}</Text>
      {chips.length > 0 ? (
        <View style={styles.chips}>
          {chips.map((chip, index) => (
            <Text
              key={index}
              style={[
                styles.chip,
                {
                  borderColor: colors.border,
                  backgroundColor: colors.surfaceElevated,
                  color: colors.textSecondary,
                },
              ]}
            >
              {chip}
            </Text>
          ))}
        </View>
      ) : (
        <Text style={[Type.body, { color: colors.text }]}>{value}</Text>
      )}
    </View>
  );
}

/** A fact in one line, for pages with only a few of them. */
export function FactRow({
  label,
  value,
  testID,
}: {
  label: string;
  value: string | null | undefined;
  testID?: string;
}) {
  const { colors } = useTheme();
  const { fontScale } = useWindowDimensions();
  // An empty string counts as missing too, so a label never stands alone.
  if (!value) return null;
  // Large texts that don't fit side by side stand one below the other.
  return (
    <View testID={testID} style={styles.factRow}>
      <Text
        style={[
          styles.factLabel,
          letterSpacing(label, 0.6),
          { width: FACT_LABEL_PX * fontScale, color: colors.textMuted },
        ]}
      >
        {label}
      </Text>
      <Text style={[styles.factValue, { flexBasis: FACT_VALUE_PX * fontScale, color: colors.text }]}>
        {value}
      </Text>
    </View>
  );
}

/**
 * `factRow` wraps once label, gap and the value's basis exceed its width. At a scale of 1 that
 * takes 68 + 10 + 80 = 158; at a scale of 2 it takes 136 + 10 + 160 = 306, so a narrower row puts
 * the value below its label. With room to spare, `flexGrow` lets the value fill the line.
 */
const styles = StyleSheet.create({
  section: { marginTop: RECORD_RHYTHM.section, paddingHorizontal: RECORD_RHYTHM.gutter },
  groups: { gap: Spacing.three },
  item: { gap: Spacing.one, paddingVertical: 10 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
  chip: {
    ...Type.small,
    paddingHorizontal: Spacing.two,
    paddingVertical: Spacing.half,
    borderWidth: HAIRLINE,
    borderRadius: Radius.lg,
    overflow: 'hidden',
  },
  factRow: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 10 },
  factLabel: {
    fontFamily: FontFamily.regular,
    fontSize: 10,
    textTransform: 'uppercase',
  },
  factValue: { flexGrow: 1, flexShrink: 1, fontFamily: FontFamily.medium, fontSize: 12.5, lineHeight: 15.6 },
});
