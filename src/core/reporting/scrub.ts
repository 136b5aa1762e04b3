/*
 * Takes personal data and credentials out of error events and breadcrumbs before they are
 * reported. `maskText` replaces patterns inside free text, and `sanitizeUrl` cuts an address down
 * to origin and path, then masks what is left. Breadcrumbs, stack frames and nested bags are
 * walked until their strings reach one of these two. `scrubEvent` ties this together and changes
 * the event in place; if a step throws, it empties the event instead of passing on a half-cleaned
 * one.
 */
import type { Breadcrumb, Event } from '@sentry/react-native';

import { fields, type Fields } from '../narrow';
import { percentDecoded } from '../percentDecode';

const REDACTED = '[redacted]';

/** Counting the bag's own members as the first level. */
export const MASK_BAG_MAX_DEPTH = 9;

/** The path segment after each of these is a key to somebody's conversation with support. */
const PROTECTED_PATHS = [
  ['support', 'verify'],
  ['support', 'guest'],
] as const;

/**
 * The character before the link is captured so that `maskText` can put it back. The separator may
 * be percent-encoded, as when the link is itself a parameter.
 */
const OTP_LINK = /(^|[^a-z0-9])otpauth(?:-migration)?(?::|%3A)(?:\/\/|%2F%2F)[^\s"'<>]+/gi;
const SESSION_COOKIE = /(TAVORINA?_SESSION)=[^;\s]{1,4096}/gi;
const BEARER_TOKEN = /bearer\s+[\w.\-+/=]{1,4096}/gi;
const WEB_ADDRESS = /\bhttps?:\/\/[^\s"'<>)\]}]+/gi;
/**
 * The name must directly follow a separator and be complete: `?code=` matches, `?postcode=`
 * doesn't.
 */
const CREDENTIAL_PARAMETER =
  /([?&#;](?:token|access_token|id_token|refresh_token|code|code_verifier|code_challenge|challenge|state|sig|signature|secret))=[^&#\s"'<>]+/gi;
const PROTECTED_PATH = /(\/support\/(?:verify|guest))\/[^/\s"'<>?#]+/gi;
const EMAIL_ADDRESS = /[a-z0-9._%+-]{1,64}(?:@|%40)[a-z0-9-]{1,63}(?:\.[a-z0-9-]{1,63}){0,3}\.[a-z]{2,24}/gi;
/**
 * Deliberately broad, as versions and other numbers match too; `isPhoneNumber` makes the decision.
 */
const PHONE_NUMBER = /\+\d[\d\s().-]{5,18}\d/g;

/**
 * Write new names in lower case, since the names they are compared with are lower-cased first.
 */
const FORBIDDEN_DATA = new Set([
  'authorization',
  'cookie',
  'set-cookie',
  'x-api-key',
  'token',
  'password',
  'secret',
]);
const ADDRESS_DATA = new Set(['url', 'to', 'from']);

/** Any address relative to this one that keeps its origin had none of its own. */
const NO_ORIGIN = 'https://no-origin.invalid';

/** The order matters: an address loses its query before single parameters are looked for in what is left. */
export function maskText(text: string): string {
  return text
    .replace(OTP_LINK, `$1otpauth://${REDACTED}`)
    .replace(SESSION_COOKIE, `$1=${REDACTED}`)
    .replace(BEARER_TOKEN, `Bearer ${REDACTED}`)
    .replace(WEB_ADDRESS, (address) => {
      const url = parsed(address);
      // The origin holds scheme, host and port but no user name or password. An address that can't
      // be parsed stays, and the patterns below still run over it.
      return url ? url.origin + redactTokenSegments(url.pathname) : address;
    })
    .replace(CREDENTIAL_PARAMETER, `$1=${REDACTED}`)
    .replace(PROTECTED_PATH, `$1/${REDACTED}`)
    .replace(EMAIL_ADDRESS, REDACTED)
    .replace(PHONE_NUMBER, (candidate) => (isPhoneNumber(candidate) ? REDACTED : candidate));
}

function isPhoneNumber(candidate: string): boolean {
  const digits = candidate.replace(/\D/g, '').length;
  // Spaces, brackets or dashes make a phone number likelier, so seven digits are enough with them
  // and nine are needed without.
  return digits >= (/[\s()-]/.test(candidate) ? 7 : 9);
}

export function redactTokenSegments(path: string): string {
  // Decoded first, so that an encoded `support` or `verify` is recognised too. The path is put
  // together from the decoded segments, so `a%20b` comes out as `a b`.
  const segments = path.split('/').map((segment) => percentDecoded(segment) ?? segment);
  return segments
    .map((segment, index) => {
      // In `/support/verify/abc` the split gives an empty first segment, so `abc` has index 3 and
      // its two predecessors are compared.
      const key = PROTECTED_PATHS.some(
        ([first, second]) => segments[index - 2] === first && segments[index - 1] === second,
      );
      // An empty segment is a trailing or doubled slash and holds nothing to hide.
      return key && segment !== '' ? REDACTED : segment;
    })
    .join('/');
}

/** An address as far as its path: queries, fragments and user names never leave. */
export function sanitizeUrl<T>(value: T): T | string {
  if (typeof value !== 'string' || value === '') return value;
  // The base lets a relative address parse: `/a?b` becomes `/a`, and a bare `Home` becomes
  // `/Home`.
  const url = parsed(value, NO_ORIGIN);
  if (!url) return maskText(value);
  // The placeholder origin must not show up in the result. The text `null` is what URL gives as
  // the origin of schemes such as `app:`.
  const origin = url.origin === NO_ORIGIN || url.origin === 'null' ? '' : url.origin;
  return maskText(origin + redactTokenSegments(url.pathname));
}

export function summariseArguments(list: readonly unknown[]): unknown[] {
  return list.map((value) => {
    // Numbers, booleans and null pass as they are. Other objects and undefined are reduced to
    // their type, such as `[object]`, so their contents don't leave.
    if (value === null || typeof value === 'number' || typeof value === 'boolean') return value;
    if (typeof value === 'string') return maskText(value);
    return value instanceof Error ? `Error: ${maskText(value.message)}` : `[${typeof value}]`;
  });
}

/** Null drops the breadcrumb: it carries what must not be told at all. */
export function scrubBreadcrumb<T extends Breadcrumb | null | undefined>(breadcrumb: T): T | null {
  if (!breadcrumb) return breadcrumb;
  const data = fields(breadcrumb.data);
  if (data) {
    // One forbidden name drops the breadcrumb whatever its value, so this runs before any member
    // is rewritten.
    if (Object.keys(data).some((name) => FORBIDDEN_DATA.has(name.toLowerCase()))) return null;
    for (const [name, value] of Object.entries(data)) {
      if (ADDRESS_DATA.has(name)) data[name] = sanitizeUrl(value);
      else if (name === 'arguments' && Array.isArray(value)) data[name] = summariseArguments(value);
      else data[name] = masked(value);
    }
  }
  rewrite(fields(breadcrumb), 'message', maskText);
  return breadcrumb;
}

export function maskNested(value: unknown, depth: number): unknown {
  if (typeof value !== 'object' || value === null) return masked(value);
  // Only objects and arrays are cut off here; strings at this depth were masked above. The limit
  // also ends the walk through a bag that contains itself.
  if (depth >= MASK_BAG_MAX_DEPTH) return Array.isArray(value) ? '[array]' : '[object]';
  if (Array.isArray(value)) return value.map((entry) => maskNested(entry, depth + 1));
  return maskMembers(value, depth + 1);
}

/**
 * Returns a masked copy and leaves the given bag alone, so the caller has to store the result.
 */
export function maskBag(bag: unknown): unknown {
  const members = fields(bag);
  return members ? maskMembers(members, 1) : bag;
}

export function scrubFrames(exceptions: unknown): void {
  for (const exception of objects(exceptions)) {
    rewrite(exception, 'value', maskText);
    for (const frame of objects(fields(exception.stacktrace)?.frames)) {
      rewrite(frame, 'filename', sanitizeUrl);
      rewrite(frame, 'abs_path', sanitizeUrl);
    }
  }
}

/** Never fails and never holds an event back: one that can't be cleaned leaves empty. */
export function scrubEvent<T extends Event>(event: T): T {
  try {
    scrubEventUnguarded(event);
  } catch {
    // A missing event also ends up here, since the first delete on it throws.
    if (!event) return event;
    // Any of these may still be uncleaned, depending on where the failure happened. A field that
    // gets its own cleaning step below belongs in this list too.
    delete event.user;
    delete event.request;
    delete event.breadcrumbs;
    delete event.exception;
    delete event.extra;
    delete event.tags;
    delete event.contexts;
    delete event.transaction;
    event.message = '[scrub failed — event emptied]';
  }
  return event;
}

export function scrubEventUnguarded(event: Event): void {
  delete event.user;
  // Deleting through an optional chain does nothing where the context is absent.
  delete fields(event.contexts?.device)?.id;
  delete fields(event.contexts?.app)?.device_app_hash;

  const members = fields(event);
  rewrite(members, 'message', maskText);
  rewrite(members, 'transaction', sanitizeUrl);
  rewrite(fields(event.request), 'url', sanitizeUrl);
  scrubFrames(event.exception?.values);
  for (const name of ['extra', 'tags', 'contexts']) {
    // Absent bags are not created, so the event gains no empty members.
    if (members?.[name]) members[name] = maskBag(members[name]);
  }
  if (Array.isArray(event.breadcrumbs)) {
    // Null marks a breadcrumb that must not be told, so it is taken out of the list here.
    event.breadcrumbs = event.breadcrumbs.map(scrubBreadcrumb).filter((breadcrumb) => breadcrumb !== null);
  }
}

function rewrite(record: Fields | undefined, name: string, change: (text: string) => string): void {
  const value = record?.[name];
  // Missing members and values that aren't strings stay untouched.
  if (record && typeof value === 'string') record[name] = change(value);
}

function masked(value: unknown): unknown {
  return typeof value === 'string' ? maskText(value) : value;
}

function maskMembers(members: object, depth: number): Fields {
  // Reading the entries runs getters, and one that throws is caught by `scrubEvent`.
  return Object.fromEntries(Object.entries(members).map(([name, value]) => [name, maskNested(value, depth)]));
}

function objects(value: unknown): Fields[] {
  // Anything but an array counts as empty, and entries without fields are skipped, so callers can
  // loop without checks.
  return Array.isArray(value) ? value.map(fields).filter((entry) => entry !== undefined) : [];
}

function parsed(address: string, base?: string): URL | undefined {
  try {
    return new URL(address, base);
  } catch {
    return undefined;
  }
}
