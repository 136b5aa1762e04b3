import type { ExpoConfig } from 'expo/config';

const appPackage = process.env.EXPO_PUBLIC_APP_PACKAGE || 'com.tavorina.movieslumora';

/** What the phone's own settings offer as this app's language. */
const androidLanguages = 'en zh-CN zh-TW es pt-BR pt-PT hi ar ru ja de ko fr tr it vi th'.split(' ');

const config: ExpoConfig = {
  name: 'Lumora',
  slug: 'lumora',
  version: '1.0.0',
  scheme: appPackage,
  orientation: 'default',
  userInterfaceStyle: 'dark',
  platforms: ['android', 'web'],
  android: { package: appPackage, versionCode: 1 },
  web: { bundler: 'metro', output: 'single' },
  plugins: [
    ['expo-router', { root: './src/routes', sitemap: false }],
    ['expo-localization', { supportsRTL: true, supportedLocales: { android: androidLanguages } }],
  ],
  experiments: { reactCompiler: true, typedRoutes: false },
};

export default config;
