import { MY_LIST_PATHS } from '../core/routes/myListPaths';
import { localePath } from '../core/routes/routePaths';
import type { LocaleCode } from '../i18n/locales';
import { appRouter } from '../navigation/routerBinding';

/** Its page is gone: back to where the member came from, or to the collections that are left. */
export function leaveDeletedCollection(locale: LocaleCode): void {
  if (appRouter.canGoBack()) appRouter.back();
  else appRouter.replace(localePath(locale, MY_LIST_PATHS.collections));
}
