/** Much-used names in one place, for code outside this app. Our own modules import each from its home. */

export { AuthModal } from '../auth/AuthModal';
export { AuthPage } from '../auth/AuthPage';
export { AuthProvider } from '../auth/AuthProvider';
export {
  getForcedActionUrl,
  handleApiCatchError,
  route2FAError,
  routeEmailRequestError,
  routeVerifyError,
} from '../auth/formErrors';
export { AcceptTermsScreen } from '../auth/gates/AcceptTermsScreen';
export { AccountSuspendedScreen } from '../auth/gates/AccountSuspendedScreen';
export { ChangePasswordScreen } from '../auth/gates/ChangePasswordScreen';
export { DeletionStatusScreen } from '../auth/gates/DeletionStatusScreen';
export { IpBlockedScreen } from '../auth/gates/IpBlockedScreen';
export { VerifyEmailScreen } from '../auth/gates/VerifyEmailScreen';
export { setNativeRedirectUri } from '../auth/oauth/redirectUri';
export { useOAuthCallback } from '../auth/oauth/useOAuthCallback';
export { useRateLimit } from '../forms/useRateLimit';
export { CreditsScreen } from '../catalogue/credits/CreditsScreen';
export {
  CATALOG_EXPLORE_LIMIT_DEFAULT,
  CATALOG_EXPLORE_LIMIT_MAX,
  CATALOG_SEARCH_PERSON_PAGE_SIZE,
  CATALOG_SEARCH_QUERY_MAX_LENGTH,
  CATALOG_SEARCH_QUERY_MIN_LENGTH,
  CATALOG_SEARCH_TITLE_PAGE_SIZE,
  CATALOG_TYPEAHEAD_QUERY_MAX_LENGTH,
  exploreCatalog,
  isSendableSearchQuery,
  listCatalogMoods,
  searchCatalog,
  suggestCatalogSearch,
  surpriseCatalog,
} from '../titles/discovery/discovery';
export { EpisodesScreen } from '../catalogue/episodes/EpisodesScreen';
export {
  appendCatalogFacets,
  CATALOG_EXPLORE_FACETS,
  CATALOG_EXPLORE_SORTS,
  CATALOG_FACET_ORDER,
  CATALOG_MULTI_VALUE_FACETS,
  CATALOG_SEARCH_FACETS,
  CATALOG_SURPRISE_FACETS,
  decodeCatalogFacets,
  encodeCatalogFacets,
  isCatalogExploreSort,
  isEmptyFacetState,
  isWellFormedMinRating,
  isWellFormedValue,
  relaxFacetToStateKey,
  toggleCatalogFacetValue,
} from '../titles/discovery/facets';
export { parseCatalogLinkSet, parseLinkHeader } from '../titles/linkHeader';
export {
  CATALOG_ROUTE_SEGMENTS,
  catalogRecordRoute,
  catalogRedirectTarget,
  catalogShareUrl,
  inboundUrlFromNotification,
  parseCatalogDeepLink,
  resolveInboundUrl,
} from '../titles/links';
export { CatalogPersonScreen } from '../catalogue/people/CatalogPersonScreen';
export { CatalogRemovedScreen } from '../chrome/screen/NotFoundCard';
export {
  CATALOG_API_BASE_URL,
  fetchCatalogCredits,
  fetchCatalogEpisodes,
  fetchCatalogPerson,
  fetchCatalogRecord,
  fetchCatalogSeasons,
} from '../titles/records';
export { useNotice } from '../chrome/sheets/notice';
export { TitleCollectionsScreen } from '../collections/TitleCollectionsScreen';
export {
  registerOnAccountSuspended,
  registerOnForcedAction,
  registerOnIpBlocked,
  registerOnUnauthorized,
  resetAccountSuspendedGuard,
  resetForcedActionGuard,
  resetIpBlockedGuard,
  resetUnauthorizedGuard,
} from '../core/api/accessGuards';
export {
  api,
  API_BASE_URL,
  apiDelete,
  apiGet,
  apiPatch,
  apiPost,
  apiPut,
  apiWithResponse,
  setClientLocale,
} from '../core/api/apiClient';
export { useAuth } from '../core/session/authContext';
export {
  CATALOG_PUBLIC_ID_PATTERN,
  CATALOG_UUID_PATTERN,
  isBareCatalogPublicId,
  toBareCatalogRef,
} from '../core/catalogRefs';
export { CATALOG_REF_VECTORS, vectorsChecksum } from '../core/catalogRefVectors';
export {
  ACCOUNT_SUSPENDED_CODE,
  ALREADY_SET_ERROR_CODES,
  ApiError,
  errorMessage,
  FORCED_ACTION_CODES,
  IP_BLOCKED_CODE,
  isAbortError,
  isAccountSuspendedError,
  isIpBlockedError,
  isPendingDeletion,
  isTransientFailure,
  NetworkError,
  USERNAME_ERROR_CODES,
} from '../core/errors';
export { logger } from '../core/logger';
export {
  extractTwoFactorChallenge,
  hasAnyRole,
  hasPermission,
  hasRole,
  isTwoFactorRequired,
} from '../core/session/member';
export { redact } from '../core/reporting/redaction';
export { FORCED_ACTION_ROUTES, forcedActionTarget, localePath, ROUTES } from '../core/routes/routePaths';
export {
  API_ORIGIN as sessionCookieOrigin,
  clearSession,
  hasEverAuthenticated,
  hasSession,
  ready as awaitSessionReady,
  SESSION_COOKIE_NAME,
} from '../core/session/sessionCookie';
export { markInAppSite, SITE_ORIGIN } from '../core/routes/webOrigins';
export { AsyncBoundary } from '../design/AsyncBoundary';
export {
  ArrowBackIcon,
  BellIcon,
  ChevronBackIcon,
  ChevronDownIcon,
  ChevronForwardIcon,
  ClockIcon,
  CollapseIcon,
  ExpandIcon,
  EyeOffIcon,
  GlobeIcon,
  ICON_FONTS,
  LibraryIcon,
  LinkIcon,
  LockIcon,
  PauseIcon,
  PlayIcon,
  SparklesIcon,
  VolumeOffIcon,
  VolumeUpIcon,
} from '../design/icons';
export { actionFill, actionLabel } from '../design/sharedStyles';
export { ThemeProvider, useTheme } from '../design/theme/ThemeProvider';
export { colorsFor, Palette, THEME_CONFIG } from '../design/theme/palettes';
export { FontSize, Radius, Spacing } from '../design/theme/tokens';
export { ToastProvider, useToast } from '../design/toast/ToastProvider';
export { CatalogExploreScreen } from '../explore/ExploreScreen';
export { CatalogSearchScreen } from '../explore/search/CatalogSearchScreen';
export { applyDirectionForLocale, isLayoutRTL, switchLocaleWithReload } from '../i18n/layoutDirection';
export {
  clearPersistedLocale,
  deviceLocale,
  LOCALE_STORAGE_KEY,
  persistLocale,
  readPersistedLocale,
  resolveLocale,
  resolveLocaleSync,
} from '../i18n/localeResolution';
export {
  coerceLocale,
  DEFAULT_LOCALE,
  isRTL,
  isSupportedLocale,
  LOCALE_NAMES,
  localeConfigChecksum,
  normalizeLocale,
  RTL_LOCALES,
  SUPPORTED_LOCALES,
} from '../i18n/locales';
export { hasTranslation, t } from '../i18n/translate';
export { LocaleLink, useLocaleRouter } from '../navigation/localeRouter';
export { NotFoundScreen } from '../chrome/screen/NotFoundScreen';
export { useInboundLinks } from './inboundLinks';
export { NoticeProvider } from './notices/NoticeProvider';
export { AppTabs } from './tabs/AppTabs';

/**
 * Puts fixed words after a name: 'Lumora' gives 'Lumora mobile shell'. This is the one thing here
 * with a body of its own; the exports above only pass on what other modules define, so a change in
 * behaviour belongs in those modules, while removing or renaming a line here breaks whoever
 * imports that name from outside. Two names differ from those at home: `API_ORIGIN` leaves as
 * `sessionCookieOrigin`, and `ready` as `awaitSessionReady`. Whoever looks for their uses has to
 * search for both words.
 */
export function getMobileShellLabel(name: string): string {
  // The name goes in as it comes, neither trimmed nor checked, so an empty one leaves a text that
  // begins with a space. The words around it are English whatever the language of the app, because
  // nothing here asks `t`.
  return `${name} mobile shell`;
}
