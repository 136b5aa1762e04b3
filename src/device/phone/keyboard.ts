/** The fields that somebody could type into now: a page behind the one in front may have some, too. */
export function fieldsInSight(page: Document): HTMLInputElement[] {
  const fields = page.querySelectorAll<HTMLInputElement>('input:not([type=checkbox], [type=file])');
  return Array.from(fields).filter((field) => {
    const { left, top, width, height } = field.getBoundingClientRect();
    const seen = page.elementFromPoint(left + width / 2, top + height / 2);
    return seen !== null && (field.contains(seen) || seen.contains(field));
  });
}

export function takesCode({ autocomplete }: HTMLInputElement): boolean {
  return autocomplete === 'one-time-code';
}

/** As the phone's keyboard does with a code that has just come in. */
export function typeInto(field: HTMLInputElement, text: string): void {
  // React hears of a new value only when it wasn't set through its own field.
  Object.getOwnPropertyDescriptor(Object.getPrototypeOf(field), 'value')?.set?.call(field, text);
  field.dispatchEvent(new Event('input', { bubbles: true }));
}
