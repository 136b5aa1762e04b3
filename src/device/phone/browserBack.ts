import { pressBackOnDialog } from './dialog';
import { phone } from './phone';

let isReturning = false;

/**
 * The browser's own back button leaves the app in front, as the phone's does. By then it has moved the page below,
 * which returns before the router hears of it: so this has to listen first.
 */
function holdPageBelow(event: PopStateEvent): void {
  if (!phone.get().startedApp) {
    isReturning = false;
    return;
  }
  event.stopImmediatePropagation();
  isReturning = !isReturning;
  if (isReturning) history.forward();
  else pressBackOnDialog();
}

window.addEventListener('popstate', holdPageBelow, { capture: true });
