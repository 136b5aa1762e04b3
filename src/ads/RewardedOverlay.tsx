/*
 * Draws a dimmed window with a card, a line of text and a progress bar above the app for as long
 * as `phase` is not null. Meanwhile it swallows the back button, so nobody leaves the screen under
 * it by accident. The caller owns the phase; the overlay offers no way to close itself.
 */
import { useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { CHROME_TEXT } from '../design/chromeText';
import { LinearProgress } from '../design/LinearProgress';
import { HAIRLINE, withAlpha } from '../design/sharedStyles';
import { useTheme } from '../design/theme/ThemeProvider';
import { Radius, Spacing, Type } from '../design/theme/tokens';
import { RootOverlay } from '../design/toast/RootOverlay';
import { onBackPress } from '../device/backPress';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';

export type RewardedPhase = 'loading' | 'confirming';

/**
 * An upper limit only: inside the window's padding the card takes the full width, so a window 800
 * wide shows it at 420 and a narrow phone shows it smaller.
 */
const CARD_WIDTH = 420;
const PROGRESS_HEIGHT = 4;

/** Covers the app while a rewarded ad loads and while its reward is confirmed. */
export function RewardedOverlay({ locale, phase }: { locale: LocaleCode; phase: RewardedPhase | null }) {
  const { colors } = useTheme();
  const shown = phase !== null;
  // Answering true marks the press as handled. The effect depends on `shown`, not on `phase`, so
  // the step from loading to confirming keeps the same handler.
  useEffect(() => (shown ? onBackPress(() => true) : undefined), [shown]);
  // Has to stay below the hooks, which React must meet in the same order on every render.
  if (!shown) return null;

  return (
    <RootOverlay>
      <View
        aria-modal
        style={[styles.window, { backgroundColor: withAlpha(colors.background, 0.8) }]}
        testID="rewarded-overlay"
      >
        <View style={[styles.card, { backgroundColor: colors.surface, borderColor: colors.border }]}>
          <Text {...CHROME_TEXT} aria-live="polite" style={[Type.body, styles.line, { color: colors.text }]}>
            {t(locale, phase === 'loading' ? 'ads.rewarded.loading' : 'ads.rewarded.confirming')}
          </Text>
          <LinearProgress active locale={locale} height={PROGRESS_HEIGHT} />
        </View>
      </View>
    </RootOverlay>
  );
}

const styles = StyleSheet.create({
  window: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    padding: Spacing.four,
  },
  card: {
    width: '100%',
    maxWidth: CARD_WIDTH,
    gap: Spacing.three,
    padding: Spacing.four,
    borderRadius: Radius.xl,
    borderWidth: HAIRLINE,
  },
  line: { textAlign: 'center' },
});
