/*
 * Holds the rules for which item styles an app may use, as pure functions of the app. Default,
 * lock and coercion have to agree with allowedItemStyles, so a new style touches them together.
 */
import { HOME_APP_SERAVIN_TO, isFullHomeApp, type HomeApp } from '../../core/app/homeApps';

export type ItemStyle = 'poster' | 'card';
export const ITEM_STYLES: readonly ItemStyle[] = ['poster', 'card'];
const CARD_ONLY: readonly ItemStyle[] = ['card'];

export function allowedItemStyles(app: HomeApp): readonly ItemStyle[] {
  return isFullHomeApp(app) ? ITEM_STYLES : CARD_ONLY;
}

export function defaultItemStyle(app: HomeApp): ItemStyle {
  return isFullHomeApp(app) ? 'poster' : 'card';
}

export function isItemStyleLocked(app: HomeApp): boolean {
  return allowedItemStyles(app).length <= 1;
}

/**
 * Unknown text, null and a style the app does not allow all become the default: "list" gives
 * "poster" in a full home app and "card" elsewhere.
 */
export function coerceItemStyle(value: unknown, app: HomeApp): ItemStyle {
  return allowedItemStyles(app).find((style) => style === value) ?? defaultItemStyle(app);
}

export function isFeaturedBandConfigurable(app: HomeApp): boolean {
  return app === HOME_APP_SERAVIN_TO;
}
