import { openBrowserAsync } from 'expo-web-browser';
import { Linking } from 'react-native';

/** Shows a web page in the browser sheet over the app. */
export async function openInAppBrowser(url: string): Promise<void> {
  await openBrowserAsync(url);
}

/** Leaves the app for whichever one takes the link. */
export async function openLink(url: string): Promise<void> {
  await Linking.openURL(url);
}

export function canOpenLink(url: string): Promise<boolean> {
  return Linking.canOpenURL(url);
}
