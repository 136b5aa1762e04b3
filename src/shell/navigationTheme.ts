import { DarkTheme, DefaultTheme, type Theme } from 'expo-router';

import type { ThemeColors, ThemeMode } from '../design/theme/palettes';

/** What the router paints by itself, in the app's own background. */
export function navigationTheme(mode: ThemeMode, { background }: Pick<ThemeColors, 'background'>): Theme {
  const stock = mode === 'dark' ? DarkTheme : DefaultTheme;
  return { ...stock, colors: { ...stock.colors, background } };
}
