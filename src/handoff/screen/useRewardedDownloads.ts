import { useEffect, useRef, useState } from 'react';

import { useAds } from '../../ads/AdsRuntimeProvider';
import type { RewardedKind } from '../../ads/placements';
import { useAuth } from '../../core/session/authContext';
import { useToast } from '../../design/toast/ToastProvider';
import type { LocaleCode } from '../../i18n/locales';
import { rewardedBonusMessage, rewardedResetMessage } from './rewardedMessages';

/** An ad may be confirmed after its request gave up; only the newest one's late news counts. */
export class LateResets {
  private token: AbortController | null = null;

  next(): AbortSignal {
    this.abort();
    this.token = new AbortController();
    return this.token.signal;
  }

  abort(): void {
    this.token?.abort();
    this.token = null;
  }
}

/** Ads that give back the day's downloads, or add one, on one hand-off screen. */
export function useRewardedDownloads(locale: LocaleCode) {
  const ads = useAds();
  const toast = useToast();
  const { status } = useAuth();
  const [late] = useState(() => new LateResets());
  const offered = useRef(new Set<RewardedKind>());
  useEffect(() => () => late.abort(), [late, status]);

  /** Counts an offer once on each screen, and has its ad loaded before anybody asks for it. */
  const prepare = (kind: RewardedKind) => {
    if (!offered.current.has(kind)) {
      offered.current.add(kind);
      ads.noteRewardedOffer?.(kind);
    }
    ads.prepareRewardedReset?.(kind);
  };

  const watchForReset = async (onApplied: () => void) => {
    const onLateApplied = () => {
      toast.show(rewardedResetMessage(locale, { kind: 'applied' }));
      onApplied();
    };
    const result = await ads.requestRewardedReset('DOWNLOAD', { signal: late.next(), onLateApplied });
    toast.show(rewardedResetMessage(locale, result));
    if (result.kind === 'applied') onApplied();
  };

  const watchForBonus = async (onApplied: () => void) => {
    const result = await ads.requestRewardedReset('DOWNLOAD_BONUS');
    const applied = result.kind === 'applied';
    toast.show(rewardedBonusMessage(locale, result), { tone: applied ? 'success' : 'info' });
    if (applied) onApplied();
  };

  return {
    bonusReady: ads.rewardedBonusReady,
    prepareRewarded: () => prepare('DOWNLOAD'),
    prepareBonus: () => prepare('DOWNLOAD_BONUS'),
    watchForReset,
    watchForBonus,
  };
}
