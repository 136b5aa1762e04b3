/*
 * Mounts the ad host over the demonstration network and draws the stage for full-screen ads after
 * the app's children. `startAdsPipeline` starts the same pipeline object that the host reads.
 */
import type { AdsHomeApp } from '../../ads/placements';
import { AdsHost } from '../host/AdsHost';
import type { AdsProviderProps } from '../mediatorRegistry';
import { demoNetwork, demoPipeline } from './demoNetwork';
import { DemoStage } from './DemoStage';

export function DemoAdsProvider({ children, ...props }: AdsProviderProps) {
  return (
    <AdsHost {...props} network={demoNetwork} pipeline={demoPipeline}>
      {children}
      <DemoStage />
    </AdsHost>
  );
}

export function startAdsPipeline(app: AdsHomeApp, startedAt: number): void {
  demoPipeline.start(app, startedAt);
}
