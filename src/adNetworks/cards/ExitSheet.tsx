/*
 * Shows the question whether to leave, and decides which ad stands under it. With `takeAd` the ad
 * is borrowed at each opening; otherwise one is loaded ahead and kept until it is seen or old.
 * Both hooks own the ad they hold and destroy it when they let go. The ad reaches the card as
 * parts, so the layout knows nothing of the network behind it.
 */
import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { EXIT_DIALOG_AD_MARGIN_DP, exitDialogMediaHeight } from '../../ads/placements';
import type { NativeAd } from '../../ads/runtime';
import { AppSheet } from '../../chrome/sheets/AppSheet';
import { breadcrumb } from '../../core/logger';
import { HAIRLINE } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Radius, Spacing, Type } from '../../design/theme/tokens';
import { onAppActive } from '../../device/appState';
import type { ExitDialogProps } from '../network';
import { AdBadge, adStyles, OPTIONS_SIZE, type AdParts } from './adParts';
import { loadExitAd } from './exitAd';

/** What differs from network to network. */
type ExitAds<Ad extends NativeAd> = {
  name: string;
  load: (unitId: string, media: boolean) => Promise<Ad>;
  /**
   * Gives the views of one ad; `onClicked` is to be called when that ad is clicked.
   */
  partsOf: (ad: Ad, onClicked: () => void) => AdParts;
};

/** Asks whether to leave the app, with an ad if one is at hand. */
export function ExitSheet<Ad extends NativeAd>({
  ads,
  ...dialog
}: ExitDialogProps<Ad> & { ads: ExitAds<Ad> }) {
  const { locale, visible, copy, onExit, onStay, onAdClicked, media = false, takeAd } = dialog;
  const borrowed = useBorrowedAd(visible, takeAd);
  const own = useOwnAd(ads, dialog);
  // Both hooks run on every render, as React requires, but one of them is idle. If `takeAd` is
  // given and has nothing to lend, the sheet stays without an ad and does not fall back to its
  // own.
  const ad = takeAd ? borrowed : own;

  return (
    <AppSheet
      locale={locale}
      visible={visible}
      onClose={onStay}
      testID="exit-dialog"
      header={{ kind: 'gate', title: copy.title, body: copy.body }}
      actions={{
        primary: { label: copy.stay, onPress: onStay, testID: 'exit-dialog-stay' },
        secondary: { label: copy.exit, onPress: onExit, testID: 'exit-dialog-exit' },
      }}
    >
      {visible && ad && (
        <AdCard
          parts={ads.partsOf(ad, onAdClicked)}
          adLabel={copy.adLabel}
          media={media && Boolean(ad.mediaContent)}
        />
      )}
    </AppSheet>
  );
}

function AdCard({ parts, adLabel, media }: { parts: AdParts; adLabel: string; media: boolean }) {
  const { colors } = useTheme();
  const { height, fontScale } = useWindowDimensions();
  // Null means no media area. The caller asks for one only if media is wanted and the ad has media
  // content, so no empty box appears.
  const mediaHeight = media ? exitDialogMediaHeight(height, fontScale) : null;
  return parts.frame({
    testID: 'exit-dialog-ad',
    style: [styles.card, { borderColor: colors.border }],
    children: (
      <>
        <View
          style={[adStyles.head, (mediaHeight !== null || parts.options) && adStyles.besideMark]}
          testID="exit-dialog-ad-head"
        >
          <AdBadge label={adLabel} />
          {parts.headline({ numberOfLines: 1, style: [adStyles.headline, { color: colors.text }] })}
        </View>
        {parts.body?.({ numberOfLines: 2, style: [Type.small, { color: colors.textSecondary }] })}
        {mediaHeight !== null &&
          parts.media?.({ style: [styles.media, { height: mediaHeight }], testID: 'exit-dialog-ad-media' })}
        {parts.callToAction?.({
          style: [adStyles.callToAction, styles.call, { color: colors.text, borderColor: colors.border }],
        })}
        {parts.options?.({ style: styles.options })}
      </>
    ),
  });
}

