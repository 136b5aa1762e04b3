/*
 * Keeps two display choices, the item style and the featured band switch, in the device's async
 * store and offers them to React. The hooks read them in an effect, so a first draw uses the app's
 * defaults, and ready turns true once the read has settled. ItemStyleProvider lays the choice made
 * since it mounted over the stored one and shares the result by context. A store failure ends in a
 * logged warning, not in a rejected promise.
 */
import { createContext, use, useEffect, useState, type ReactNode } from 'react';

import type { HomeApp } from '../../core/app/homeApps';
import { logger } from '../../core/logger';
import { asyncStore } from '../../device/asyncStore';
import {
  isFeaturedBandConfigurable,
  allowedItemStyles,
  coerceItemStyle,
  defaultItemStyle,
  isItemStyleLocked,
  type ItemStyle,
} from './itemStyles';

/**
 * Neither key names the app, so a value saved under one app can be read under another; that is why
 * reading coerces it again.
 */
const ITEM_STYLE_KEY = 'tavorin:display:item-style';
const FEATURED_BAND_KEY = 'tavorin:display:featured-band';

export type DisplayPreferences = { itemStyle: ItemStyle; featuredBandEnabled: boolean };

export async function readDisplayPreferences(app: HomeApp): Promise<DisplayPreferences> {
  try {
    const [style, band] = await Promise.all([
      asyncStore.getItem(ITEM_STYLE_KEY),
      asyncStore.getItem(FEATURED_BAND_KEY),
    ]);
    // Only the exact text "off" hides the band, so a store with nothing in it yet means on. Where
    // the band cannot be configured, the stored value is ignored and the band stays on.
    return {
      itemStyle: coerceItemStyle(style, app),
      featuredBandEnabled: !isFeaturedBandConfigurable(app) || band !== 'off',
    };
  } catch (error) {
    logger.warn('DisplayPreferences', 'preferences unreadable; defaults used', { error });
    return { itemStyle: defaultItemStyle(app), featuredBandEnabled: true };
  }
}

export async function writeItemStyle(app: HomeApp, style: ItemStyle): Promise<void> {
  try {
    // Coerced before saving: "poster" for an app that allows cards alone is stored as "card".
    await asyncStore.setItem(ITEM_STYLE_KEY, coerceItemStyle(style, app));
  } catch (error) {
    logger.warn('DisplayPreferences', 'item style not persisted', { error });
  }
}

export async function writeFeaturedBandEnabled(app: HomeApp, enabled: boolean): Promise<void> {
  if (!isFeaturedBandConfigurable(app)) return;
  try {
    await asyncStore.setItem(FEATURED_BAND_KEY, enabled ? 'on' : 'off');
  } catch (error) {
    logger.warn('DisplayPreferences', 'featured band not persisted', { error });
  }
}

/** What `pick` makes of the stored preferences; `first` until the store has answered. */
function usePreferences<T>(app: HomeApp, first: T, pick: (prefs: DisplayPreferences) => T): T {
  // useState takes first on mount only, so after a change of app the earlier pick stays until the
  // new read answers.
  const [picked, setPicked] = useState(first);
  useEffect(() => {
    // The cleanup clears this flag, so a slow read for an earlier app, or for an unmounted
    // component, cannot overwrite newer state.
    let current = true;
    void readDisplayPreferences(app).then((prefs) => current && setPicked(pick(prefs)));
    return () => {
      current = false;
    };
  }, [app, pick]);
  return picked;
}

const asReady = (prefs: DisplayPreferences) => ({ prefs, ready: true });
const featuredBandOf = ({ featuredBandEnabled }: DisplayPreferences) => featuredBandEnabled;

export function useDisplayPreferences(app: HomeApp): { prefs: DisplayPreferences; ready: boolean } {
  const prefs = { itemStyle: defaultItemStyle(app), featuredBandEnabled: true };
  return usePreferences(app, { prefs, ready: false }, asReady);
}

/** Whether the person wants the featured band: home draws again for this alone. */
export function useFeaturedBand(app: HomeApp): boolean {
  return usePreferences(app, true, featuredBandOf);
}

export type ItemStyleContextValue = {
  itemStyle: ItemStyle;
  ready: boolean;
  setItemStyle: (style: ItemStyle) => Promise<void>;
  locked: boolean;
  allowed: readonly ItemStyle[];
};

/**
 * Outside a provider the style is a locked card and the setter does nothing.
 */
export const ItemStyleContext = createContext<ItemStyleContextValue>({
  itemStyle: 'card',
  ready: false,
  setItemStyle: async () => {},
  locked: true,
  allowed: ['card'],
});

export function ItemStyleProvider({ app, children }: { app: HomeApp; children: ReactNode }) {
  const { prefs, ready } = useDisplayPreferences(app);
  const [chosen, setChosen] = useState<ItemStyle | null>(null);
  const allowed = allowedItemStyles(app);
  const value: ItemStyleContextValue = {
    itemStyle: chosen !== null && allowed.includes(chosen) ? chosen : prefs.itemStyle,
    ready,
    // The new style shows at once, without waiting for the write, and stays for as long as the
    // provider is mounted even if saving fails.
    setItemStyle(style) {
      setChosen(style);
      return writeItemStyle(app, style);
    },
    locked: isItemStyleLocked(app),
    allowed,
  };
  return <ItemStyleContext value={value}>{children}</ItemStyleContext>;
}

export function useItemStyle(): ItemStyleContextValue {
  return use(ItemStyleContext);
}
