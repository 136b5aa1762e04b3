import type { LocaleCode } from '../i18n/locales';
import { WatchlistPane } from './watchlist/WatchlistPane';

/** The member's own lists, each on a page of its own. */

type PaneScreenProps = { locale: LocaleCode; enabled?: boolean };

export function WatchlistScreen({ locale, enabled = true }: PaneScreenProps) {
  return <WatchlistPane locale={locale} enabled={enabled} />;
}
