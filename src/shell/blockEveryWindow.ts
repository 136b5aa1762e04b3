import { breadcrumb } from '../core/logger';
import { fields, text } from '../core/narrow';
import { onAppActive } from '../device/appState';
import { blockScreenCapture, releaseScreenCapture } from '../device/screenCapture';

/** Never released while the process lives. */
const KEY = 'lumora-every-window';
const REASON_LENGTH = 120;

/** Keeps the whole app out of screenshots. A refusal is asked again each time the app comes back. */
export async function blockEveryWindow(
  complaint = 'the permanent screen-capture key did not reach the platform',
): Promise<void> {
  try {
    await blockScreenCapture(KEY);
  } catch (failure) {
    const reason = (text(fields(failure)?.message) ?? String(failure)).slice(0, REASON_LENGTH);
    breadcrumb('ui', complaint, { reason });
    const stop = onAppActive(async () => {
      stop();
      // A refused key counts as blocked until it is released; without that the next request would do nothing.
      await releaseScreenCapture(KEY).catch(() => undefined);
      await blockEveryWindow('the permanent screen-capture key was refused again');
    });
  }
}
