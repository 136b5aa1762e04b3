/** What was begun and hasn't been answered yet. */
const underway = new Set<Promise<unknown>>();
let begun = 0;

/** Lets reads know of something that changes what the backend has, until it has ended. */
export function followWrite<T>(write: Promise<T>): Promise<T> {
  const end = () => underway.delete(write);
  begun += 1;
  underway.add(write);
  write.then(end, end);
  return write;
}

/** From now on: answers whether a write was on its way at any time since. */
export function watchWrites(): () => boolean {
  const wasUnderway = underway.size > 0;
  const before = begun;
  return () => wasUnderway || begun > before;
}

/** Waits for what is on its way now, however it ends. */
export async function writesEnded(): Promise<void> {
  await Promise.allSettled(underway);
}

/**
 * An answer may be older than what was changed here while it was on its way. It would undo that on the screen, so it is
 * asked for again, once the write has ended.
 */
export async function readAfterWrites<T>(read: () => Promise<T>, isChanged: () => boolean): Promise<T> {
  for (;;) {
    const hasWritten = watchWrites();
    const answer = await read();
    if (!isChanged() || !hasWritten()) return answer;
    await writesEnded();
  }
}
