/**
 * Everything that differs between builds, in one place. Each value can be set by the environment variable named
 * beside it when the app is built; the README lists them.
 */
function setting(value: string | undefined, otherwise: string): string {
  return value?.trim() || otherwise;
}

/** EXPO_PUBLIC_API_ORIGIN: where the backend lives; the browser run talks to the origin that served it. */
const apiOrigin = setting(
  process.env.EXPO_PUBLIC_API_ORIGIN,
  typeof window !== 'undefined' && window.location?.origin
    ? window.location.origin
    : 'https://api.lumora.example',
);

export const settings = {
  apiOrigin,
  apiBaseUrl: `${apiOrigin}/api/v1`,
  /** EXPO_PUBLIC_APP_PACKAGE: the application id. */
  appPackage: setting(process.env.EXPO_PUBLIC_APP_PACKAGE, 'com.tavorina.movieslumora'),
  /** EXPO_PUBLIC_ERROR_REPORT_DSN: the address for error reports; none are sent without it. */
  errorReportDsn: setting(process.env.EXPO_PUBLIC_ERROR_REPORT_DSN, ''),
  /** EXPO_PUBLIC_WEB_ORIGIN: the product's web site, for share links and web pages. */
  webOrigin: setting(process.env.EXPO_PUBLIC_WEB_ORIGIN, 'https://lumora.example'),
};
