/*
 * Gives the shared ad cards their demonstration content. `partsOf` turns an ad into parts that the
 * list card and the exit sheet lay out, and both take their look from the card. The ad object
 * holds no content, so its parts are the same for each one.
 */
import { Text, View } from 'react-native';

import type { NativeAd } from '../../ads/runtime';
import { Pressable } from '../../design/Pressable';
import type { AdParts } from '../cards/adParts';
import { ExitSheet } from '../cards/ExitSheet';
import { ListAdCard } from '../cards/ListAdCard';
import type { ExitDialogProps, ListAdProps } from '../network';
import { AdPicture } from './demoParts';
import { loadDemoAd } from './supply';

/**
 * Rejects when the simulated supply does, so callers meet the same failures as with a banner.
 * There is nothing to free, hence the empty `destroy`.
 */
export async function loadDemoNative(): Promise<NativeAd> {
  await loadDemoAd();
  return { mediaContent: true, destroy: () => {} };
}

const partsOf = (_ad: NativeAd, onClicked: () => void): AdParts => ({
  // The frame takes the press for the whole card.
  frame: (box) => <Pressable onPress={onClicked} {...box} />,
  headline: (look) => <Text {...look}>Your message here</Text>,
  advertiser: (look) => <Text {...look}>Demonstration network</Text>,
  body: (look) => <Text {...look}>The demonstration network holds this place for an ad.</Text>,
  callToAction: (look) => <Text {...look}>Learn more</Text>,
  // The test id goes on the wrapper, and the remaining box values become the picture's style.
  icon: ({ testID, ...style }) => (
    <View testID={testID}>
      <AdPicture style={style} />
    </View>
  ),
  media: ({ style }) => <AdPicture style={style} />,
});

export function DemoListAd({ ad, onClicked, ...card }: ListAdProps) {
  return <ListAdCard {...card} parts={partsOf(ad, onClicked)} />;
}

const exitAds = { name: 'demonstration ad', load: loadDemoNative, partsOf };

export function DemoExitDialog(props: ExitDialogProps) {
  return <ExitSheet {...props} ads={exitAds} />;
}
