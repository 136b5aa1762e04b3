import { BackHandler } from 'react-native';

/**
 * Offers each press of the phone's back button, to the latest listener first; true takes it. While a window of its own
 * is open (`ModalWindow`), the presses go there.
 */
export function onBackPress(listener: () => boolean): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', listener);
  return () => subscription.remove();
}

export function closeApp(): void {
  BackHandler.exitApp();
}
