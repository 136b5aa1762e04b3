/** What somebody types now goes there. A page behind the one in front may have a field, too. */
export function fieldInFront(page: Document): HTMLInputElement | undefined {
  const all = page.querySelectorAll<HTMLInputElement>('input:not([type=checkbox], [type=file])');
  const fields = Array.from(all).filter(isInSight);
  return (
    fields.find((each) => each === page.activeElement) ??
    fields.find((each) => each.matches('[autocomplete=one-time-code]')) ??
    fields[0]
  );
}

function isInSight(field: HTMLInputElement): boolean {
  const { left, top, width, height } = field.getBoundingClientRect();
  const seen = field.ownerDocument.elementFromPoint(left + width / 2, top + height / 2);
  return seen !== null && (field.contains(seen) || seen.contains(field));
}

/** As the phone's keyboard does with a code that has just come in. */
export function typeInto(field: HTMLInputElement, text: string): void {
  // React hears of a new value only when it wasn't set through its own field.
  Object.getOwnPropertyDescriptor(Object.getPrototypeOf(field), 'value')?.set?.call(field, text);
  field.dispatchEvent(new Event('input', { bubbles: true }));
}
