/*
 * Gives the components below it one theme: the mode, its colours and a way to choose another. It
 * starts with the app's default and takes over the stored preference once that is read; a new
 * choice shows at once and is stored afterwards. Where the app's theme is not configurable,
 * storage is neither read nor written.
 */
import { createContext, use, useEffect, useMemo, useRef, useState, type ReactNode } from 'react';
import { useColorScheme } from 'react-native';

import type { AppId } from '../../core/app/appId';
import { logger } from '../../core/logger';
import { asyncStore } from '../../device/asyncStore';
import { colorsFor, THEME_CONFIG, type ThemeColors, type ThemeMode } from './palettes';

export type ThemePreference = ThemeMode | 'auto';

export type AppTheme = {
  mode: ThemeMode;
  colors: ThemeColors;
  preference: ThemePreference;
  configurable: boolean;
  app: AppId;
  setPreference: (preference: ThemePreference) => void;
};

/**
 * Under another key the read would find nothing, and people would be back at the default.
 */
const STORAGE_KEY = 'tavorin.theme';

const ThemeContext = createContext<AppTheme | null>(null);

export function useOptionalTheme(): AppTheme | null {
  return use(ThemeContext);
}

export function useTheme(): AppTheme {
  const theme = use(ThemeContext);
  if (!theme) throw new Error('useTheme must be used inside <ThemeProvider>');
  return theme;
}

export function ThemeProvider({ app, children }: { app: AppId; children: ReactNode }) {
  const { defaultMode, themeConfigurable: configurable, brand } = THEME_CONFIG[app];
  const [preference, setStoredPreference] = useState<ThemePreference>(defaultMode);
  // A ref, because the pending read must see a choice made after its effect began; a state value
  // would be the old one.
  const chosen = useRef(false);
  const system = useColorScheme();

  useEffect(() => {
    if (!configurable) return;
    let shown = true;
    asyncStore.getItem(STORAGE_KEY).then(
      (stored) => {
        // A choice made while the read was under way is the newer one.
        if (shown && !chosen.current && isPreference(stored)) setStoredPreference(stored);
      },
      (error) => logger.warn('theme', 'could not read the stored theme preference', error),
    );
    return () => {
      shown = false;
    };
  }, [configurable]);

  // A fixed app ignores both the preference and the system.
  const mode = configurable ? modeOf(preference, system) : defaultMode;

  // Readers compare the theme by identity, so it may only change with what it says.
  const theme = useMemo(
    (): AppTheme => ({
      mode,
      colors: colorsFor(mode, brand),
      preference,
      configurable,
      app,
      setPreference(next) {
        if (!configurable) return;
        // Set before anything else, so a read that ends later cannot undo the choice. If the write
        // fails, the choice still holds until the provider is gone.
        chosen.current = true;
        setStoredPreference(next);
        asyncStore
          .setItem(STORAGE_KEY, next)
          .catch((error) => logger.warn('theme', 'could not persist the theme preference', error));
      },
    }),
    [mode, brand, preference, configurable, app],
  );

  return <ThemeContext value={theme}>{children}</ThemeContext>;
}

function modeOf(preference: ThemePreference, system: string | null | undefined): ThemeMode {
  if (preference !== 'auto') return preference;
  // Null and undefined, where the system names no scheme, give dark.
  return system === 'light' ? 'light' : 'dark';
}

/**
 * Storage may return any string; an unknown one would pass through `modeOf` and find no palette.
 */
function isPreference(value: string | null): value is ThemePreference {
  return value === 'light' || value === 'dark' || value === 'auto';
}
