import { FLOW_ABANDONED_MS } from '../../core/app/updateTimings';
import { createEvent } from '../../core/state/event';

/** The store's update flow, one for the whole process, whoever started it. */

type Flow = { startedAt: number };
type FlowEnd = (type: 'immediate' | 'flexible', result: string) => void;

const BUSY_INSTALLS = new Set(['pending', 'downloading', 'downloaded']);

let current: Flow | null = null;
let installing = false;
const flowEnded = createEvent<Parameters<FlowEnd>>();

export function beginFlow(startedAt: number): Flow {
  current = { startedAt };
  return current;
}

export function endFlow(flow: Flow): void {
  if (current === flow) current = null;
}

/** A flow that never answered counts as left after a while. */
export function isFlowInFlight(now: number): boolean {
  if (!current) return false;
  const age = now - current.startedAt;
  if (age >= 0 && age < FLOW_ABANDONED_MS) return true;
  current = null;
  return false;
}

export function noteInstallStatus(status: string): void {
  installing = BUSY_INSTALLS.has(status);
}

export function isUpdateBusy(): boolean {
  return current !== null || installing;
}

export const onFlowEnd = flowEnded.listen;
export const tellFlowEnd = flowEnded.tell;
