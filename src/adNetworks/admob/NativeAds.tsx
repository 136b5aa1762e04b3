/*
 * Loads Google's native ads and cuts each into parts that the shared cards can arrange. A card
 * calls a part with the look it wants and gets back a view that is wrapped in Google's marker for
 * that asset. The frame goes around all parts, ties them to the ad and listens for clicks. List
 * rows and the exit sheet use the same parts, and differ only in the card that places them.
 */
import { useEffect, useEffectEvent, type ReactElement, type ReactNode } from 'react';
import { Image, Text, type StyleProp, type ViewStyle } from 'react-native';

import { MEDIA_NATIVE_REQUEST } from '../../ads/placements';
import { googleAds, type GoogleNativeAd } from '../../device/googleAds';
import type { AdParts } from '../cards/adParts';
import { ExitSheet } from '../cards/ExitSheet';
import { ListAdCard } from '../cards/ListAdCard';
import type { ExitDialogProps, ListAdProps } from '../network';

export function loadAdmobNative(unitId: string, media = true): Promise<GoogleNativeAd> {
  return googleAds.NativeAd.createForAdRequest(unitId, media ? MEDIA_NATIVE_REQUEST : undefined);
}

export function NativeListAd({ ad, onClicked, ...card }: ListAdProps<GoogleNativeAd>) {
  return <ListAdCard {...card} parts={partsOf(ad, onClicked)} />;
}

const exitAds = { name: 'native ad', load: loadAdmobNative, partsOf };

export function ExitDialog(props: ExitDialogProps<GoogleNativeAd>) {
  return <ExitSheet {...props} ads={exitAds} />;
}

type Asset = 'headline' | 'advertiser' | 'body' | 'callToAction' | 'icon';

function partsOf(ad: GoogleNativeAd, onClicked: () => void): AdParts {
  // A text that is null or empty gives no part at all, so a card can leave out its place or put
  // something else there. The headline has no such check and is always drawn.
  const words = (type: Asset, text: string | null): AdParts['advertiser'] =>
    text ? (look) => asset(type, <Text {...look}>{text}</Text>) : null;
  const { icon } = ad;

  return {
    frame: (box) => <AdFrame {...box} ad={ad} onClicked={onClicked} />,
    headline: (look) => asset('headline', <Text {...look}>{ad.headline}</Text>),
    advertiser: words('advertiser', ad.advertiser),
    body: words('body', ad.body),
    callToAction: words('callToAction', ad.callToAction),
    icon:
      icon &&
      (({ testID, ...style }) =>
        asset('icon', <Image source={{ uri: icon.url }} style={style} testID={testID} />)),
    // `contain` shows the whole picture or video and leaves bare margins where its proportions
    // differ from the box.
    media: (box) => <googleAds.NativeMediaView {...box} resizeMode="contain" />,
  };
}

/** Tells Google which view shows that part of the ad. */
function asset(type: Asset, view: ReactElement): ReactElement {
  const { NativeAsset, NativeAssetType } = googleAds;
  const types = {
    headline: NativeAssetType.HEADLINE,
    advertiser: NativeAssetType.ADVERTISER,
    body: NativeAssetType.BODY,
    callToAction: NativeAssetType.CALL_TO_ACTION,
    icon: NativeAssetType.ICON,
  };
  return <NativeAsset assetType={types[type]}>{view}</NativeAsset>;
}

type FrameProps = {
  ad: GoogleNativeAd;
  onClicked: () => void;
  style: StyleProp<ViewStyle>;
  testID?: string;
  children: ReactNode;
};

function AdFrame({ ad, onClicked, ...view }: FrameProps) {
  // Calls the newest `onClicked`. A parent that passes a new function on each render therefore
  // causes no new subscription: the effect below depends on the ad alone.
  const clicked = useEffectEvent(onClicked);
  useEffect(() => {
    const listener = ad.addAdEventListener(googleAds.NativeAdEventType.CLICKED, () => clicked());
    // Without this, an ad that is drawn again in another frame would report one click twice.
    return () => listener.remove();
  }, [ad]);
  return <googleAds.NativeAdView {...view} nativeAd={ad} />;
}
