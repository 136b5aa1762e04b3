/*
 * Shows native ads that were loaded ahead, in a list card and in the exit dialog. Both use
 * partsOf, which gives the shared cards a render function for each part. The frame is MAX's own ad
 * view, which finds the loaded ad by its id and fills the part views inside it.
 */
import type { ReactNode } from 'react';
import type { StyleProp, ViewStyle } from 'react-native';

import { logger } from '../../core/logger';
import { maxAds } from '../../device/maxAds';
import type { AdParts } from '../cards/adParts';
import { ExitSheet } from '../cards/ExitSheet';
import { ListAdCard } from '../cards/ListAdCard';
import type { ExitDialogProps, ListAdProps } from '../network';
import { MAX_PRELOADED_NATIVE_KEY, preloadMaxNative, type MaxPreloadedNative } from './natives';

type ViewProps = {
  ad: MaxPreloadedNative;
  style?: StyleProp<ViewStyle>;
  onClicked: () => void;
  testID?: string;
  children?: ReactNode;
};

/** Shows an ad that was loaded ahead. Each ad has a view of its own. */
export function MaxBorrowedAdView({ ad, onClicked, ...view }: ViewProps) {
  // The key makes React mount a new native view when the ad changes, instead of handing another
  // ad's id to a mounted one. A failed hand-over is only logged; nothing here tries again.
  return (
    <maxAds.NativeAdView
      {...view}
      key={ad.id}
      adUnitId={ad.unitId}
      localExtraParameters={{ [MAX_PRELOADED_NATIVE_KEY]: ad.id }}
      onAdClicked={onClicked}
      onAdLoadFailed={(event) => logger.warn('ADS', 'MAX native could not be borrowed', event)}
    />
  );
}

export function MaxNativeListAd({ ad, onClicked, ...card }: ListAdProps<MaxPreloadedNative>) {
  return <ListAdCard {...card} parts={partsOf(ad, onClicked)} />;
}

/**
 * The exit sheet loads its own ad through this object, while the list card is given one.
 */
const exitAds = {
  name: 'MAX native',
  load: (unitId: string) => preloadMaxNative(unitId, 'native_exit_dialog'),
  partsOf,
};

export function MaxExitDialog(props: ExitDialogProps<MaxPreloadedNative>) {
  return <ExitSheet {...props} ads={exitAds} />;
}

/** MAX fills the parts itself; here they only get their places. */
function partsOf(ad: MaxPreloadedNative, onClicked: () => void): AdParts {
  // Advertiser, call to action and icon become null when the ad came without them: with iconUrl
  // null, the card gets no icon part. The other parts are handed over whatever the ad holds.
  const { TitleView, AdvertiserView, BodyView, CallToActionView, IconView, MediaView, OptionsView } = maxAds;
  return {
    frame: (box) => <MaxBorrowedAdView {...box} ad={ad} onClicked={onClicked} />,
    headline: (look) => <TitleView {...look} />,
    advertiser: ad.advertiser === null ? null : (look) => <AdvertiserView {...look} />,
    body: (look) => <BodyView {...look} />,
    callToAction: ad.callToAction === null ? null : (look) => <CallToActionView {...look} />,
    icon: ad.iconUrl === null ? null : ({ testID, ...style }) => <IconView style={style} testID={testID} />,
    media: (box) => <MediaView {...box} />,
    options: (box) => <OptionsView {...box} />,
  };
}
