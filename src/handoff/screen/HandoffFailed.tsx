/*
 * Shows a page for a title that could not be read, with a message, a retry button and the legal
 * band. The number of seconds left picks between two modes: a pause, in which retrying is off, and
 * the normal state, in which the button and the shared retry use the same callback. Nothing here
 * counts down, so the parent has to pass a falling number and render again.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { Pressable } from '../../design/Pressable';
import { useSharedRetry } from '../../design/sharedRetry';
import { actionFill, actionLabel } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useScreenFrame } from './handoffFrame';
import { LegalBand } from './LegalBand';

/** Why there is nothing to hand over, and the way to try again. */
export function HandoffFailed({
  locale,
  message,
  secondsLeft,
  onRetry,
  onReadPolicy,
  ...insets
}: {
  locale: LocaleCode;
  /**
   * Null falls back to the general empty text. During a pause this message is not shown at all.
   */
  message: string | null;
  /** Above 0 the backend wants a pause; the title is read again by itself after it. */
  secondsLeft: number;
  onRetry: () => void;
  onReadPolicy: () => void;
  /**
   * Both insets are gathered by the rest pattern and handed to useScreenFrame; a new prop that is
   * not named in the destructuring would end up there as well.
   */
  topInset: number;
  bottomInset: number;
}) {
  const { colors } = useTheme();
  const frame = useScreenFrame(insets);
  // With 5 seconds left the text names the 5 and the button is dimmed and disabled; at 0 the
  // message returns and the button works.
  const waiting = secondsLeft > 0;
  // Passes undefined rather than skipping the call, because a hook may not be called
  // conditionally. That keeps this screen's retry out of the shared one during the pause.
  useSharedRetry(waiting ? undefined : onRetry);
  return (
    <ScrollView contentContainerStyle={[styles.page, frame.inScroll]} testID="handoff-failed">
      <View style={styles.center}>
        <Text aria-live="polite" style={[styles.message, { color: colors.text }]}>
          {waiting
            ? t(locale, 'catalog.similar.rateLimited', { seconds: secondsLeft })
            : (message ?? t(locale, 'library.handoff.empty'))}
        </Text>
        <Pressable
          role="button"
          accessibilityState={{ disabled: waiting }}
          disabled={waiting}
          onPress={onRetry}
          style={({ pressed }) => [styles.retry, actionFill(colors, pressed), waiting && styles.waiting]}
          testID="handoff-retry"
        >
          <Text style={[styles.retryLabel, actionLabel(colors)]}>{t(locale, 'common.retry')}</Text>
        </Pressable>
      </View>
      <LegalBand locale={locale} variant="noLinks" onReadPolicy={onReadPolicy} />
    </ScrollView>
  );
}

/**
 * Both page and center grow, so a short message sits in the middle with the band at the foot,
 * while longer content scrolls.
 */
const styles = StyleSheet.create({
  page: { flexGrow: 1 },
  center: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: Spacing.three,
    padding: Spacing.four,
  },
  message: { ...Type.sub, lineHeight: 21, textAlign: 'center' },
  retry: {
    minHeight: MIN_TOUCH_TARGET,
    paddingHorizontal: Spacing.four,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Radius.md,
  },
  waiting: { opacity: 0.6 },
  retryLabel: { fontFamily: FontFamily.semibold, fontSize: FontSize.body },
});
