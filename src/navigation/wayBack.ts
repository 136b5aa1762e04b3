import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { currentRestorableRoute } from './lastScreen';
import { returnTo } from './linkMoves';

/** For a message that comes after somebody has gone on: opens the screen that shows now. */
export function wayBack(locale: LocaleCode): { label: string; onPress: () => void } | undefined {
  const route = currentRestorableRoute();
  if (route === null) return undefined;
  return {
    label: t(locale, 'library.handoff.open'),
    onPress: () => returnTo(`/${locale}${route}`),
  };
}
