import 'tsx/cjs'; // lets this file import others in TypeScript

import type { ExpoConfig } from 'expo/config';

import { withErrorReporting } from './plugins/withErrorReporting';
import { withFontLicences } from './plugins/withFontLicences';
import { withFreshIntents } from './plugins/withFreshIntents';
import { withReleaseSigning } from './plugins/withReleaseSigning';
import { withShrinking } from './plugins/withShrinking';
import { withVisibleApps } from './plugins/withVisibleApps';
import { settings } from './src/core/app/settings';
import { SUPPORTED_LOCALES } from './src/i18n/locales';

const NIGHT = '#09090b';
const VERSION_CODE = 1;

/** APP_PACKAGE: the application id. The app answers to links under the same name. */
const appPackage = process.env.APP_PACKAGE || 'com.tavorina.movieslumora';

/** Android's name for a language where it differs from ours. */
const androidTags: Readonly<Record<string, string>> = { pt: 'pt-BR' };

/**
 * Pages of the web site that this app shows itself, by their paths after the language: shared ones, and mailed ones.
 * Each has its route; the browser keeps the others.
 */
const appPages = [
  'movie/.*',
  'series/.*',
  'season/.*',
  'episode/.*',
  'person/.*',
  'collections/.*',
  'u/.*',
  'community/p/.*',
  'community/activity',
  'community/bio',
  'community/faqs',
  'community/guidelines',
  'community/policies',
  'community/policies/.*',
  'community/rules',
  'community/search',
  'community/staff/requests',
  'community/statements',
  'community/you',
  'help',
  'help/.*',
  'notifications',
  'support/new',
  'support/tickets',
  'support/tickets/.*',
  'support/guest/.*',
  'sign-in',
];

const iconFonts = '@expo/vector-icons/build/vendor/react-native-vector-icons/Fonts';
/** Fonts in the package are there at once; loading them first would hold up each start. */
const fonts = [
  '@expo-google-fonts/geist/400Regular/Geist_400Regular.ttf',
  '@expo-google-fonts/geist/500Medium/Geist_500Medium.ttf',
  '@expo-google-fonts/geist/600SemiBold/Geist_600SemiBold.ttf',
  '@expo-google-fonts/geist/700Bold/Geist_700Bold.ttf',
  './assets/fonts/MaterialSymbols_400Regular.ttf',
  `${iconFonts}/MaterialIcons.ttf`,
  `${iconFonts}/Ionicons.ttf`,
];

const fontLicences = {
  Geist: '@expo-google-fonts/geist/LICENSE_FONT',
  MaterialSymbols: './assets/fonts/MaterialSymbols-LICENSE.txt',
};

/** GOOGLE_SERVICES_FILE: the `google-services.json` of the push service. Without it the app runs, without messages. */
const googleServicesFile = process.env.GOOGLE_SERVICES_FILE;

/** ADMOB_APP_ID: the app's name at Google AdMob. Without any, its SDK would end the app at the start; this is Google's sample. */
const admobAppId = process.env.ADMOB_APP_ID || 'ca-app-pub-3940256099942544~3347511713';

/** UPDATES_URL: where updates come from. */
const updatesUrl = process.env.UPDATES_URL;
/** UPDATES_CERTIFICATE: the PEM file of the key that updates must be signed with. */
const updatesCertificate = process.env.UPDATES_CERTIFICATE;
if (updatesUrl && !updatesCertificate) {
  throw new Error('UPDATES_CERTIFICATE is missing: the app takes only signed updates');
}

const config: ExpoConfig = {
  name: 'Lumora',
  slug: 'lumora',
  version: '1.0.0',
  runtimeVersion: { policy: 'appVersion' },
  scheme: appPackage,
  orientation: 'default',
  userInterfaceStyle: 'dark',
  backgroundColor: NIGHT,
  icon: './assets/images/icon.png',
  platforms: ['android', 'web'],
  android: {
    package: appPackage,
    versionCode: VERSION_CODE,
    ...(googleServicesFile && { googleServicesFile }),
    adaptiveIcon: {
      foregroundImage: './assets/images/icon-foreground.png',
      monochromeImage: './assets/images/icon-monochrome.png',
      backgroundColor: NIGHT,
    },
    // Packages bring them along. Photos come from the system's own picker, which needs none, and drawing over other
    // apps is only for the developer's own menu.
    blockedPermissions: [
      'READ_EXTERNAL_STORAGE',
      'WRITE_EXTERNAL_STORAGE',
      'READ_MEDIA_IMAGES',
      'SYSTEM_ALERT_WINDOW',
    ].map((name) => `android.permission.${name}`),
    // The stack of screens can't show the one below during the gesture yet.
    predictiveBackGestureEnabled: false,
    intentFilters: [
      {
        action: 'VIEW',
        autoVerify: true,
        category: ['BROWSABLE', 'DEFAULT'],
        data: appPages.flatMap(webLinks),
      },
    ],
  },
  web: { bundler: 'metro', output: 'single', favicon: './assets/images/favicon.png' },
  updates: updatesUrl
    ? {
        url: updatesUrl,
        // The app looks for updates itself, when a reload disturbs nobody.
        checkAutomatically: 'NEVER',
        codeSigningCertificate: updatesCertificate,
        codeSigningMetadata: { keyid: 'main', alg: 'rsa-v1_5-sha256' },
      }
    : { enabled: false },
  plugins: [
    ['expo-router', { root: './src/routes', sitemap: false }],
    ['expo-font', { android: { fonts } }],
    // Brings backup rules with it: what names this phone must not come to another one.
    'expo-secure-store',
    // Photos are only chosen, never taken.
    ['expo-image-picker', { cameraPermission: false, microphonePermission: false }],
    [
      'expo-notifications',
      // Android draws the shape alone, in white.
      { icon: './assets/images/notification.png', color: NIGHT, defaultChannel: 'default' },
    ],
    [
      'react-native-google-mobile-ads',
      // Nothing is measured before a person has allowed it. The second id is never used: the plugin only asks for it.
      { androidAppId: admobAppId, iosAppId: admobAppId, delayAppMeasurementInit: true },
    ],
    [
      'expo-splash-screen',
      { image: './assets/images/brand-mark.png', imageWidth: 96, backgroundColor: NIGHT },
    ],
    [
      'expo-localization',
      {
        supportsRTL: true,
        supportedLocales: { android: SUPPORTED_LOCALES.map((code) => androidTags[code] ?? code) },
      },
    ],
  ],
  // The browser run can't read the Android part.
  extra: { appPackage, versionCode: String(VERSION_CODE) },
  experiments: { reactCompiler: true, typedRoutes: false },
};

/** Links may carry a number before the language. */
function webLinks(page: string) {
  const hosts = new Set([settings.webOrigin, settings.shareOrigin].map((origin) => new URL(origin).host));
  return [...hosts].flatMap((host) =>
    ['/.*/', '/.*/.*/'].map((start) => ({ scheme: 'https', host, pathPattern: start + page })),
  );
}

const reporting = withErrorReporting(config, { address: settings.errorReportDsn });
const release = withShrinking(withReleaseSigning(withFontLicences(reporting, fontLicences)));
export default withVisibleApps(withFreshIntents(release), {
  packages: [
    'com.dv.adm',
    'com.dv.adm.pay',
    'idm.internet.download.manager.plus',
    'idm.internet.download.manager',
    'idm.internet.download.manager.adm.lite',
    settings.olderAppPackage,
  ],
  schemes: ['vnd.youtube', 'market'],
});
