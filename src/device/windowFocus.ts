import { AppState } from 'react-native';

/** The app's window gets the focus back, for example from an ad or a dialog of the system. */
export function onWindowFocus(listener: () => void): () => void {
  const subscription = AppState.addEventListener('focus', listener);
  return () => subscription.remove();
}

export function onWindowBlur(listener: () => void): () => void {
  const subscription = AppState.addEventListener('blur', listener);
  return () => subscription.remove();
}
