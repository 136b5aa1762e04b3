/*
 * Recognises the links that answer a session transfer, checks their parameters and queues the
 * results until somebody takes them. Delivery and taking are separate steps joined by the module's
 * inbox, and an event tells listeners to look there. A single launcher function is also held here
 * for whoever has to start a transfer.
 */
import { createEvent } from '../core/state/event';
import { decoded, pathOfSystemUrl, queryPieces } from './systemUrl';

/** The older app's answers when it hands its session over. They open no screen; they wait here. */

export const INBOX_MAX = 4;

const TRANSFER_PATH = /^\/session-transfer\/?(\?.*)?$/s;
const STATE = /^[\w-]{16,128}$/;
const CODE = /^[\w-]{1,128}$/;

export type SessionTransferReturn =
  | { kind: 'code'; code: string; state: string }
  | { kind: 'status'; status: 'signed-out' | 'cancelled' | 'failed'; state: string };

export function isSessionTransferLink(url: string): boolean {
  return TRANSFER_PATH.test(pathOfSystemUrl(url));
}

export function parseSessionTransferReturn(url: string): SessionTransferReturn | null {
  if (!isSessionTransferLink(url)) return null;
  const values = new Map<string, string>();
  for (const { name, value } of queryPieces(pathOfSystemUrl(url))) {
    const text = decoded(value);
    // One broken escape refuses the whole link, even in a parameter that is not used here.
    if (text === null) return null;
    // Where a name is repeated, its last value counts.
    values.set(name, text);
  }
  const state = values.get('state');
  if (state === undefined || !STATE.test(state)) return null;
  const code = values.get('code');
  // A code takes precedence over a status, and a malformed code ends the matter: the status is not
  // tried instead.
  if (code !== undefined) return CODE.test(code) ? { kind: 'code', code, state } : null;
  const status = values.get('status');
  if (status !== 'signed-out' && status !== 'cancelled' && status !== 'failed') return null;
  return { kind: 'status', status, state };
}

let inbox: SessionTransferReturn[] = [];
const arrived = createEvent();

export function deliverSessionTransferReturn(ret: SessionTransferReturn): void {
  // When full, the inbox keeps the oldest answers: with four waiting, a fifth is dropped, though
  // listeners are still told.
  if (inbox.length < INBOX_MAX) inbox.push(ret);
  arrived.tell();
}

export function hasSessionTransferReturn(): boolean {
  return inbox.length > 0;
}

export function takeSessionTransferReturn(): SessionTransferReturn | null {
  return inbox.shift() ?? null;
}

export function takeAllSessionTransferReturns(): SessionTransferReturn[] {
  const all = inbox;
  // A new array replaces the old one, so the caller owns what it got and later deliveries don't
  // appear in it.
  inbox = [];
  return all;
}

export const receiveSessionTransferReturns = arrived.listen;

export type SessionTransferLaunch = { action: string; packageName: string; className: string; data: string };
export type SessionTransferLauncher = (launch: SessionTransferLaunch) => Promise<unknown>;

let launcher: SessionTransferLauncher | null = null;

export function registerSessionTransferLauncher(port: SessionTransferLauncher): void {
  // The last registration wins; until the first one the port is null.
  launcher = port;
}

export function hasSessionTransferLauncher(): boolean {
  return launcher !== null;
}

export function launcherPort(): SessionTransferLauncher | null {
  return launcher;
}
