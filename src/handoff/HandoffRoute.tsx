/*
 * Takes one title's ref from the address and wraps HandoffScreen with an ad slot and the app bar.
 * Data runs both ways: the screen reports its title through `onTitle` into state that feeds the
 * bar, and the bar's height goes back down as the top inset.
 */
import { useLocalSearchParams } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AdSlot, useAds } from '../ads/AdsRuntimeProvider';
import { useAppBar } from '../chrome/header/AppBar';
import { firstParam, ROUTES } from '../core/routes/routePaths';
import { useSafeArea } from '../design/contentInsets';
import { useTheme } from '../design/theme/ThemeProvider';
import { useAppLocale } from '../i18n/LocaleProvider';
import { useLocaleRouter } from '../navigation/localeRouter';
import { parseHandoffRefs } from './handoffRefs';
import { HandoffScreen } from './HandoffScreen';
import { readyAfterProbe } from './pressGuard';
import type { Heading } from './screen/heading';
import { useMoveInFront } from './useMoveInFront';

/** Where a press on "get" leads: the files of one title. */
export function HandoffRoute() {
  const locale = useAppLocale();
  const router = useLocaleRouter(locale);
  const ads = useAds();
  const { colors } = useTheme();
  const { bottom } = useSafeArea();
  // Further refs are dropped. Without a usable one the screen gets an empty list and the move to
  // the consent page does nothing.
  const [ref] = parseHandoffRefs(firstParam(useLocalSearchParams().ref));
  const [heading, setHeading] = useState<Partial<Heading>>({});
  // Replaces this page instead of stacking on it, so going back from the consent page doesn't land
  // here again. Encoding keeps a ref with a slash in one path segment.
  const askForConsent = useMoveInFront(() => {
    if (ref !== undefined) router.replace(`${ROUTES.HANDOFF_ACCEPT}/${encodeURIComponent(ref)}`);
  });
  const { bar, blockHeight } = useAppBar({
    ...heading,
    titleLines: 2,
    noHide: true,
    back: router.backOrHome,
  });

  return (
    <View style={[styles.page, { backgroundColor: colors.background }]}>
      <HandoffScreen
        locale={locale}
        catalogRefs={ref === undefined ? [] : [ref]}
        topInset={blockHeight}
        onTitle={(title, subtitle) => setHeading({ title, subtitle })}
        onGate={askForConsent}
        onReady={() => readyAfterProbe(ref, ads.handoffReady)}
      />
      <View style={{ paddingBottom: bottom }}>
        <AdSlot surface="handoff" bottom={bottom} />
      </View>
      {bar}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
