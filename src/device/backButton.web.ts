import { phone } from './phone/phone';

declare global {
  interface Window {
    /** Not in every browser yet. */
    navigation?: { readonly canGoBack: boolean };
  }
}

const listeners: (() => boolean)[] = [];

function press(): void {
  if ([...listeners].reverse().some((listener) => listener())) return;
  // Nobody wanted it: one screen back, but never out of the app.
  if (window.navigation?.canGoBack ?? window.history.length > 1) window.history.back();
}

phone.on('back', press);
window.addEventListener('keydown', (event) => {
  if (event.key === 'Escape' && !event.defaultPrevented) press();
});

export function onBackPress(listener: () => boolean): () => void {
  const own = () => listener();
  listeners.push(own);
  return () => {
    const at = listeners.indexOf(own);
    if (at >= 0) listeners.splice(at, 1);
  };
}
