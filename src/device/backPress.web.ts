import './phone/browserBack';
import { pressBackOnDialog } from './phone/dialog';
import './phone/doublePress';
import { phone } from './phone/phone';
import './phone/rowDrag';

const listeners: (() => boolean)[] = [];
const offer = () => [...listeners].reverse().some((listener) => listener());

// A press that nobody takes would close the app; here the phone would be gone with it, so it stays.
phone.on('back', () => pressBackOnDialog() || offer());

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

/** The simulated phone has no other place to be: its owner opens the app again at once. */
export function closeApp(): void {
  window.location.assign('/');
}
