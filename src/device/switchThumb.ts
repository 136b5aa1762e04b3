/** How a switch is told the colour of its thumb. */
export function switchThumb(color: unknown): object {
  return { thumbColor: color };
}
