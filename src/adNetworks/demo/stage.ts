import { createStore } from '../../core/state/store';

export type StageAd = {
  kind: 'app_open' | 'interstitial' | 'rewarded';
  /** The ad is on screen. */
  opened: () => void;
  close: (earned: boolean) => void;
};

/** The full-screen ad on show; `DemoStage` draws it. */
export const stage = createStore<StageAd | null>(null);

/** Ends when the ad is closed, with whether it was watched to the end. */
export function putOnStage(kind: StageAd['kind'], opened: () => void = () => {}): Promise<boolean> {
  return new Promise((resolve) => {
    const ad: StageAd = {
      kind,
      opened,
      close(earned) {
        if (stage.get() !== ad) return;
        stage.set(null);
        resolve(earned);
      },
    };
    stage.get()?.close(false);
    stage.set(ad);
  });
}
