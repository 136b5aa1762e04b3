/*
 * Draws a thin progress bar over the top of the screen while a press waits for a handoff check or
 * an advertisement, and adds a line of text when the wait gets slow. It lies above the page and
 * lets touches through.
 */
import { StyleSheet, View } from 'react-native';

import { useBrowseAdBusy } from '../../ads/browseAds';
import { LinearProgress } from '../../design/LinearProgress';
import { useSafeArea } from '../../design/contentInsets';
import { useHandoffProbing } from '../../handoff/pressGuard';
import { SlowWaitLine, useSlowWait } from '../../handoff/SlowWaitLine';
import type { LocaleCode } from '../../i18n/locales';

/** Shows that a press is being worked on, while the screen still stands as it was. */
export function HandoffProbeBar({ locale }: { locale: LocaleCode }) {
  // Both hooks are called on every drawing; either one alone makes the bar busy.
  const probing = useHandoffProbing() !== null;
  const waitingForAd = useBrowseAdBusy();
  return <AdPressBar locale={locale} busy={probing || waitingForAd} testIDPrefix="handoff-probe" />;
}

export function AdPressBar({
  locale,
  busy,
  testIDPrefix,
}: {
  locale: LocaleCode;
  busy: boolean;
  testIDPrefix: string;
}) {
  const { top } = useSafeArea();
  // Follows the same `busy` as the bar, so the line belongs to the wait being shown.
  const slow = useSlowWait(busy);
  return (
    <View style={[styles.bar, { top }]}>
      <LinearProgress active={busy} locale={locale} testID={`${testIDPrefix}-progress`} />
      <SlowWaitLine locale={locale} visible={slow} testID={`${testIDPrefix}-slow`} />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { position: 'absolute', start: 0, end: 0, pointerEvents: 'none' },
});
