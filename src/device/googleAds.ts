import * as sdk from 'react-native-google-mobile-ads';

export type GoogleNativeAd = sdk.NativeAd;

/** Google's ads SDK. A build may lack its native half, and this file then fails to load: ask `hasNativeModule` first. */
export const googleAds = sdk;
