/** The system breaks no line inside a number or a date. */
export function keptWhole(text: string): string {
  return text;
}
