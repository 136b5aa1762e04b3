/*
 * Fetches a title's hand-off package and the content policy, and sends the acceptance of that
 * policy. Requests pass through asDevice, which adds the download device token when there is one.
 * Answers count as unknown data and are narrowed field by field; a policy that somebody still has
 * to agree to must also pass readable, or the call rejects.
 */
import { api, apiGet, type ApiRequestOptions } from '../core/api/apiClient';
import { getDownloadDeviceToken } from '../core/api/downloadDeviceToken';
import { NetworkError } from '../core/errors';
import { fields, link, list, text } from '../core/narrow';
import { hasSession, ready } from '../core/session/sessionCookie';

export type HandoffPolicySection = { heading: string; body: string };

export type HandoffPolicy = {
  title: string;
  version: string;
  body: string;
  sections: HandoffPolicySection[];
  takedownNotice: string;
  takedownContact: string;
};

/** Another source of a title: a magnet reference for the download manager. */
export type HandoffReference = { id: string; quality?: string; magnetUri: string };

export type HandoffPackage = {
  policyAccepted: boolean;
  policy: HandoffPolicy;
  references: HandoffReference[];
};

export const HANDOFF_POLICY_PATH = '/library/handoff/policy';
export const HANDOFF_ACCEPT_PATH = '/library/handoff/accept';

/**
 * The reference is encoded so that it stays one path segment: "a/b" with all qualities gives
 * /library/handoff/a%2Fb?allQualities=true.
 */
export function handoffPackagePath(ref: string, allQualities = false): string {
  return `/library/handoff/${encodeURIComponent(ref)}${allQualities ? '?allQualities=true' : ''}`;
}

/** Nobody to accept the policy for: neither a device token nor a session can be had. */
export class HandoffIdentityUnavailableError extends NetworkError {
  /**
   * Code that handles a NetworkError catches this one too; the name tells them apart.
   */
  constructor() {
    super('Hand-off device identity unavailable');
    this.name = 'HandoffIdentityUnavailableError';
  }
}

function policyOf(value: unknown): HandoffPolicy {
  // Texts that cannot be read become empty strings instead of errors. Whether an empty policy will
  // do is for the caller to decide.
  const policy = fields(value);
  return {
    title: text(policy?.title) ?? '',
    version: text(policy?.version) ?? '',
    body: text(policy?.body) ?? '',
    sections: list(policy?.sections, (entry) => {
      const section = fields(entry);
      return section && { heading: text(section.heading) ?? '', body: text(section.body) ?? '' };
    }),
    takedownNotice: text(policy?.takedownNotice) ?? '',
    takedownContact: text(policy?.takedownContact) ?? '',
  };
}

/** Without a version and a word to read there is nothing that anybody could agree to. */
function readable(policy: HandoffPolicy): HandoffPolicy {
  // One text is enough: an empty body with a single filled section passes, while any policy
  // without a version fails.
  const texts = [policy.body, ...policy.sections.map(({ body }) => body)];
  if (policy.version && texts.some(Boolean)) return policy;
  throw new TypeError('the content policy is unreadable');
}

/**
 * Needs both an id and a link with the magnet scheme; an entry that lacks either is left out of
 * the list. Quality may be missing.
 */
function referenceOf(value: unknown): HandoffReference | undefined {
  const reference = fields(value);
  const id = text(reference?.id);
  const magnetUri = link(reference?.magnetUri, 'magnet:');
  return id && magnetUri ? { id, magnetUri, quality: text(reference?.quality) } : undefined;
}

/** The policy is accepted for a device; without its token the ordinary device id stands in. */
async function asDevice(options?: ApiRequestOptions): Promise<ApiRequestOptions> {
  const deviceToken = await getDownloadDeviceToken();
  return deviceToken ? { ...options, deviceToken } : { ...options };
}

export async function fetchHandoffPackage(
  ref: string,
  allQualities = false,
  options?: ApiRequestOptions,
): Promise<HandoffPackage> {
  const request = { ...(await asDevice(options)), expectBody: true };
  const answer = fields(await apiGet(handoffPackagePath(ref, allQualities), request));
  // Anything but a literal true counts as not accepted, and then an unreadable policy makes the
  // whole call fail. Once accepted, an empty policy is let through, as nobody has to read it.
  const policyAccepted = answer?.policyAccepted === true;
  const policy = policyOf(answer?.policy);
  return {
    policyAccepted,
    policy: policyAccepted ? policy : readable(policy),
    references: list(answer?.references, referenceOf),
  };
}

export async function fetchHandoffPolicy(options?: ApiRequestOptions): Promise<{ policy: HandoffPolicy }> {
  const answer = fields(
    await apiGet(HANDOFF_POLICY_PATH, { ...(await asDevice(options)), expectBody: true }),
  );
  return { policy: readable(policyOf(answer?.policy)) };
}

export async function acceptHandoffPolicy(options?: ApiRequestOptions): Promise<void> {
  const request = await asDevice(options);
  // Reading works without a token, but accepting needs somebody to accept for. The session is
  // asked about only after ready has resolved, and the error is thrown before any acceptance is
  // sent.
  if (!request.deviceToken) {
    await ready();
    if (!hasSession()) throw new HandoffIdentityUnavailableError();
  }
  await api(HANDOFF_ACCEPT_PATH, { ...request, method: 'POST' });
}
