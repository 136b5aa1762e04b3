/** What the first press of a double one hit. */
let meant: Element | null = null;

/**
 * The second press must not hit what the first has just brought up: it would close a sheet that only opens, or press a
 * button of the next page.
 */
function keepToItsTarget(event: MouseEvent): void {
  const hit = event.target instanceof Element ? event.target.closest('[role], [tabindex], button, a') : null;
  if (event.detail < 2) {
    meant = hit;
  } else if (hit !== meant) {
    event.stopImmediatePropagation();
    event.preventDefault();
  }
}

document.addEventListener('click', keepToItsTarget, { capture: true });
