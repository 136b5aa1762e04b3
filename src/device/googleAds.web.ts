/** Google has ads of this kind only for phones. */
export const googleAds = undefined;
