/*
 * Renders the banner in its host with false Google ads and plays native events to see what room
 * the registry sets aside.
 */
import '../../../tools/jest/falseGoogleAds';
import { fireEvent, render, waitFor } from '@testing-library/react-native';

import { InApp } from '../../../tools/jest/inApp';
import { createBannerRegistry } from '../../ads/bannerSlots';
import { BannerHost } from '../host/BannerHost';
import { AdmobBanner } from './AdmobBanner';

test('a banner takes no room before it has an ad, and is tried smaller when there is none', async () => {
  const registry = createBannerRegistry();
  registry.put({ id: 1, surface: 'home', bottom: 0, focused: true, focusSeq: 1 });
  const { UNSAFE_getByProps } = render(
    <InApp>
      <BannerHost
        registry={registry}
        network={{ Banner: AdmobBanner }}
        unitFor={() => 'ca-app-pub-1/banner'}
        onClicked={() => {}}
      />
    </InApp>,
  );
  // Looked up anew for each use, because a failure changes the props.
  const view = () => UNSAFE_getByProps({ manualImpressionsEnabled: false });
  const tell = (type: string, height?: number) =>
    fireEvent(view(), 'nativeEvent', { nativeEvent: { type, width: 400, height } });

  // A reported size alone reserves nothing: after 100 and a failure the band is still 0. Once an
  // ad of 60 has loaded it is 76, 16 more than the ad.
  tell('onSizeChange', 100);
  tell('onAdFailedToLoad');
  expect(view().props.sizeConfig.sizes).toEqual(['ANCHORED_ADAPTIVE_BANNER']);
  expect(registry.band().height).toBe(0);

  tell('onSizeChange', 60);
  tell('onAdLoaded', 60);
  await waitFor(() => expect(registry.band()).toEqual({ anchorId: 1, height: 76 }));
});
