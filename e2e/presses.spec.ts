import type { Page } from '@playwright/test';

import { SHOWCASE } from '../backend/data/showcase';
import { MEMBERS_SCREENS, SCREENS } from '../tools/screens';
import { expect, signIn, test } from './journey';

/** Pages that only say something, and forms. */
const NOTES_AND_FORMS = {
  [`/get/${SHOWCASE.getSeveral}`]: 'More',
  '/settings': 'Email addresses',
  '/settings/account/data-export': 'Get a copy',
  '/settings/account/delete-account': 'Before you go',
  '/settings/account/phones': 'No phone numbers yet',
  '/settings/security/password': "You don't have a password yet",
  '/settings/security/trusted-devices': 'Two-factor authentication is off',
  '/library/collections/new': 'New collection',
  '/notifications': "You're all caught up",
  '/support/tickets': "You haven't written to us yet",
  '/report': 'Step 1 of 3',
  '/legal/terms': 'The app doesn',
  '/auth/accept-terms': 'One More Step',
  '/auth/account-suspended': 'Account Suspended',
  '/auth/change-password': 'Password Change Required',
  '/auth/verify-email': 'Email Verification Required',
  '/account/deletion-status': 'Your account is active',
  '/ip-blocked': 'Access Denied',
};

// Each opens many pages.
test.slow();

test('a press meets the control under it on every page of the catalogue and the community', async ({
  page,
}) => {
  await page.goto('/en/community');
  await page.getByText("I'm 13 or older").click();
  await pressEverything(page, SCREENS);
});

test('a press meets the control under it on every page of a member', async ({ page, origin }) => {
  await signIn(page, origin, 'collector@lumora.example');
  await page.goto('/en');
  await expect(page.getByText('Top ten')).toBeVisible();
  await pressEverything(page, MEMBERS_SCREENS);
});

test('a press meets the control under it on every form and notice', async ({ page, origin }) => {
  await signIn(page, origin, 'collector@lumora.example');
  await page.goto(`/en/get/accept/${SHOWCASE.getSeveral}`);
  await page.getByText('Agree & continue').click();
  await pressEverything(page, NOTES_AND_FORMS);
});

/** Opens one screen after the other in the running app, and asks the browser what presses would meet there. */
async function pressEverything(page: Page, screens: Record<string, string>) {
  for (const [path, start] of Object.entries(screens)) {
    await page.evaluate((link) => window.phone.signal('link', link), `/en${path}`);
    const text = page.getByText(new RegExp(`^${start}`)).filter({ visible: true });
    await expect(text.first()).toBeVisible();
    // For a moment after it has opened, a page takes no presses.
    const missNone = (place: string) =>
      expect.poll(() => page.evaluate(missedControls), { message: `/en${path}, ${place}` }).toEqual([]);
    await missNone('at its top');
    if (await page.evaluate(scrollDown)) await missNone('further down');
  }
}

/** Runs in the page. False where nothing scrolls. */
async function scrollDown(): Promise<boolean> {
  let element = document.elementFromPoint(innerWidth / 2, innerHeight / 2);
  const scrolls = ({ scrollTop, scrollHeight, clientHeight }: Element) =>
    scrollHeight - clientHeight - scrollTop > 1;
  while (element && !(scrolls(element) && /auto|scroll/.test(getComputedStyle(element).overflowY)))
    element = element.parentElement;
  element?.scrollBy({ top: innerHeight / 2, behavior: 'instant' });
  // What comes and goes with the scrolling does so in the next frames.
  for (let frame = 0; element && frame < 10; frame++) await new Promise(requestAnimationFrame);
  return element !== null;
}

/** Runs in the page. Names each control that can be seen but not pressed in its middle, with what takes the press. */
async function missedControls(): Promise<string[]> {
  const isSeen = (element: Element) =>
    element.checkVisibility({ opacityProperty: true, visibilityProperty: true }) &&
    element.getBoundingClientRect().height > 0;
  const isOpaque = (element: Element) =>
    isSeen(element) && getComputedStyle(element).backgroundColor.startsWith('rgb(');
  const nameOf = (element: Element) => {
    const named = element.closest<HTMLElement>('[aria-label], [data-testid]');
    const words = named?.ariaLabel ?? named?.innerText.replace(/\s+/g, ' ').slice(0, 40);
    return `“${words}” (${named?.dataset.testid ?? named?.tagName})`;
  };

  /** What lies over the control there, from the front to the back. Null where its list has scrolled that out of view. */
  const coversAt = (control: Element, across: number, down: number): Element[] | null => {
    // A link among words may go on in the next line.
    const { left, top, width, height } = control.getClientRects()[0] ?? new DOMRect();
    const [x, y] = [left + width * across, top + height * down];
    const stack = document.elementsFromPoint(x, y);
    if (!stack[0]) return null;
    if (control.contains(stack[0])) return [];
    for (let box = control.parentElement; box; box = box.parentElement) {
      const edge = box.getBoundingClientRect();
      const isInside = edge.left <= x && x < edge.right && edge.top <= y && y < edge.bottom;
      if (!isInside && getComputedStyle(box).overflowY !== 'visible') return null;
    }
    const own = stack.findIndex((element) => element.contains(control));
    return stack.slice(0, Math.max(own, 1));
  };
  const coversOf = (control: Element) => coversAt(control, 0.5, 0.5) ?? [];
  const EDGES = [
    [0.1, 0.5],
    [0.9, 0.5],
    [0.5, 0.1],
    [0.5, 0.9],
  ] as const;

  const missed: string[] = [];
  const halfHidden: Element[] = [];
  for (const control of Array.from(
    document.querySelectorAll(
      'a, button, input, textarea, [role=button], [role=link], [role=switch], [role=checkbox], [role=radio]',
    ),
  )) {
    if (!isSeen(control) || control.closest('[aria-hidden=true], [aria-disabled=true], :disabled')) continue;
    const covers = coversOf(control);
    if (!covers[0]) continue;
    // Something like a bar may hide a control, but nothing may take its presses unseen, nor may they fall through it.
    if (getComputedStyle(control).pointerEvents === 'none' || !covers.some(isOpaque))
      missed.push(`${nameOf(control)} lies under ${nameOf(covers[0])}`);
    else if (EDGES.some(([across, down]) => coversAt(control, across, down)?.length === 0))
      halfHidden.push(control);
  }
  // Nothing has moved so far: what went wrong shows again when asked again.
  if (missed.length > 0) return missed;
  for (const control of halfHidden) {
    control.scrollIntoView({ block: 'center', inline: 'center', behavior: 'instant' });
    await new Promise(requestAnimationFrame);
    const [cover] = coversOf(control);
    if (cover) missed.push(`${nameOf(control)} stays under ${nameOf(cover)}`);
  }
  return missed;
}
