/**
 * Takes credentials out of what is logged, judging members by their names and strings by their
 * content. `redact` walks a value of any shape into a copy, within limits on depth and size that
 * one call shares across all its branches, and puts a bracketed marker where it left something
 * out. `summaryText` does the same for one short text.
 */
const REDACTED = '[redacted]';
/**
 * The value itself is at depth 0, so whatever lies at depth 7 becomes '[depth-limit]'.
 */
const MAX_DEPTH = 6;
const BUDGET = 500;
const SUMMARY_LENGTH = 200;

const SENSITIVE_WORDS = new Set(
  (
    'cookie cookies session token tokens jwt bearer password passwd secret authorization auth credential ' +
    'credentials otp code pin email phone msisdn signature apikey key'
  ).split(' '),
);

/** Names that hold a sensitive word and no secret. */
const ALLOWED_COMPOUNDS = new Set(
  (
    'errorcode errorcodes statuscode authstep httpstatuscode countrycode languagecode localecode currencycode ' +
    'postalcode'
  ).split(' '),
);

const CREDENTIAL_PARAMETER =
  /(?:^|[?&#])(?:token|access_token|id_token|refresh_token|code|code_verifier|sig|signature|expires|session|otp|state)=/;
/**
 * Compared with lower-cased text, so an entry with a capital would never match; the same goes for
 * the pattern above.
 */
const CREDENTIAL_FRAGMENTS = ['x-amz-signature', 'x-amz-credential', 'bearer ', 'eyj'];

function isSensitiveKey(name: string): boolean {
  // Tried as a whole first: 'statusCode' becomes 'statuscode' and is allowed before its word
  // 'code' could count, and 'api_key' becomes 'apikey'.
  const normalised = name.toLowerCase().replace(/[^a-z0-9]/g, '');
  if (ALLOWED_COMPOUNDS.has(normalised)) return false;
  if (SENSITIVE_WORDS.has(normalised)) return true;
  // Splits at capitals and signs: 'accessToken' gives 'access' and 'Token', 'JWTValue' gives 'JWT'
  // and 'Value'. Whole words are compared, so 'monkey' is not taken for 'key'.
  return name
    .replace(/([a-z0-9])([A-Z])/g, '$1 $2')
    .replace(/([A-Z]+)([A-Z][a-z])/g, '$1 $2')
    .split(/[^A-Za-z0-9]+/)
    .some((word) => SENSITIVE_WORDS.has(word.toLowerCase()));
}

function carriesCredential(text: string): boolean {
  const lower = text.toLowerCase();
  return (
    CREDENTIAL_PARAMETER.test(lower) || CREDENTIAL_FRAGMENTS.some((fragment) => lower.includes(fragment))
  );
}

/** A text short and clean enough for a breadcrumb. */
export function summaryText(text: string): string {
  // The whole text is tested before it is cut, so a credential beyond the limit still hides it.
  return carriesCredential(text) ? REDACTED : text.slice(0, SUMMARY_LENGTH);
}

/** A copy that may leave the logger: no credentials, no cycles, and never more work than the budget allows. */
export function redact(value: unknown): unknown {
  const seen = new Set<object>();
  let budget = BUDGET;

  function walk(current: unknown, depth: number): unknown {
    if (depth > MAX_DEPTH) return '[depth-limit]';
    if (budget <= 0) return '[size-limit]';
    budget -= 1;
    if (typeof current === 'string') return carriesCredential(current) ? REDACTED : current;
    if (typeof current !== 'object' || current === null) return current;
    if (seen.has(current)) return '[circular]';
    seen.add(current);
    if (Array.isArray(current)) return current.map((element) => walk(element, depth + 1));
    return current instanceof Error ? walkError(current, depth) : walkMembers(current, depth);
  }

  function walkError(error: Error, depth: number) {
    const copy: Record<string, unknown> = {};
    // Own names include those that can't be enumerated, such as `cause`, which `Object.keys` would
    // miss.
    for (const name of Object.getOwnPropertyNames(error)) {
      if (name === 'stack' || name === 'message') continue;
      copy[name] = isSensitiveKey(name) ? REDACTED : walk(Reflect.get(error, name), depth + 1);
    }
    // Usually inherited from the prototype, so the loop doesn't meet it.
    copy.name = error.name;
    copy.message = carriesCredential(error.message) ? REDACTED : error.message;
    return copy;
  }

  function walkMembers(object: object, depth: number) {
    const copy: Record<string, unknown> = {};
    for (const name of Object.keys(object)) {
      if (budget <= 0) {
        copy['...'] = '[truncated]';
        break;
      }
      // A plain member costs two, one here and one in `walk`. After the object's own one, 249
      // members fit into 500; the 250th reads '[size-limit]', and then '...' closes the copy.
      budget -= 1;
      try {
        copy[name] = isSensitiveKey(name) ? REDACTED : walk(Reflect.get(object, name), depth + 1);
      } catch {
        // A getter that throws costs its own member, not the whole object.
        copy[name] = '[unreadable]';
      }
    }
    return copy;
  }

  try {
    return walk(value, 0);
  } catch {
    return '[unredactable]';
  }
}
