/*
 * Draws phrases as wrapping chips that can be searched again, plus the placeholder shown in their
 * place while they load. The row keeps no state: a tap hands the phrase to the caller, and the
 * caller passes a new list when one is removed. Row and placeholder share the chip height, corner
 * radius and gaps, so the layout barely moves when real phrases arrive. The heading and the slop
 * constants are exported for other suggestion blocks to line up with.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { CHIP_GAP } from '../../chrome/controls/chips';
import { Bone, TextBone } from '../../design/bones';
import { CHROME_TEXT } from '../../design/chromeText';
import { GhostRegion, HIDDEN } from '../../design/ghosts';
import { CloseIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, MIN_TOUCH_TARGET, Radius, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';

/**
 * A minimum, not a fixed height: a chip grows with larger text. The placeholder and the slop below
 * are derived from it.
 */
export const PHRASE_CHIP_HEIGHT = 32;

const REMOVE_WIDTH = 28;
/**
 * Half of what a side lacks to reach the touch target, rounded up so that both halves together
 * never fall short. Were the target 44, a size of 32 would give 6 and a size of 28 would give 8.
 */
const slopTo = (size: number) => Math.ceil((MIN_TOUCH_TARGET - size) / 2);

/**
 * Reaches out above and below only, since sideways it would run into the remove button or the next
 * chip.
 */
export const PHRASE_SLOP = { top: slopTo(PHRASE_CHIP_HEIGHT), bottom: slopTo(PHRASE_CHIP_HEIGHT) };
/**
 * The remove button is narrower than the touch target too, so it also gets slop at its sides.
 */
export const REMOVE_SLOP = { ...PHRASE_SLOP, left: slopTo(REMOVE_WIDTH), right: slopTo(REMOVE_WIDTH) };

type PhraseRowProps = {
  title: string;
  /**
   * Each phrase serves as the React key of its chip, so the list must not hold duplicates.
   */
  phrases: readonly string[];
  onPhrase: (phrase: string) => void;
  testID: string;
  /**
   * Without it the chips have no remove button, and the label takes over the padding at the end.
   */
  onRemove?: (phrase: string) => void;
  /**
   * Gives the spoken name of the remove button, which shows nothing but an icon.
   */
  removeLabel?: (phrase: string) => string;
  /** The phrase that is just being removed elsewhere. */
  removing?: string | null;
  headAction?: ReactNode;
  /**
   * A prefix: the phrase is appended to it, as in "search-remove-dune".
   */
  removeTestID?: string;
};

/** Phrases to search again. */
export function PhraseRow({
  title,
  phrases,
  onPhrase,
  testID,
  onRemove,
  removeLabel,
  removing = null,
  headAction,
  removeTestID = 'search-remove',
}: PhraseRowProps) {
  const { colors } = useTheme();
  // An empty list hides the heading and headAction as well, so callers need no check of their own.
  if (phrases.length === 0) return null;
  return (
    <View testID={testID} style={styles.block}>
      <View style={styles.head}>
        <SuggestionHeading>{title}</SuggestionHeading>
        {headAction}
      </View>
      <View style={styles.phrases}>
        {phrases.map((phrase) => (
          <View key={phrase} style={[styles.phrase, { borderColor: colors.border }]}>
            <Pressable
              accessibilityRole="button"
              hitSlop={PHRASE_SLOP}
              onPress={() => onPhrase(phrase)}
              style={[styles.phraseBody, !onRemove && styles.phraseAlone]}
            >
              <Text {...CHROME_TEXT} numberOfLines={1} style={[styles.phraseLabel, { color: colors.text }]}>
                {phrase}
              </Text>
            </Pressable>
            {onRemove && (
              <Pressable
                accessibilityRole="button"
                accessibilityLabel={removeLabel?.(phrase)}
                disabled={removing !== null}
                ripple="borderless"
                hitSlop={REMOVE_SLOP}
                onPress={() => onRemove(phrase)}
                testID={`${removeTestID}-${phrase}`}
                style={styles.remove}
              >
                <CloseIcon size={14} color={colors.textSecondary} />
              </Pressable>
            )}
          </View>
        ))}
      </View>
    </View>
  );
}

/**
 * The widths double as React keys and must therefore differ from one another.
 */
export function PhraseRowGhost({ locale, testID }: { locale: LocaleCode; testID: string }) {
  return (
    <GhostRegion locale={locale} testID={testID}>
      <View {...HIDDEN} style={styles.block}>
        <TextBone fontSize={14} width={120} />
        <View style={styles.phrases}>
          {[88, 64, 104, 72].map((width) => (
            <Bone
              key={width}
              width={width}
              height={PHRASE_CHIP_HEIGHT}
              radius={Radius.full}
              testID={`${testID}-chip`}
            />
          ))}
        </View>
      </View>
    </GhostRegion>
  );
}

export function SuggestionHeading({ children }: { children: string }) {
  const { colors } = useTheme();
  return (
    <Text accessibilityRole="header" style={[styles.heading, { color: colors.textSecondary }]}>
      {children}
    </Text>
  );
}

/**
 * A long phrase is cut to one line within its chip: the chip stops at the full row width and
 * phraseBody may shrink, while the remove button keeps its width.
 */
const styles = StyleSheet.create({
  block: { gap: Spacing.two },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  heading: { fontFamily: FontFamily.bold, fontSize: 14 },
  phrases: { flexDirection: 'row', flexWrap: 'wrap', gap: CHIP_GAP },
  phrase: {
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: PHRASE_CHIP_HEIGHT,
    borderWidth: 1,
    borderRadius: Radius.full,
  },
  phraseBody: { flexShrink: 1, paddingStart: 12, paddingVertical: 4 },
  phraseAlone: { paddingEnd: 12 },
  phraseLabel: { fontFamily: FontFamily.medium, fontSize: 13 },
  remove: {
    width: REMOVE_WIDTH,
    minHeight: PHRASE_CHIP_HEIGHT,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
