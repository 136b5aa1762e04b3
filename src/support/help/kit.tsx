import { useRef, type ReactNode } from 'react';
import { KeyboardAvoidingView, ScrollView, StyleSheet, Text, View } from 'react-native';

import {
  TEXT_LINK_PAINT_PX,
  textLinkInBoundsBox,
  textLinkPressedStyle,
} from '../../chrome/controls/textLinks';
import { CHROME_TEXT } from '../../design/chromeText';
import { useSafeArea } from '../../design/contentInsets';
import { letterSpacing } from '../../design/letterSpacing';
import { ownDirection } from '../../design/ownDirection';
import { Pressable } from '../../design/Pressable';
import { useSharedRetry } from '../../design/sharedRetry';
import { screenKeyboardBehavior, useWindowKeyboardOffset } from '../../design/sharedStyles';
import type { ThemeColors } from '../../design/theme/palettes';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { firstStrongDirection } from './rules';

/** What the pages of the help centre and the support desk are made of. */

export function HelpPage({ children, testID }: { children?: ReactNode; testID?: string }) {
  const { colors } = useTheme();
  const { bottom } = useSafeArea();
  const page = useRef<View>(null);
  const { onLayout, offset } = useWindowKeyboardOffset(page);
  return (
    <View ref={page} onLayout={onLayout} style={[styles.fill, { backgroundColor: colors.background }]}>
      <KeyboardAvoidingView
        behavior={screenKeyboardBehavior()}
        keyboardVerticalOffset={offset}
        style={styles.fill}
      >
        <ScrollView
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={[styles.content, { paddingBottom: bottom + Spacing.six }]}
          testID={testID}
        >
          {children}
        </ScrollView>
      </KeyboardAvoidingView>
    </View>
  );
}

export function HelpLabel({ children, heading = true }: { children: string; heading?: boolean }) {
  const { colors } = useTheme();
  return (
    <Text
      accessibilityRole={heading ? 'header' : undefined}
      style={[styles.label, letterSpacing(children, 0.66), { color: colors.textMuted }]}
    >
      {children}
    </Text>
  );
}

type Tone = 'body' | 'title' | 'muted' | 'error';

const TONE_COLORS: Readonly<Record<Tone, keyof ThemeColors>> = {
  body: 'textSecondary',
  title: 'text',
  muted: 'textMuted',
  error: 'danger',
};

export function HelpText({
  children,
  tone = 'body',
  ownText,
  testID,
}: {
  children?: ReactNode;
  tone?: Tone;
  /** The same text, where a person wrote it: it runs the way of its own language. */
  ownText?: string;
  testID?: string;
}) {
  const { colors } = useTheme();
  return (
    <Text
      selectable={tone === 'body'}
      accessibilityLiveRegion={tone === 'error' ? 'polite' : undefined}
      testID={testID}
      style={[
        Type.small,
        tone === 'title' && styles.title,
        tone === 'body' && styles.body,
        { color: colors[TONE_COLORS[tone]] },
        ownText !== undefined && ownDirection(firstStrongDirection(ownText)),
      ]}
    >
      {children}
    </Text>
  );
}

export function HelpTextButton({
  label,
  onPress,
  accessibilityLabel,
  testID,
}: {
  label: string;
  onPress: () => void;
  accessibilityLabel?: string;
  testID?: string;
}) {
  const { colors } = useTheme();
  return (
    <Pressable
      ripple="none"
      accessibilityRole="button"
      accessibilityLabel={accessibilityLabel}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [styles.textButton, textLinkPressedStyle(pressed)]}
    >
      <Text {...CHROME_TEXT} style={[styles.strong, { color: colors.text }]}>
        {label}
      </Text>
    </Pressable>
  );
}

/** Says that there is nothing, and offers another try where that can help. */
export function HelpEmpty({
  locale,
  message,
  onRetry,
  testID,
}: {
  locale: LocaleCode;
  message: string;
  onRetry?: () => void;
  testID?: string;
}) {
  useSharedRetry(onRetry);
  return (
    <View style={styles.empty} testID={testID}>
      <HelpText tone="muted">{message}</HelpText>
      {onRetry && <HelpTextButton label={t(locale, 'common.retry')} onPress={onRetry} />}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  content: { padding: Spacing.three, gap: Spacing.three },
  label: {
    fontFamily: FontFamily.semibold,
    fontSize: FontSize.caption,
    textTransform: 'uppercase',
  },
  title: { fontSize: FontSize.h3 },
  body: { lineHeight: 20 },
  strong: { fontFamily: FontFamily.medium, fontSize: FontSize.small },
  textButton: {
    ...textLinkInBoundsBox(TEXT_LINK_PAINT_PX),
    minWidth: MIN_TOUCH_TARGET,
    alignSelf: 'flex-start',
    justifyContent: 'center',
  },
  empty: { gap: Spacing.two, paddingVertical: Spacing.three },
});
