/*
 * Defines the colours of each brand in both modes, and the brand and first mode of each app. The
 * second brand copies the base palettes and replaces three accents, so a change to any other base
 * colour reaches both brands.
 */
import type { AppId } from '../../core/app/appId';

export type Brand = 'tavorin' | 'tavorina';
export type ThemeMode = 'dark' | 'light';

/**
 * No colour is optional, so a new one must be added to `dark` and `light` before this compiles.
 * `ripple` and `divider` carry their opacity in the last two digits: `1f` is 31 of 255, about 12
 * percent.
 */
export type ThemeColors = {
  background: string;
  surface: string;
  surfaceElevated: string;
  surfaceSelected: string;
  border: string;
  text: string;
  textSecondary: string;
  textMuted: string;
  accent: string;
  accentPressed: string;
  accentText: string;
  onAccent: string;
  danger: string;
  success: string;
  warning: string;
  successBright: string;
  successBrightText: string;
  ratingGold: string;
  ratingGreen: string;
  ripple: string;
  divider: string;
};

const dark: ThemeColors = {
  background: '#09090b',
  surface: '#111114',
  surfaceElevated: '#18181c',
  surfaceSelected: '#2e3135',
  border: '#27272a',
  text: '#fafafa',
  textSecondary: '#a1a1aa',
  textMuted: '#84848d',
  accent: '#3b82f6',
  accentPressed: '#2563eb',
  accentText: '#93c5fd',
  onAccent: '#ffffff',
  danger: '#ef4444',
  success: '#22c55e',
  warning: '#f59e0b',
  successBright: '#34d399',
  successBrightText: '#6ee7b7',
  ratingGold: '#fbbf24',
  ratingGreen: '#22c55e',
  ripple: '#ffffff1f',
  divider: '#ffffff29',
};

/**
 * `accentText` is darker than `accent` here but lighter in `dark`: it has to stand out from the
 * opposite background.
 */
const light: ThemeColors = {
  background: '#ffffff',
  surface: '#f9fafb',
  surfaceElevated: '#f3f4f6',
  surfaceSelected: '#e0e1e6',
  border: '#e5e7eb',
  text: '#111827',
  textSecondary: '#374151',
  textMuted: '#4b5563',
  accent: '#3b82f6',
  accentPressed: '#2563eb',
  accentText: '#1d4ed8',
  onAccent: '#ffffff',
  danger: '#b91c1c',
  success: '#166534',
  warning: '#92400e',
  successBright: '#059669',
  successBrightText: '#065f46',
  ratingGold: '#92400e',
  ratingGreen: '#166534',
  ripple: '#0000001f',
  divider: '#0000001f',
};

/**
 * The accents must follow the spread; placed before it, they would be overwritten by the base.
 */
export const BrandPalette: Readonly<Record<Brand, Readonly<Record<ThemeMode, ThemeColors>>>> = {
  tavorin: { dark, light },
  tavorina: {
    dark: { ...dark, accent: '#8b5cf6', accentPressed: '#7c3aed', accentText: '#c4b5fd' },
    light: { ...light, accent: '#6d28d9', accentPressed: '#5b21b6', accentText: '#6d28d9' },
  },
};

/**
 * Bound to one brand and does not follow the app.
 */
export const Palette = BrandPalette.tavorin;

/**
 * Where `themeConfigurable` is false, `defaultMode` is the final mode and not just the first.
 */
export const THEME_CONFIG: Readonly<
  Record<AppId, Readonly<{ defaultMode: ThemeMode; themeConfigurable: boolean; brand: Brand }>>
> = {
  tavorin: { defaultMode: 'dark', themeConfigurable: false, brand: 'tavorin' },
  lumora: { defaultMode: 'dark', themeConfigurable: false, brand: 'tavorin' },
  tavorina: { defaultMode: 'light', themeConfigurable: true, brand: 'tavorina' },
};

/**
 * Returns the table itself and no copy, so the same mode and brand give the same object each time.
 */
export function colorsFor(mode: ThemeMode, brand: Brand = 'tavorin'): ThemeColors {
  return BrandPalette[brand][mode];
}
