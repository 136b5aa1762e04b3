/** A list far down jumps to one screen below its top and glides only the rest. */

export type GlideOptions = { from: number; target?: number; viewport: number; reduceMotion: boolean };

export type ScrollableList = { scrollToOffset(to: { offset: number; animated: boolean }): void };

export function glideToTopSteps({ from, target = 0, viewport, reduceMotion }: GlideOptions) {
  // Without a glide, the whole way is one unanimated scroll to the target.
  if (reduceMotion) return { jumpTo: null, glide: false, target };
  // With a viewport of 800, from 5000 the list jumps to 800 and glides from there; from 800 or
  // less it glides all the way. An unknown viewport of 0 never causes a jump.
  const far = viewport > 0 && from - target > viewport;
  return { jumpTo: far ? target + viewport : null, glide: true, target };
}

export function glideToTop(
  list: ScrollableList | null | undefined,
  {
    nextFrame = (step) => void requestAnimationFrame(step),
    ...options
  }: GlideOptions & { nextFrame?: (step: () => void) => void },
): void {
  if (!list) return;
  const { jumpTo, glide, target } = glideToTopSteps(options);
  if (jumpTo === null) {
    list.scrollToOffset({ offset: target, animated: glide });
    return;
  }
  list.scrollToOffset({ offset: jumpTo, animated: false });
  // Waits a frame so the jump can take effect before the glide starts from it.
  nextFrame(() => list.scrollToOffset({ offset: target, animated: true }));
}
