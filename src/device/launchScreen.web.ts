import type { LaunchScreen } from './launchScreen';

const STYLE = {
  cover:
    'position:fixed;inset:0;z-index:10;display:flex;flex-direction:column;align-items:center;justify-content:center;' +
    'gap:24px;background:#09090b;color:#a1a1aa;font:14px/20px system-ui,sans-serif;transition:opacity .2s',
  ring: 'width:32px;height:32px;border-radius:50%;border:3px solid #27272a;border-top-color:#fafafa',
};

const cover = document.createElement('div');
const ring = document.createElement('div');
const label = document.createElement('div');
cover.dataset.testid = 'launch-screen';
cover.style.cssText = STYLE.cover;
ring.style.cssText = STYLE.ring;
ring.animate({ transform: ['rotate(0)', 'rotate(360deg)'] }, { duration: 900, iterations: Infinity });
cover.append(ring, label);

/** What comes in front of a phone's launch screen has to get past this one, which lies over the whole page. */
const stepAside = (aside: boolean) => cover.style.setProperty('display', aside ? 'none' : 'flex');

export const launchScreen: LaunchScreen | null = {
  attach() {
    document.body.append(cover);
    return performance.now();
  },
  hide() {
    cover.style.opacity = '0';
    cover.style.pointerEvents = 'none';
    setTimeout(() => cover.remove(), 200);
  },
  setLabels(pleaseWait) {
    label.textContent = pleaseWait;
  },
  adPending: () => stepAside(true),
  consentOpen: stepAside,
};
