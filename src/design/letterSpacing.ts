/** Arabic, Hindi and Thai: their letters hang together, and air between them would tear the words apart. */
const HANGS_TOGETHER = /[\u0600-\u06ff\u0900-\u097f\u0e00-\u0e7f]/;

export function letterSpacing(text: string, px: number): { letterSpacing: number } {
  return { letterSpacing: HANGS_TOGETHER.test(text) ? 0 : px };
}
