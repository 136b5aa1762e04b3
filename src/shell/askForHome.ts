import { HOME_APP_LUMORA } from '../core/app/homeApps';
import { logger } from '../core/logger';
import { initialLink } from '../device/incomingLink';
import { prepareOptionalModules } from '../device/optionalModules';
import { readHomeAhead } from '../home/feed/homeAhead';
import { resolveLocaleSync } from '../i18n/localeResolution';
import { isSupportedLocale } from '../i18n/locales';
import { pathOfSystemUrl } from '../navigation/systemUrl';

/** A start that leads home asks for it while the app's modules run: mostly it is there before the screens are. */
async function askForHome(): Promise<void> {
  const [link] = await Promise.all([initialLink(), prepareOptionalModules()]);
  const [language, ...page] = pathOfSystemUrl(link ?? '/')
    .split('/')
    .filter(Boolean);
  if (page.length > 0 || (language && !isSupportedLocale(language))) return;
  readHomeAhead({ app: HOME_APP_LUMORA, locale: resolveLocaleSync(language) });
}

// Its screen asks too, if nobody has.
askForHome().catch((error) => logger.debug('Home', 'could not be asked for ahead', error));
