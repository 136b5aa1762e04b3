/*
 * Holds the shared pieces of help and support pages: a scrolling page that makes way for the
 * keyboard, labels, text in several tones, a text button, and a state for nothing found or a
 * failed read. Colours are looked up in the theme at each render, while the static styles carry
 * sizes and spacing. The empty state hands the text button on as its retry button, so a retry
 * looks like the other text actions.
 */
import { useRef, type ReactNode } from 'react';
import { KeyboardAvoidingView, ScrollView, StyleSheet, Text, View } from 'react-native';

import {
  TEXT_LINK_PAINT_PX,
  textLinkInBoundsBox,
  textLinkPressedStyle,
} from '../../chrome/controls/textLinks';
import { AsyncBoundary } from '../../design/AsyncBoundary';
import { useSafeArea } from '../../design/contentInsets';
import { letterSpacing } from '../../design/letterSpacing';
import { ownDirection } from '../../design/ownDirection';
import { screenKeyboardBehavior, useWindowKeyboardOffset } from '../../design/sharedStyles';
import { TextButton } from '../../design/TextButton';
import type { ThemeColors } from '../../design/theme/palettes';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { firstStrongDirection } from './rules';

/** What the pages of the help centre and the support desk are made of. */

export function HelpPage({ children, testID }: { children?: ReactNode; testID?: string }) {
  const { colors } = useTheme();
  const { bottom } = useSafeArea();
  // The same outer view carries the ref and `onLayout`, so the offset is worked out for the page
  // itself. KeyboardAvoidingView needs that offset wherever the page doesn't begin at the top of
  // the window; without it, the keyboard would cover the lower end.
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

/**
 * `children` has to be one plain string, because the letter spacing is worked out from the text.
 * With `heading` false the look stays, but a screen reader no longer lists the label among the
 * headings.
 */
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

/**
 * These are names of theme colours, not the colours themselves, so a change of theme reaches every
 * tone. The Record makes a new tone without a colour a type error.
 */
const TONE_COLORS: Readonly<Record<Tone, keyof ThemeColors>> = {
  body: 'textSecondary',
  title: 'text',
  muted: 'textMuted',
  error: 'danger',
};

/**
 * Only body text can be selected. An error is a polite live region, which Android's screen reader
 * announces when it changes, without cutting off what is being read.
 */
export function HelpText({
  children,
  tone = 'body',
  ownText,
  testID,
}: {
  /**
   * This is what gets drawn. `ownText` only sets the direction, so a caller with a person's text
   * passes it twice.
   */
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

/**
 * The style's `minWidth` keeps even a very short label as wide as the smallest touch target.
 */
export function HelpTextButton(button: {
  label: string;
  onPress: () => void;
  accessibilityLabel?: string;
  testID?: string;
}) {
  return <TextButton {...button} pressedStyle={textLinkPressedStyle(true)} style={styles.textButton} />;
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
  /**
   * Its presence picks the phase: with it the boundary is in 'error', without it in 'empty'. The
   * same message goes to both, so the words don't depend on the phase.
   */
  onRetry?: () => void;
  testID?: string;
}) {
  return (
    <AsyncBoundary
      phase={onRetry ? 'error' : 'empty'}
      locale={locale}
      errorMessage={message}
      emptyMessage={message}
      onRetry={onRetry}
      InlineRetry={HelpTextButton}
      testID={testID}
    />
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
  title: Type.h3,
  body: { lineHeight: 20 },
  textButton: { ...textLinkInBoundsBox(TEXT_LINK_PAINT_PX), minWidth: MIN_TOUCH_TARGET },
});
