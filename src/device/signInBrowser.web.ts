import { showPhoneDialog } from './phone/dialog';
import { receiveMessageOf } from './phone/inbox';
import { phone } from './phone/phone';

export async function inAppBrowsers(): Promise<readonly string[]> {
  return [];
}

/** The page's links back to the app end the visit. As on a phone, the app gets the address as a link, too. */
export function openSignInBrowser(url: string, returnUri: string): Promise<string | null> {
  phone.set({ startedApp: { link: url, extras: {} } });
  return new Promise((resolve) => {
    const comeBack = (address: string | null) => {
      phone.set({ startedApp: null });
      if (address !== null) phone.signal('link', address);
      resolve(address);
    };
    const page = document.createElement('iframe');
    page.title = 'Sign-in page';
    page.src = url;
    page.style.cssText = 'width:100%;height:min(420px,60vh);border:0;border-radius:12px;background:#fff';
    page.addEventListener('load', () => {
      for (const link of Array.from(page.contentDocument?.links ?? [])) {
        if (!link.href.startsWith(returnUri)) continue;
        link.addEventListener('click', (event) => {
          event.preventDefault();
          leave();
          comeBack(link.href);
          // A browser that follows the link does this by itself.
          if (link.ping) void fetch(link.ping, { method: 'POST' }).then(receiveMessageOf);
        });
      }
    });
    const leave = showPhoneDialog({
      testId: 'phone-browser',
      content: page,
      buttons: [{ label: 'Close', testId: 'phone-browser-close', onPress: () => comeBack(null) }],
      onDismiss: () => comeBack(null),
    });
  });
}
