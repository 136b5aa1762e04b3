import { allowScreenCaptureAsync, preventScreenCaptureAsync } from 'expo-screen-capture';

/** Keeps the window out of screenshots and recordings while at least one key asks for it. */
export function blockScreenCapture(key: string): Promise<void> {
  return preventScreenCaptureAsync(key);
}

export function releaseScreenCapture(key: string): Promise<void> {
  return allowScreenCaptureAsync(key);
}
