/*
 * Wires the demo network into the ads host. The component and startAdsPipeline use one
 * demoPreparation object, so what an early start sets going is what the host receives.
 */
import type { ReactNode } from 'react';

import { AdsHost } from '../../host/AdsHost';
import type { AdsHomeApp } from '../../placements';
import { demoNetwork, demoPreparation } from './demoNetwork';
import { DemoStage } from './DemoStage';

export function DemoAdsProvider({ app, children }: { app: AdsHomeApp; children: ReactNode }) {
  return (
    <AdsHost app={app} network={demoNetwork} preparation={demoPreparation}>
      {children}
      <DemoStage />
    </AdsHost>
  );
}

export function startAdsPipeline(app: AdsHomeApp, startedAt: number): void {
  demoPreparation.start(app, startedAt);
}
