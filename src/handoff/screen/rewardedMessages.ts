/*
 * Maps how a rewarded ad ended to a translated message, with one table for resets and one for the
 * bonus.
 */
import type { RewardedResetResult } from '../../ads/runtime';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

type Kind = RewardedResetResult['kind'];

/**
 * The Record type makes a new kind a compile error until it has a message here. A missing ad and a
 * failure share one text.
 */
const RESET_KEYS: Readonly<Record<Kind, string>> = {
  applied: 'ads.rewarded.applied',
  capped: 'ads.rewarded.capped',
  timeout: 'ads.rewarded.timeout',
  not_watched: 'ads.rewarded.notWatched',
  no_ad: 'ads.rewarded.unavailable',
  not_confirmed: 'ads.rewarded.notConfirmed',
  failed: 'ads.rewarded.unavailable',
};

/**
 * The spread has to come first, so that the two bonus texts replace the reset ones.
 */
const BONUS_KEYS: Readonly<Record<Kind, string>> = {
  ...RESET_KEYS,
  applied: 'ads.rewardedBonus.applied',
  capped: 'ads.rewardedBonus.capped',
};

/** How an ad for the day's downloads ended. */
export function rewardedResetMessage(locale: LocaleCode, result: RewardedResetResult): string {
  return t(locale, RESET_KEYS[result.kind]);
}

/** How an ad for one more download ended. */
export function rewardedBonusMessage(locale: LocaleCode, result: RewardedResetResult): string {
  return t(locale, BONUS_KEYS[result.kind]);
}
