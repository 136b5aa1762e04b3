/*
 * Stands between the back button and the closing of the app. A press on the home surface with
 * nothing to go back to opens the dialog and counts as handled; its answers then hide it, or hide
 * it and close the app. The dialog comes from the ad network, and the ad props pass through to it
 * untouched.
 */
import { usePathname, useRouter } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';

import type { AdSurface } from '../../ads/placements';
import type { NativeAd } from '../../ads/runtime';
import { closeApp, onBackPress } from '../../device/backPress';
import { useAppLocale } from '../../i18n/LocaleProvider';
import { t } from '../../i18n/translate';
import type { AdNetwork } from '../network';

type Props = {
  ExitDialog: AdNetwork['ExitDialog'];
  surface: () => AdSurface;
  unitId: string | null;
  takeAd?: () => NativeAd | null;
  media: boolean;
  onAdClicked: () => void;
};

/** The last press of back, on home, asks before it closes the app. */
export function ExitQuestion({ ExitDialog, surface, ...ad }: Props) {
  const locale = useAppLocale();
  const router = useRouter();
  const path = usePathname();
  const [visible, setVisible] = useState(false);

  const ask = useEffectEvent(() => {
    // Both are read at the press, as an effect event sees the latest render. False leaves the
    // press unhandled, so ordinary back navigation goes on.
    if (surface() !== 'home' || router.canGoBack()) return false;
    setVisible(true);
    return true;
  });
  // Anew on each screen: whoever listens last is asked first.
  useEffect(() => onBackPress(() => ask()), [path]);

  return (
    <ExitDialog
      {...ad}
      locale={locale}
      visible={visible}
      rearmKey={path}
      copy={{
        title: t(locale, 'ads.exit.title'),
        body: t(locale, 'ads.exit.body'),
        exit: t(locale, 'ads.exit.exit'),
        stay: t(locale, 'ads.exit.stay'),
        adLabel: t(locale, 'ads.label'),
      }}
      onStay={() => setVisible(false)}
      onExit={() => {
        setVisible(false);
        closeApp();
      }}
    />
  );
}
