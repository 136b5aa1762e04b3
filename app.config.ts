import type { ExpoConfig } from 'expo/config';

const appPackage = process.env.EXPO_PUBLIC_APP_PACKAGE || 'com.tavorina.movieslumora';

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
  plugins: [['expo-router', { root: './src/routes', sitemap: false }]],
  experiments: { reactCompiler: true, typedRoutes: false },
};

export default config;
