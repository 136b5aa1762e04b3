import { phone } from './phone/phone';

declare global {
  interface Window {
    /** Not in every browser yet. */
    navigation?: { readonly canGoBack: boolean };
  }
}

const listeners: (() => boolean)[] = [];
const offer = () => [...listeners].reverse().some((listener) => listener());

phone.on('back', () => {
  if (offer()) return;
  // A press that nobody takes leaves the screen, but never the page: the phone would be gone with it.
  if (window.navigation?.canGoBack ?? true) window.history.back();
});

document.addEventListener('keydown', (event) => {
  if (event.key === 'Escape' && !event.isComposing && offer()) event.preventDefault();
});

export function onBackPress(listener: () => boolean): () => void {
  const own = () => listener();
  listeners.push(own);
  return () => {
    const place = listeners.indexOf(own);
    if (place >= 0) listeners.splice(place, 1);
  };
}
