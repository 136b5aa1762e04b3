import { apiDelete, apiGet, apiPatch, apiPost, type ApiRequestOptions } from '../../core/api/apiClient';
import { phoneChannelBody } from '../phone/phoneChannels';

/** The member's e-mail addresses and phone numbers. They come masked unless a list is asked for with `unmask`. */

const entry = (kind: 'email' | 'phone', id: string) => `/auth/${kind}/${encodeURIComponent(id)}`;

export function listEmails(options?: ApiRequestOptions, unmask = false): Promise<unknown> {
  return apiGet(unmask ? '/auth/email?unmask=true' : '/auth/email', options);
}

export function addEmail(email: string, options?: ApiRequestOptions): Promise<unknown> {
  return apiPost('/auth/email/add', { email }, options);
}

export function verifyAddedEmail(email: string, code: string, options?: ApiRequestOptions): Promise<unknown> {
  return apiPost('/auth/email/add/verify-code', { email, code }, options);
}

export function removeEmail(id: string, options?: ApiRequestOptions): Promise<unknown> {
  return apiDelete(entry('email', id), options);
}

export function setPrimaryEmail(id: string, options?: ApiRequestOptions): Promise<unknown> {
  return apiPost(`${entry('email', id)}/primary`, undefined, options);
}

export function updateEmailLabel(
  id: string,
  label: string | null,
  options?: ApiRequestOptions,
): Promise<unknown> {
  return apiPatch(entry('email', id), { label }, options);
}

export function resendEmailVerification(id: string, options?: ApiRequestOptions): Promise<unknown> {
  return apiPost(`${entry('email', id)}/resend-verification`, undefined, options);
}

export function listPhones(options?: ApiRequestOptions, unmask = false): Promise<unknown> {
  return apiGet(unmask ? '/auth/phone?unmask=true' : '/auth/phone', options);
}

export function requestAddPhone(
  phoneNumber: string,
  options?: ApiRequestOptions,
  channel?: string,
): Promise<unknown> {
  return apiPost('/auth/phone/add', { phoneNumber, ...phoneChannelBody(channel) }, options);
}

export function verifyAddedPhone(
  phoneNumber: string,
  code: string,
  options?: ApiRequestOptions,
): Promise<unknown> {
  return apiPost('/auth/phone/add/verify', { phoneNumber, code }, options);
}

export function removePhone(id: string, options?: ApiRequestOptions): Promise<unknown> {
  return apiDelete(entry('phone', id), options);
}

export function updatePhoneLabel(
  id: string,
  label: string | null,
  options?: ApiRequestOptions,
): Promise<unknown> {
  return apiPatch(entry('phone', id), { label }, options);
}

export function setPrimaryPhone(id: string, options?: ApiRequestOptions): Promise<unknown> {
  return apiPost(`${entry('phone', id)}/primary`, undefined, options);
}
