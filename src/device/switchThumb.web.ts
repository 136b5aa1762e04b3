/** The browser's switch has a colour of its own for the thumb that is on. */
export function switchThumb(color: unknown): object {
  return { thumbColor: color, activeThumbColor: color };
}
