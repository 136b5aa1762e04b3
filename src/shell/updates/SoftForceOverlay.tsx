import { useGlobalSearchParams, usePathname, useRouter } from 'expo-router';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import type { ForceUpdateRule } from '../../core/app/updateState';
import { localePath, ROUTES } from '../../core/routes/routePaths';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { ForceUpdateScreen } from './ForceUpdateScreen';

/** Only the sister app with downloads of its own leaves them open while it asks for an update. */
export function hasSoftForce(app: string): boolean {
  return app === 'tavorin';
}

export function isSoftForceAllowed(app: string, path: string, parameters: Record<string, unknown>): boolean {
  if (!hasSoftForce(app)) return false;
  const [first, second, ...more] = path.split('/').filter(Boolean).slice(1);
  if (second === undefined || more.length > 0) return false;
  if (first === 'library') return second === 'downloads';
  return first === 'watch' && typeof parameters.local === 'string' && parameters.local !== '';
}

export function SoftForceOverlay({
  app,
  locale,
  rule,
  onCoveringChange,
}: {
  app: string;
  locale: LocaleCode;
  rule: ForceUpdateRule;
  onCoveringChange: (covering: boolean) => void;
}) {
  const router = useRouter();
  const allowed = isSoftForceAllowed(app, usePathname(), useGlobalSearchParams());
  useEffect(() => {
    onCoveringChange(!allowed);
    return () => onCoveringChange(false);
  }, [allowed, onCoveringChange]);

  if (allowed) return null;
  return (
    <View style={StyleSheet.absoluteFill}>
      <ForceUpdateScreen
        locale={locale}
        rule={rule}
        door={{
          label: t(locale, 'notice.update.softForce.openDownloads'),
          onPress: () => router.navigate(localePath(locale, ROUTES.LIBRARY_DOWNLOADS)),
        }}
      />
    </View>
  );
}
