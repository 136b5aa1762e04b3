import type { ComponentType, ReactNode } from 'react';

import { failureText } from '../ads/failureText';
import type { AdsHomeApp, AdSurface } from '../ads/placements';
import { logger } from '../core/logger';
import { asyncStore } from '../device/asyncStore';

export type AdsProviderProps = { app: AdsHomeApp; initialSurface?: AdSurface; children: ReactNode };

/** Gives the ads runtime of one network to the whole app. */
export type AdsProvider = ComponentType<AdsProviderProps>;

export type MaxPipelineModule = {
  startMaxPipeline(app: AdsHomeApp, startedAt: number, hooks: { onInitFailed(error: unknown): void }): void;
  /** Settles once no consent form of the pipeline is on screen. */
  maxConsentFormClosed(): Promise<void>;
};

/** What a build offers that can show its ads through AppLovin MAX. Its parts load only when they are wanted. */
export type MaxMediatorRegistration = {
  app: AdsHomeApp;
  available(): boolean;
  loadProvider(): Promise<AdsProvider>;
  loadPipeline(): Promise<MaxPipelineModule>;
};

let registration: MaxMediatorRegistration | null = null;
let taken = false;

/** Must come before the ads gate loads: the choice is made there, once. */
export function registerMaxMediator(offer: MaxMediatorRegistration): void {
  if (taken) {
    logger.error('ADS', 'AppLovin MAX registered after the ads gate decided; this process stays on AdMob');
    return;
  }
  registration = offer;
}

export function takeMaxMediator(): MaxMediatorRegistration | null {
  taken = true;
  return registration;
}

const fallbackKey = (app: AdsHomeApp) => `ads.mediator.fallback.v1.${app}`;

/** Sends the next cold start to AdMob, after MAX failed when it was too late to change. */
export async function markMediatorFallback(app: AdsHomeApp): Promise<void> {
  try {
    await asyncStore.setItem(fallbackKey(app), '1');
  } catch (error) {
    logger.warn('ADS', 'mediator fallback not stored', { app, err: failureText(error) });
  }
}

/** True once after `markMediatorFallback`. */
export async function takeMediatorFallback(app: AdsHomeApp): Promise<boolean> {
  try {
    if ((await asyncStore.getItem(fallbackKey(app))) === null) return false;
    await asyncStore.removeItem(fallbackKey(app));
    return true;
  } catch (error) {
    logger.warn('ADS', 'mediator fallback unreadable; the switchboard decides', {
      app,
      err: failureText(error),
    });
    return false;
  }
}
