import { useState, type ReactNode, type Ref } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { CHROME_TEXT } from '../../../design/chromeText';
import { HIDDEN } from '../../../design/ghosts';
import { CheckIcon } from '../../../design/icons';
import { Pressable } from '../../../design/Pressable';
import { selectedFill, selectedInk } from '../../../design/rows';
import { HAIRLINE } from '../../../design/sharedStyles';
import { FEED_SORT_SEGMENT } from '../../../design/tables/surfaces';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing } from '../../../design/theme/tokens';
import { communitySegmentColumns, communitySegmentRows } from '../../model/rules/segments';

type ChoiceProps<T> = {
  label: string;
  options: readonly T[];
  value: T;
  labelFor: (value: T) => string;
  onSelect: (value: T) => void;
  disabled: boolean;
  testID: string;
  /** Of the chosen option. */
  checkedRef?: Ref<View>;
};

/** One of several, each on a row of its own. */
export function CheckList<T extends string | number | null>({
  label,
  options,
  value,
  labelFor,
  onSelect,
  disabled,
  testID,
  checkedRef,
}: ChoiceProps<T>) {
  const { colors } = useTheme();
  return (
    <View style={styles.group}>
      <GroupLabel>{label}</GroupLabel>
      <View accessibilityRole="radiogroup" accessibilityLabel={label} testID={testID}>
        {options.map((option) => {
          const checked = option === value;
          return (
            <Pressable
              key={String(option)}
              ref={checked ? checkedRef : undefined}
              accessibilityRole="radio"
              accessibilityState={{ checked, disabled }}
              disabled={disabled}
              onPress={() => {
                if (!checked) onSelect(option);
              }}
              style={[styles.row, checked && { backgroundColor: selectedFill(colors) }]}
              testID={`${testID}-${option}`}
            >
              <Text
                style={[
                  styles.rowLabel,
                  { color: checked ? selectedInk(colors) : colors.text },
                  checked && styles.chosen,
                ]}
              >
                {labelFor(option)}
              </Text>
              {checked && <CheckIcon size={20} color={selectedInk(colors)} />}
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

/** One of several side by side, in equal rows where they don't fit into one. */
export function Segment<T extends string | number | null>({
  label,
  options,
  value,
  labelFor,
  onSelect,
  disabled,
  testID,
}: ChoiceProps<T>) {
  const { colors } = useTheme();
  const [room, setRoom] = useState<number | null>(null);
  const [labelWidths, setLabelWidths] = useState<Readonly<Record<string, number>>>({});

  const labels = options.map(labelFor);
  const widths = labels.flatMap((text) => {
    const width = labelWidths[text];
    return width === undefined ? [] : [width + BESIDE_LABEL_PX];
  });
  const isMeasured = room !== null && widths.length === options.length;
  const columns = isMeasured ? communitySegmentColumns(widths, room, gapPx) : options.length;

  return (
    <View style={styles.group}>
      <GroupLabel>{label}</GroupLabel>
      <View
        accessibilityRole="radiogroup"
        accessibilityLabel={label}
        onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.width - 2 * paddingPx)}
        style={[styles.segment, { borderColor: colors.border }]}
        testID={testID}
      >
        {/* Each label in the wider of its two faces, so that a choice moves nothing. */}
        <View {...HIDDEN} style={styles.measures}>
          {labels.map((text) => (
            <Text
              {...CHROME_TEXT}
              key={text}
              onLayout={({ nativeEvent }) => {
                const width = Math.ceil(nativeEvent.layout.width);
                setLabelWidths((known) => (known[text] === width ? known : { ...known, [text]: width }));
              }}
              style={[styles.optionLabel, styles.chosen]}
              testID={`${testID}-measure`}
            >
              {text}
            </Text>
          ))}
        </View>
        {communitySegmentRows([...options], columns).map((row) => (
          <View key={String(row[0])} style={styles.options} testID={`${testID}-row`}>
            {row.map((option) => {
              const checked = option === value;
              const ink = checked ? selectedInk(colors) : colors.textSecondary;
              return (
                <Pressable
                  key={String(option)}
                  accessibilityRole="radio"
                  accessibilityState={{ checked, disabled }}
                  disabled={disabled}
                  hitSlop={OPTION_SLOP}
                  onPress={() => {
                    if (!checked) onSelect(option);
                  }}
                  style={[styles.option, checked && { backgroundColor: selectedFill(colors) }]}
                  testID={`${testID}-${option}`}
                >
                  {checked && <CheckIcon size={CHECK_PX} color={ink} />}
                  <Text
                    {...CHROME_TEXT}
                    style={[styles.optionLabel, { color: ink }, checked && styles.chosen]}
                  >
                    {labelFor(option)}
                  </Text>
                </Pressable>
              );
            })}
          </View>
        ))}
      </View>
    </View>
  );
}

export function GroupLabel({ children }: { children: ReactNode }) {
  const { colors } = useTheme();
  return (
    <Text {...CHROME_TEXT} style={[styles.groupLabel, { color: colors.textSecondary }]}>
      {children}
    </Text>
  );
}

const { gapPx, paddingPx, radiusPx, buttonPaddingXPx, buttonPaddingYPx, buttonRadiusPx } = FEED_SORT_SEGMENT;
const CHECK_PX = 16;
const BESIDE_LABEL_PX = CHECK_PX + Spacing.one + 2 * buttonPaddingXPx;
const OPTION_MIN_HEIGHT = 40;
const OPTION_REACH = Math.ceil((MIN_TOUCH_TARGET - OPTION_MIN_HEIGHT) / 2);
const OPTION_SLOP = { top: OPTION_REACH, bottom: OPTION_REACH } as const;

const styles = StyleSheet.create({
  group: { gap: Spacing.two, paddingVertical: Spacing.two },
  groupLabel: { fontFamily: FontFamily.semibold, fontSize: 12 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.two,
    minHeight: MIN_TOUCH_TARGET,
    paddingHorizontal: Spacing.two,
    borderRadius: Radius.md,
  },
  rowLabel: { flex: 1, fontFamily: FontFamily.regular, fontSize: FontSize.sub },
  chosen: { fontFamily: FontFamily.semibold },
  segment: { gap: gapPx, padding: paddingPx, borderWidth: HAIRLINE, borderRadius: radiusPx },
  // Wide enough for no label to break.
  measures: {
    position: 'absolute',
    top: 0,
    start: 0,
    width: 10_000,
    flexDirection: 'row',
    opacity: 0,
    pointerEvents: 'none',
  },
  options: { flexDirection: 'row', flexWrap: 'wrap', columnGap: gapPx, rowGap: 2 * OPTION_REACH },
  option: {
    flexGrow: 1,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: Spacing.one,
    minHeight: OPTION_MIN_HEIGHT,
    paddingHorizontal: buttonPaddingXPx,
    paddingVertical: buttonPaddingYPx,
    borderRadius: buttonRadiusPx,
  },
  optionLabel: { fontFamily: FontFamily.regular, fontSize: 14, textAlign: 'center' },
});
