import { suppressNextAdArrival } from '../ads/adGates';
import { runBrowseAd } from '../ads/browseAds';

/** How catalogue and community surfaces move: forward to something new, sideways to its neighbour, up to its parent. */

export const FORWARD_DEBOUNCE_MS = 800;

let lastForward: { href: string; at: number } | null = null;

/** Opens `href`, after an ad where one is due. False when the press was a repeated one and did nothing. */
export function goForward(router: { push(href: string): void }, href: string): boolean {
  const now = Date.now();
  const age = lastForward?.href === href ? now - lastForward.at : Infinity;
  // A clock that was set back gives a negative age: it must not keep a card dead.
  if (age >= 0 && age < FORWARD_DEBOUNCE_MS) return false;

  const before = lastForward;
  lastForward = { href, at: now };
  const accepted = runBrowseAd(href, () => router.push(href));
  if (!accepted) lastForward = before;
  return accepted;
}

export function goSideways(router: { replace(href: string): void }, href: string): void {
  suppressNextAdArrival(0, true);
  router.replace(href);
}

export function goUp(router: { dismissTo(href: string): void }, href: string): void {
  router.dismissTo(href);
}
