import { useEffect, useRef, useState } from 'react';

import { breadcrumb, logger } from '../core/logger';
import type { AdsConfig } from './adsConfig';
import type { AdsHomeApp } from './placements';
import { afterMs, type Schedule } from './schedule';

/** On a phone with little memory the kinds of ads start one after the other. */
export const LOW_RAM_STAGGER_STEPS = ['interstitials', 'banner', 'exit_native'] as const;
export const LOW_RAM_STAGGER_GAP_MS = 1_500;

export type StaggerStep = (typeof LOW_RAM_STAGGER_STEPS)[number];

let emptyMoments = 0;

export function lowRamStaggerOn(app: AdsHomeApp, lowRam: boolean, config: AdsConfig): boolean {
  return app === 'lumora' && lowRam && config.lowRamStagger !== false;
}

/** Tells whether a step may start. Once `ready` held, the steps open by themselves. */
export function useStartStagger(
  on: boolean,
  ready: boolean,
  schedule: Schedule = afterMs,
): (step: StaggerStep) => boolean {
  const [stage, setStage] = useState(-1);
  const noted = useRef(false);
  if (on && ready && stage < 0) setStage(0);
  const started = stage >= 0;

  useEffect(() => {
    if (!on || !started) return undefined;
    if (!noted.current) {
      noted.current = true;
      breadcrumb('ADS', 'low-RAM start stagger', {
        steps: LOW_RAM_STAGGER_STEPS.length,
        gapMs: LOW_RAM_STAGGER_GAP_MS,
      });
    }
    const stops = LOW_RAM_STAGGER_STEPS.map((_, index) =>
      schedule(
        () => setStage((reached) => Math.max(reached, index + 1)),
        (index + 1) * LOW_RAM_STAGGER_GAP_MS,
      ),
    );
    return () => stops.forEach((stop) => stop());
  }, [on, started, schedule]);

  return (step) => !on || stage > LOW_RAM_STAGGER_STEPS.indexOf(step);
}

/** An ad was due, and only the stagger held it back. */
export function noteStaggerEmptyMoment(): void {
  emptyMoments += 1;
  logger.trace('ADS', 'empty moment: interstitial (stagger)');
  breadcrumb('ADS', 'empty moment: interstitial (stagger)', { count: emptyMoments });
}
