import { pathTemplate } from './pathTemplate';

export type ServerFailure = { method: string; pathTemplate: string; status: number; background: boolean };

const told = new Set<string>();
let reporter: ((failure: ServerFailure) => void) | null = null;

export function registerServerFailureReporter(next: typeof reporter): void {
  reporter = next;
}

/** Told once for each endpoint and status: an outage must not bring a report with every request. */
export function noteServerFailure(method: string, path: string, status: number, background: boolean): void {
  if (status < 500 || !reporter) return;
  const template = pathTemplate(path);
  const key = `${method} ${template} ${status}`;
  if (told.has(key)) return;
  told.add(key);
  try {
    reporter({ method, pathTemplate: template, status, background });
  } catch {
    // Reporting never fails the request that is reported.
  }
}