/** An ad from the lists' pool, for one opening: it is there with the sheet's first frame. */
function useBorrowedAd<Ad extends NativeAd>(visible: boolean, takeAd?: () => Ad | null): Ad | null {
  const [ad, setAd] = useState<Ad | null>(null);
  // Reads the newest `takeAd` without making it a dependency. Otherwise a new function from the
  // parent would swap the ad while the sheet is open.
  const take = useEffectEvent(() => takeAd?.() ?? null);
  const open = visible && takeAd !== undefined;
  // A layout effect, because state that is set in it is rendered before the screen is painted.
  // With a plain effect the sheet could appear first and jump when the ad comes.
  useLayoutEffect(() => {
    if (!open) return undefined;
    const taken = take();
    // eslint-disable-next-line react-hooks/set-state-in-effect -- the ad comes with the sheet's first frame
    setAd(taken);
    if (!taken) breadcrumb('ADS', 'exit dialog opened with no ready native');
    return () => {
      setAd(null);
      // The borrowed ad is not returned to the pool: whoever took it destroys it, on closing as on
      // unmount.
      taken?.destroy();
    };
  }, [open]);
  return ad;
}

/** An ad that is loaded ahead, and replaced once it was seen or grew old. */
function useOwnAd<Ad extends NativeAd>(
  ads: ExitAds<Ad>,
  { visible, unitId, media = false, rearmKey = null, takeAd }: ExitDialogProps<Ad>,
): Ad | null {
  const [ad, setAd] = useState<Ad | null>(null);
  const [generation, setGeneration] = useState(0);
  // True once the loader has given up. It is a ref because it changes nothing on screen and needs
  // no render.
  const parked = useRef(false);
  const unit = takeAd ? null : unitId;
  // A higher count runs the loading effect again: its cleanup destroys the old ad, then a new load
  // begins.
  const replace = () => setGeneration((count) => count + 1);
  const load = useEffectEvent(() => ads.load(unit ?? '', media));
  const wake = useEffectEvent(() => {
    if (parked.current) replace();
  });

  useEffect(() => {
    if (unit === null) return undefined;
    // A fresh run is not parked; were the flag left on, the next wake would throw away a load in
    // progress.
    parked.current = false;
    // The cleanup needs the ad of its own run. The `ad` state in this closure would still be the
    // value from before the load.
    let held: Ad | null = null;
    const stop = loadExitAd<Ad>({
      name: ads.name,
      load: () => load(),
      onAd(loaded) {
        held = loaded;
        setAd(loaded);
      },
      onOld: replace,
      onParked: () => void (parked.current = true),
    });
    return () => {
      // The loader is stopped before the ad it delivered is cleared and destroyed.
      stop();
      setAd(null);
      held?.destroy();
    };
  }, [unit, media, generation, ads.name]);

  // A change of `rearmKey` or a return to the app starts a new round, but only if the loader is
  // parked. A held ad or a running load is left alone.
  useEffect(() => wake(), [rearmKey]);
  useEffect(() => onAppActive(() => wake()), []);

  // Remembers over the closing that an ad was on show. Opening with an ad sets it; closing clears
  // it and replaces the ad once. A sheet that was opened and closed before any ad came leaves it
  // false, so the load in progress goes on.
  const seen = useRef(false);
  useEffect(() => {
    if (visible && ad) seen.current = true;
    if (visible || !seen.current) return;
    seen.current = false;
    replace();
  }, [visible, ad]);
  return ad;
}

const INSET = 12;

const styles = StyleSheet.create({
  card: {
    borderWidth: HAIRLINE,
    borderRadius: Radius.xl,
    padding: INSET,
    gap: 6,
    marginHorizontal: Spacing.three,
    marginBottom: EXIT_DIALOG_AD_MARGIN_DP,
  },
  media: { width: '100%' },
  call: { alignSelf: 'flex-start' },
  options: { position: 'absolute', top: INSET, end: INSET, width: OPTIONS_SIZE, height: OPTIONS_SIZE },
});
