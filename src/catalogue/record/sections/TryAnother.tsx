/*
 * Offers a floating button on the page of a randomly drawn title and replaces that page with the
 * next draw. `SurpriseTryAnother` decides whether the button is there and how it looks;
 * `useNextSurprise` runs the draw, commits the new pick to the shared surprise session and then
 * navigates. The button stays busy from the press until the page is gone, and a result that comes
 * after the reader has left is dropped.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { suppressNextAdArrival } from '../../../ads/adGates';
import { useInTabStack, useStackHandle } from '../../../chrome/screen/screenRoles';
import { errorMessage } from '../../../core/errors';
import { CHROME_TEXT } from '../../../design/chromeText';
import { useSafeArea } from '../../../design/contentInsets';
import { RotateCcwIcon } from '../../../design/icons';
import { Pressable } from '../../../design/Pressable';
import { actionFill, actionLabel } from '../../../design/sharedStyles';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontFamily, Radius, Spacing } from '../../../design/theme/tokens';
import { useToast } from '../../../design/toast/ToastProvider';
import { useWrite } from '../../../forms/useWrite';
import {
  commitSurprisePick,
  shuffledDraw,
  surprisePickHref,
  useIsSurprisePick,
} from '../../../explore/surpriseSession';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { FAB_SHADOW } from '../../../lists/paged/BackToTop';
import { appRouter } from '../../../navigation/routerBinding';

/**
 * The zone below adds `Spacing.three` twice, once for the distance from the bottom edge and once
 * for air above. If that were 16, it would come to 48 + 32 = 80.
 */
export const TRY_ANOTHER_HEIGHT = 48;
/** What a page leaves free at its end, so that the button covers nothing. */
export const TRY_ANOTHER_ZONE = TRY_ANOTHER_HEIGHT + 2 * Spacing.three;

/** On the page of a title that was drawn at random: swaps it for the next one. */
export function SurpriseTryAnother({ locale, recordId }: { locale: LocaleCode; recordId: string }) {
  const { colors } = useTheme();
  const safeArea = useSafeArea();
  // Within a tab stack the bottom inset isn't added; elsewhere the button has to clear it by
  // itself.
  const inset = useInTabStack() ? 0 : safeArea.bottom;
  const isPick = useIsSurprisePick(recordId);
  const { busy, tryAnother } = useNextSurprise(locale, recordId);
  // Once the next pick is committed, this title no longer counts as the pick. `busy` keeps the
  // button in place until the page has been replaced.
  if (!isPick && !busy) return null;

  return (
    <View style={[styles.corner, { bottom: Spacing.three + inset, backgroundColor: colors.background }]}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={t(locale, 'catalog.surprise.reroll')}
        accessibilityState={{ busy, disabled: busy }}
        disabled={busy}
        haptic="tap"
        onPress={tryAnother}
        testID="surprise-try-another"
        style={({ pressed }) => [styles.button, actionFill(colors, pressed && !busy), busy && styles.busy]}
      >
        <RotateCcwIcon size={20} color={actionLabel(colors).color} />
        <Text {...CHROME_TEXT} numberOfLines={1} style={[styles.label, actionLabel(colors)]}>
          {t(locale, busy ? 'catalog.surprise.shuffling' : 'catalog.surprise.reroll')}
        </Text>
      </Pressable>
    </View>
  );
}

function useNextSurprise(locale: LocaleCode, recordId: string) {
  const toast = useToast();
  const screen = useStackHandle();
  // Set when navigation begins and never reset, as this page is about to go. Without it the button
  // could be pressed again between the end of the draw and the change of page.
  const [isLeaving, setLeaving] = useState(false);
  // Whoever has gone on meanwhile gets neither another page nor a word of this draw.
  const hasLeft = () => screen?.isFocused?.() === false;
  const draw = useWrite(null, () => shuffledDraw(locale), {
    onDone(answer) {
      if (hasLeft()) return;
      // A message may come with a pick as well as without one, so it is shown before the kind is
      // looked at.
      if (answer.message) toast.show(answer.message);
      if (answer.kind === 'none') return;
      commitSurprisePick(answer);
      // The draw may return the title already on screen. It is committed again, but there is no
      // page to change to, and the button becomes free.
      if (answer.card.id === recordId) return;
      setLeaving(true);
      // Has to come before `replace`, so that it is in force when the next page arrives.
      suppressNextAdArrival(0, true);
      // Replaces instead of pushing, so that going back doesn't lead through all the titles drawn
      // before.
      appRouter.replace(surprisePickHref(locale, answer.card));
    },
    onFailed(error) {
      if (!hasLeft()) toast.show(errorMessage(error, locale), { tone: 'error' });
    },
    warning: { namespace: 'SurpriseTryAnother', message: 'surprise reroll failed' },
  });
  return { busy: draw.busy || isLeaving, tryAnother: () => draw.run() };
}

const styles = StyleSheet.create({
  // While it draws, the button is see-through: its own ground keeps the page out of its words.
  corner: { position: 'absolute', end: Spacing.three, maxWidth: '100%', borderRadius: Radius.full },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.two,
    minHeight: TRY_ANOTHER_HEIGHT,
    paddingHorizontal: Spacing.three,
    borderRadius: Radius.full,
    elevation: 6,
    boxShadow: `0 3px 6px ${FAB_SHADOW}`,
  },
  busy: { opacity: 0.8 },
  label: { flexShrink: 1, fontFamily: FontFamily.semibold, fontSize: 14 },
});
