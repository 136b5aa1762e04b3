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

// Heard before the page's text fields, which keep their keys to themselves. A dialog of the phone's own has its Escape.
document.addEventListener(
  'keydown',
  (event) => {
    const inPhoneDialog = event.target instanceof Element && event.target.closest('dialog');
    if (event.key === 'Escape' && !event.isComposing && !inPhoneDialog && offer()) event.preventDefault();
  },
  { capture: true },
);

export function onBackPress(listener: () => boolean): () => void {
  const own = () => listener();
  listeners.push(own);
  return () => {
    const place = listeners.indexOf(own);
    if (place >= 0) listeners.splice(place, 1);
  };
}
