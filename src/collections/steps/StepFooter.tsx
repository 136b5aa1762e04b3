import { StyleSheet, Text, View } from 'react-native';

import { Bone, textLineHeight } from '../../design/bones';
import { CHROME_TEXT } from '../../design/chromeText';
import { HIDDEN } from '../../design/ghosts';
import { CheckIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { actionFill, actionLabel, HAIRLINE } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

const LINE = textLineHeight(FontSize.small);
export const EDITOR_CTA_GHOST_PX = 26 + LINE;
export const EDITOR_SECONDARY_GHOST_PX = 2 * Spacing.two + LINE;
const CANCEL_WIDTH = 88;

/** Below the steps, always in sight: the way on, the way out, and what is in the way. */
export function StepFooter({
  locale,
  label,
  onPress,
  disabled = false,
  busy = false,
  saves = false,
  onCancel,
  cancelDisabled = busy,
  blocker,
  testID,
}: {
  locale: LocaleCode;
  label: string;
  onPress: () => void;
  disabled?: boolean;
  busy?: boolean;
  /** The press sends something; the others only lead on. */
  saves?: boolean;
  onCancel: () => void;
  cancelDisabled?: boolean;
  blocker?: string | null;
  testID: string;
}) {
  const { colors } = useTheme();
  const isOff = disabled || busy;
  return (
    <View style={[styles.footer, { borderTopColor: colors.divider }]}>
      <Pressable
        accessibilityRole="button"
        accessibilityState={{ disabled: isOff, busy }}
        disabled={isOff}
        haptic={saves ? 'tap' : undefined}
        onPress={onPress}
        style={({ pressed }) => [styles.button, actionFill(colors, pressed), isOff && styles.dimmed]}
        testID={`${testID}-primary`}
      >
        {saves && <CheckIcon size={18} color={colors.background} />}
        <Text {...CHROME_TEXT} style={[styles.label, actionLabel(colors)]}>
          {label}
        </Text>
      </Pressable>
      <Pressable
        accessibilityRole="button"
        accessibilityState={{ disabled: cancelDisabled }}
        disabled={cancelDisabled}
        onPress={onCancel}
        style={[
          styles.button,
          styles.cancel,
          { borderColor: colors.border },
          cancelDisabled && styles.dimmed,
        ]}
        testID={`${testID}-cancel`}
      >
        <Text {...CHROME_TEXT} style={[styles.label, { color: colors.text }]}>
          {t(locale, 'common.cancel')}
        </Text>
      </Pressable>
      {blocker ? (
        <Text accessibilityLiveRegion="polite" style={[Type.caption, { color: colors.textMuted }]}>
          {blocker}
        </Text>
      ) : null}
    </View>
  );
}

/** Stands for it while the steps load. */
export function StepFooterGhost() {
  const { colors } = useTheme();
  return (
    <View {...HIDDEN} style={[styles.footer, { borderTopColor: colors.divider }]}>
      <View style={styles.button}>
        <Bone height={EDITOR_CTA_GHOST_PX} radius={Radius.lg} style={styles.wide} />
      </View>
      <View style={styles.button}>
        <Bone width={CANCEL_WIDTH} height={EDITOR_SECONDARY_GHOST_PX} radius={Radius.lg} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  footer: { gap: Spacing.two, padding: Spacing.three, borderTopWidth: HAIRLINE },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: Spacing.two,
    minHeight: MIN_TOUCH_TARGET,
    paddingHorizontal: Spacing.three,
    borderRadius: Radius.lg,
  },
  cancel: { alignSelf: 'center', minWidth: CANCEL_WIDTH, borderWidth: 1 },
  wide: { flex: 1 },
  dimmed: { opacity: 0.5 },
  label: { fontFamily: FontFamily.semibold, fontSize: FontSize.sub },
});
