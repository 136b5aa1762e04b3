import { catalogKindFromRef, isBareCatalogPublicId } from '../../core/catalogRefs';
import { logger } from '../../core/logger';
import { percentDecoded } from '../../core/percentDecode';
import type { AsyncStore } from '../../device/asyncStore';
import { stripIdentityPrefix } from '../../navigation/systemUrl';
import { LUMORA_TAB_DEEP_LINKS, qualifyTabDeepLink } from '../../navigation/tabDeepLinks';

export const INSTALL_REFERRER_CONSUMED_KEY = 'lumora.installReferrer.consumed';

const LOCALE = /^[a-z]{2,3}(-[A-Za-z]{2,4})?$/;
const UUID = /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i;

type Ways = {
  readReferrer: () => Promise<string | null>;
  /** The link that the app was opened with. */
  initialUrl: () => Promise<string | null>;
  storage: Pick<AsyncStore, 'getItem' | 'setItem'>;
  open: (href: string) => void;
};

/** Opens the page that somebody shared with a person who then installed the app: once for each install. */
export async function openInstallReferrerOnce({
  readReferrer,
  initialUrl,
  storage,
  open,
}: Ways): Promise<string | null> {
  try {
    if (await storage.getItem(INSTALL_REFERRER_CONSUMED_KEY)) return null;
    await storage.setItem(INSTALL_REFERRER_CONSUMED_KEY, '1');
    // A link that was pressed just now is newer than the one that led to the store.
    if ((await initialUrl()) !== null) return null;
    const path = installReferrerPath(await readReferrer());
    if (path === null) return null;
    const href = qualifyTabDeepLink(path, LUMORA_TAB_DEEP_LINKS);
    open(href);
    return href;
  } catch (error) {
    logger.warn('DeferredDeepLink', 'install referrer not read', error);
    return null;
  }
}

/** The shared page that a referrer like `utm_source=x&path=%2Fen%2Fmovie%2F…` names. */
export function installReferrerPath(referrer: string | null): string | null {
  const entry = referrer?.split('&').find((piece) => piece.startsWith('path='));
  const path = entry && percentDecoded(entry.slice('path='.length).replaceAll('+', ' '));
  return path ? validSharedPath(stripIdentityPrefix(path, { barePath: true })) : null;
}

/** Anybody can write a referrer, so only the pages that the app itself shares are opened. */
export function validSharedPath(path: string): string | null {
  if (!path.startsWith('/') || /[?#\s]/.test(path)) return null;
  const [locale = '', kind, id = '', post = '', ...deeper] = path.slice(1).split('/');
  if (!LOCALE.test(locale) || deeper.length > 0) return null;
  if (kind === 'community') return id === 'p' && UUID.test(post) ? path : null;
  if (path.split('/').length !== 4) return null;
  const isShared =
    kind === 'collections' ? UUID.test(id) : isBareCatalogPublicId(id) && catalogKindFromRef(id) === kind;
  return isShared ? path : null;
}
