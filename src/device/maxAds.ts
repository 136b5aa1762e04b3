import * as sdk from 'react-native-applovin-max';

/** AppLovin's ads SDK. A build may lack its native half, and this file then fails to load: ask `hasNativeModule` first. */
export const maxAds = sdk;
