import { phone } from './phone/phone';

const listeners: (() => boolean)[] = [];
const offer = () => [...listeners].reverse().some((listener) => listener());

phone.on('back', () => {
  // As on a phone, a press that nobody takes leaves the page.
  if (!offer()) window.history.back();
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
