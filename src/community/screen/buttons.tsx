/*
 * Holds the buttons that the community's screens and sheets share, from the filled primary one to
 * the small reply action. The sheet footer and the two prompts are built from the primary and text
 * buttons, so a change to those reaches them all. None keeps state: whether a button is held, and
 * what a press does, comes from the caller. Where a button is drawn lower than a finger needs, hit
 * slop or a minimum width makes up for it.
 */
import { StyleSheet, Text, View } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { ChatBubbleIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { actionFill, actionFillDisabled, actionLabel, actionLabelDisabled } from '../../design/sharedStyles';
import { TextButton } from '../../design/TextButton';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { COMMUNITY_DENSE_CONTROL_HEIGHT, DENSE_SLOP } from '../cards/measures';

/**
 * Also the start of the slop below, which grows by itself when this gets smaller. It must not
 * exceed MIN_TOUCH_TARGET, or the slop turns negative.
 */
export const COMMUNITY_PRIMARY_HEIGHT = 40;
/**
 * What is missing to a full touch target, split between top and bottom. With a minimum of 44, for
 * example, it is (44 - 40) / 2 = 2 on each side. Rounding up keeps an odd difference from ending a
 * pixel short.
 */
const PRIMARY_REACH = Math.ceil((MIN_TOUCH_TARGET - COMMUNITY_PRIMARY_HEIGHT) / 2);
const PRIMARY_SLOP = { top: PRIMARY_REACH, bottom: PRIMARY_REACH } as const;

/**
 * The label is drawn; accessibilityLabel can replace it for screen readers where the short text
 * says too little.
 */
type ButtonProps = { label: string; onPress: () => void; testID?: string; accessibilityLabel?: string };

/** Held, it takes the touch, so that nothing below it does, but doesn't act on it. */
export function CommunityPrimaryButton({
  label,
  onPress,
  held = false,
  testID,
  accessibilityLabel,
}: ButtonProps & { held?: boolean }) {
  const { colors } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      accessibilityState={{ disabled: held }}
      hitSlop={PRIMARY_SLOP}
      onPress={() => {
        // The Pressable itself is not disabled, and accessibilityState only announces it as such,
        // so this check alone keeps a held button from acting.
        if (!held) onPress();
      }}
      testID={testID}
      style={({ pressed }) => [
        styles.primary,
        held ? actionFillDisabled(colors) : actionFill(colors, pressed),
      ]}
    >
      <Text
        {...CHROME_TEXT}
        style={[styles.primaryLabel, held ? actionLabelDisabled(colors) : actionLabel(colors)]}
      >
        {label}
      </Text>
    </Pressable>
  );
}

/**
 * Accent is taken out and turned into a colour; everything else goes on to TextButton. Colour,
 * centring and style come after the spread, so they are the same for all callers.
 */
export function CommunityTextButton({
  accent = false,
  ...button
}: ButtonProps & {
  disabled?: boolean;
  /** The one of several that leads on. */
  accent?: boolean;
}) {
  const { colors } = useTheme();
  return <TextButton {...button} color={accent ? colors.accent : colors.text} centred style={styles.text} />;
}

/** The two ways out of a sheet. */
export function CommunitySheetFooter({
  cancelLabel,
  onCancel,
  cancelTestID,
  primaryLabel,
  onPrimary,
  held,
  primaryTestID,
  cancelHeld = false,
  centred = false,
}: {
  /**
   * Labels arrive translated, as the footer knows no locale.
   */
  cancelLabel: string;
  onCancel: () => void;
  cancelTestID?: string;
  primaryLabel: string;
  onPrimary: () => void;
  /**
   * Left out, it reaches the primary button as undefined and becomes false by that button's
   * default.
   */
  held?: boolean;
  primaryTestID?: string;
  /**
   * Apart from held, so that a sheet can block sending and still let people leave. It disables the
   * text button outright, unlike the primary one, which goes on taking touches.
   */
  cancelHeld?: boolean;
  /** On a page whose column is centred, also where the buttons take two rows. */
  centred?: boolean;
}) {
  return (
    <View style={[styles.footer, centred && styles.centred]}>
      <CommunityTextButton
        label={cancelLabel}
        onPress={onCancel}
        disabled={cancelHeld}
        testID={cancelTestID}
      />
      <CommunityPrimaryButton label={primaryLabel} onPress={onPrimary} held={held} testID={primaryTestID} />
    </View>
  );
}

export function CommunityReplyAction({
  locale,
  onPress,
  testID,
}: {
  locale: LocaleCode;
  onPress: () => void;
  testID?: string;
}) {
  // Drawn in the muted colour at the dense height; DENSE_SLOP widens the area that reacts beyond
  // what is seen.
  const { colors } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      hitSlop={DENSE_SLOP}
      onPress={onPress}
      testID={testID}
      style={styles.reply}
    >
      <ChatBubbleIcon size={15} color={colors.textMuted} />
      <Text {...CHROME_TEXT} style={[styles.replyLabel, { color: colors.textMuted }]}>
        {t(locale, 'community.post.reply')}
      </Text>
    </Pressable>
  );
}

/**
 * The prompts bring their own words, so a caller gives only the language and what follows the
 * press.
 */
type PromptProps = { locale: LocaleCode; onPress: () => void };

export function CommunityChooseUsernameButton({ locale, onPress }: PromptProps) {
  return <CommunityTextButton label={t(locale, 'auth.onboarding.usernameSection')} onPress={onPress} />;
}

export function CommunitySignInButton({ locale, onPress }: PromptProps) {
  return <CommunityTextButton label={t(locale, 'auth.login')} onPress={onPress} />;
}

/**
 * The footer wraps, so long translations put the buttons on two rows instead of cutting them off.
 * It aligns them to the end unless centred comes after it in the style list and overrides
 * justifyContent. Minimum heights, not fixed ones, let a button grow with larger text.
 */
const styles = StyleSheet.create({
  primary: {
    minHeight: COMMUNITY_PRIMARY_HEIGHT,
    paddingHorizontal: Spacing.three,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Radius.full,
  },
  primaryLabel: { ...Type.smallSemibold, textAlign: 'center' },
  text: { minWidth: MIN_TOUCH_TARGET, paddingHorizontal: Spacing.two },
  footer: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    justifyContent: 'flex-end',
    alignItems: 'center',
    gap: Spacing.two,
  },
  centred: { justifyContent: 'center' },
  reply: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.one,
    minWidth: MIN_TOUCH_TARGET,
    minHeight: COMMUNITY_DENSE_CONTROL_HEIGHT,
  },
  replyLabel: { fontFamily: FontFamily.medium, fontSize: FontSize.small, textAlign: 'center' },
});
