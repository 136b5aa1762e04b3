/** A mouse that has moved still clicks, right after it lets go. */
export function dropPressAfterSwipe(): void {
  const drop = (event: MouseEvent) => event.stopPropagation();
  window.addEventListener('click', drop, { capture: true });
  setTimeout(() => window.removeEventListener('click', drop, { capture: true }));
}
