import { monotonicNow } from '../monotonicNow';

/** The phone's clock may be this far from the backend's. */
const CLOCKS_DIFFER_MS = 10 * 60_000;
/** The backend's own machines may be this far apart. */
const MACHINES_DIFFER_MS = 1000;

let ahead: number | null = null;

/** An answer can be late, or old, but never early: the highest difference is the truest. */
export function noteBackendTime({ headers }: Response): void {
  try {
    const at = Date.parse(headers.get('Date') ?? '');
    if (at) ahead = Math.max(ahead ?? -Infinity, at - monotonicNow());
  } catch {
    // A look at the headers never costs anybody the answer.
  }
}

/** What the backend does from now on bears a later time than this one. */
export function backendTimeBefore(): number {
  return ahead === null ? Date.now() - CLOCKS_DIFFER_MS : monotonicNow() + ahead - MACHINES_DIFFER_MS;
}
