import { createPreparation } from '../../host/preparation';
import type { AdNetwork } from '../network';
import { DemoBanner } from './DemoBanner';
import { DemoListAd } from './DemoListAd';
import { openDemoPool } from './demoPool';
import { openDemoReward } from './demoReward';
import { loadDemoAd } from './supply';

/** Plays an ad network with placeholders, so that the app's ads can be seen at work without one. */
export const demoNetwork: AdNetwork = {
  unitFor: (placement) => `demo/${placement}`,
  initialize: async () => {},
  openPool: async (order) => openDemoPool(order),
  async loadNative() {
    await loadDemoAd();
    return { hasMedia: true, destroy: () => {} };
  },
  openReward: openDemoReward,
  Banner: DemoBanner,
  ListAd: DemoListAd,
};

export const demoPreparation = createPreparation(demoNetwork);
