/** AppLovin has ads only for phones. */
export const maxAds = undefined;
