/** Keeps the app's own logic current. No update service is asked yet. */
export function useSilentOtaFetch(): void {}
