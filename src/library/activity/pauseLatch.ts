/** Whose history is paused on this phone: null is nobody's, an empty text that of a member without a name. */
let pausedFor: string | null = null;

type Member = string | null | undefined;

export function latchHistoryPaused(member: Member): void {
  if (member || !pausedFor) pausedFor = member || '';
}

export function isHistoryPaused(member: Member): boolean {
  return pausedFor === (member || '');
}

/** With a member, a pause that is another's stays. */
export function clearHistoryPauseLatch(member?: Member): void {
  if (!member || !pausedFor || member === pausedFor) pausedFor = null;
}

export function setHistoryPauseLatch(member: Member, paused: boolean): void {
  if (paused) latchHistoryPaused(member);
  else clearHistoryPauseLatch(member);
}
