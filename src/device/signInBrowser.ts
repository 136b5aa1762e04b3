import { getCustomTabsSupportingBrowsersAsync, openAuthSessionAsync } from 'expo-web-browser';

/** The browsers that can be shown inside the app. */
export async function inAppBrowsers(): Promise<readonly string[]> {
  return (await getCustomTabsSupportingBrowsersAsync()).browserPackages;
}

/**
 * Shows a sign-in page until it sends the person back to `returnUri`, and answers the whole address. Null when the
 * browser was left; the address may then still arrive as a link.
 */
export async function openSignInBrowser(
  url: string,
  returnUri: string,
  browserPackage?: string,
): Promise<string | null> {
  const result = await openAuthSessionAsync(url, returnUri, { browserPackage });
  return result.type === 'success' ? result.url : null;
}
