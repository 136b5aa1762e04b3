import type { LaunchScreen } from './launchScreen';

/** The page itself draws it, so that it stands before any script has come. */
const cover = document.getElementById('launch');
const label = cover?.querySelector('span');

/** What comes in front of a phone's launch screen has to get past this one, which lies over the whole page. */
const stepAside = (aside: boolean) => cover?.style.setProperty('display', aside ? 'none' : 'flex');

export const launchScreen: LaunchScreen | null = cover && {
  attach: () => performance.now(),
  hide() {
    cover.style.opacity = '0';
    cover.style.pointerEvents = 'none';
    setTimeout(() => cover.remove(), 200);
  },
  setLabels(pleaseWait) {
    if (label) label.textContent = pleaseWait;
  },
  adPending: () => stepAside(true),
  consentOpen: stepAside,
};
