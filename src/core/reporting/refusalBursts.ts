import { pathTemplate } from './pathTemplate';

/** So many refusals or timeouts of one endpoint are worth a report; a single one never is. */
export const BURST_THRESHOLD = 5;

export type BurstReport = {
  kind: 'refusal-burst' | 'timeout-burst';
  method: string;
  pathTemplate: string;
  /** The status as text, or `timeout`. */
  statusClass: string;
  count: number;
  message: string;
  /** Timeouts only: whether anything at all still answers. */
  link?: 'dead' | 'answering';
  lastAnswerAgoMs?: number | null;
};

export type BurstReporter = (report: BurstReport) => void;

/** Signed out, out of allowance, not there, too fast: part of a normal day. */
const EVERYDAY_REFUSALS = new Set([401, 402, 404, 429]);

/** Where an account is linked to an outside sign-in. */
export const OAUTH_LINK_PATHS = ['/auth/oauth2/link/confirm', '/auth/oauth2/link/email/verify'];
const DEFERRED_POSTS =
  /^\/auth\/(phone\/request|magic-link\/(request|verify-code))$|^\/community\/posts\/[^/]+\/replies$/;

const counts = new Map<string, number>();
const reported = new Set<string>();
const answersAtLastTimeout = new Map<string, number>();
let answers = 0;
let lastAnswerAt: number | undefined;
let deadLinkReported = false;
let reporter: BurstReporter | null = null;

export function registerBurstReporter(next: BurstReporter | null): void {
  reporter = next;
}

/** Whether only the answer's body can tell an expected refusal from a client that keeps asking in vain. */
export function defersRefusal(status: number, method: string, path: string): boolean {
  if (status === 403 || status === 409) return true;
  const [bare = ''] = path.split(/[?#]/, 1);
  if (status !== 400) return false;
  return OAUTH_LINK_PATHS.includes(bare) || (method.toUpperCase() === 'POST' && DEFERRED_POSTS.test(bare));
}

export function noteApiStatus(method: string, path: string, status: number): void {
  if (status < 400 || status > 499 || EVERYDAY_REFUSALS.has(status)) return;
  note('refusal-burst', method, path, String(status));
}

export function noteApiTimeout(method: string, path: string): void {
  note('timeout-burst', method, path, 'timeout');
}

export function noteApiAnswer(): void {
  answers += 1;
  lastAnswerAt = Date.now();
  deadLinkReported = false;
}

function note(kind: BurstReport['kind'], method: string, path: string, statusClass: string): void {
  const verb = method.toUpperCase();
  const template = pathTemplate(path);
  const key = `${kind} ${verb} ${template} ${statusClass}`;
  if (reported.has(key)) return;

  const count = (counts.get(key) ?? 0) + 1;
  counts.set(key, count);
  const timeout = kind === 'timeout-burst';
  const dead = timeout && answersAtLastTimeout.get(key) === answers;
  if (timeout) answersAtLastTimeout.set(key, answers);
  if (count < BURST_THRESHOLD || !reporter) return;

  counts.delete(key);
  answersAtLastTimeout.delete(key);
  // One dead link makes every endpoint time out: it is told once, until something answers again.
  if (dead && deadLinkReported) return;
  deadLinkReported ||= dead;
  reported.add(key);

  const what = timeout ? 'timeouts' : `${statusClass} answers`;
  const report: BurstReport = {
    kind,
    method: verb,
    pathTemplate: template,
    statusClass,
    count,
    message: `[API] ${count} ${what} on ${verb} ${template} this session`,
  };
  if (timeout) {
    report.link = dead ? 'dead' : 'answering';
    report.lastAnswerAgoMs = lastAnswerAt === undefined ? null : Date.now() - lastAnswerAt;
  }
  try {
    reporter(report);
  } catch {
    // Counting never fails the request that is counted.
  }
}
