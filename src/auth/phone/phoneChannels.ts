import { useEffect, useState } from 'react';

import { apiGet } from '../../core/api/apiClient';
import { logger } from '../../core/logger';
import { fields, type Fields } from '../../core/narrow';

/** How a phone code can travel. An answer may also name "call", which is never offered from the start. */
export type PhoneChannel = 'sms' | 'whatsapp';

/** What the backend can deliver right now. */
export type PhoneChannelState = Readonly<{
  channels: readonly PhoneChannel[];
  /** A number without an account may get its code by text. */
  smsNewNumbers: boolean;
  phoneAvailable: boolean;
}>;

export type PhoneSignupMode = 'open' | 'whatsapp_for_new' | 'paused_for_new';

export const TEXT_ONLY: readonly PhoneChannel[] = Object.freeze(['sms'] as const);
export const PHONE_CHANNEL_ORDER: readonly PhoneChannel[] = Object.freeze(['whatsapp', 'sms'] as const);
export const PHONE_CHANNELS_PATH = '/auth/phone/channels';

export const DEFAULT_PHONE_CHANNEL_STATE: PhoneChannelState = Object.freeze({
  channels: TEXT_ONLY,
  smsNewNumbers: true,
  phoneAvailable: true,
});

const LIFETIME_MS = 300_000;

let held: { state: PhoneChannelState; storedAt: number } | null = null;
let reading: Promise<PhoneChannelState> | null = null;

export function parsePhoneChannelState(answer: unknown): PhoneChannelState {
  const body = fields(answer) ?? {};
  const data = fields(body.data) ?? {};
  return {
    channels: parsePhoneChannels(answer),
    smsNewNumbers: isOn('smsNewNumbers', body, data),
    phoneAvailable: isOn('phoneAvailable', body, data),
  };
}

export function parsePhoneChannels(answer: unknown): readonly PhoneChannel[] {
  const body = fields(answer);
  const sent = [body?.channels, fields(body?.data)?.channels].find(Array.isArray) ?? [];
  return sent.includes('whatsapp') ? PHONE_CHANNEL_ORDER : TEXT_ONLY;
}

/** Only a plain false turns something off. */
function isOn(flag: string, body: Fields, data: Fields): boolean {
  return (flag in body ? body[flag] : data[flag]) !== false;
}

export function phoneSignInOffered(state: PhoneChannelState): boolean {
  return state.phoneAvailable !== false;
}

export function phoneSignupModeOf({ smsNewNumbers, channels }: PhoneChannelState): PhoneSignupMode {
  if (smsNewNumbers) return 'open';
  return offersWhatsapp(channels) ? 'whatsapp_for_new' : 'paused_for_new';
}

export function offersWhatsapp(channels: readonly string[]): boolean {
  return channels.includes('whatsapp');
}

/** A text message is the backend's own choice and is never named. */
export function phoneChannelBody(channel?: string | null): { channel?: 'whatsapp' } {
  return channel === 'whatsapp' ? { channel } : {};
}

export function sendByKey(channel: string): string {
  return channel === 'whatsapp' ? 'auth.phoneAuth.sendByWhatsapp' : 'auth.phoneAuth.sendBySms';
}

/** The link that leads away from the channel by which the last code went. */
export function switchChannelKey(channel: string): string {
  return channel === 'whatsapp' ? 'auth.phoneAuth.resendBySms' : 'auth.phoneAuth.resendByWhatsapp';
}

export function sentViaKey(channel: string): string {
  if (channel === 'whatsapp') return 'auth.phoneAuth.codeSentViaWhatsapp';
  return channel === 'call' ? 'auth.phoneAuth.codeSentViaCall' : 'auth.phoneAuth.codeSentViaSms';
}

/** By which channel a code went, as its answer tells. */
export function codeChannelOf(channel: unknown): PhoneChannel | 'call' {
  return channel === 'whatsapp' || channel === 'call' ? channel : 'sms';
}

export function resendChannelOf(channel: string): 'whatsapp' | undefined {
  return channel === 'whatsapp' ? channel : undefined;
}

/** What to offer to whom the last code didn't reach. */
export function switchChannelOf(channels: readonly string[], current: string): PhoneChannel | null {
  if (!offersWhatsapp(channels)) return null;
  return current === 'whatsapp' ? 'sms' : 'whatsapp';
}

/** Never fails: where nobody can tell, a text message goes. `fresh` asks also when an answer is still held. */
export async function fetchPhoneChannelState({
  now = Date.now,
  fresh = false,
}: { now?: () => number; fresh?: boolean } = {}): Promise<PhoneChannelState> {
  if (!fresh && held && now() - held.storedAt < LIFETIME_MS) return held.state;
  if (fresh && reading) await reading;
  reading ??= read(now, fresh).finally(() => (reading = null));
  return reading;
}

async function read(now: () => number, fresh: boolean): Promise<PhoneChannelState> {
  let state = DEFAULT_PHONE_CHANNEL_STATE;
  try {
    state = parsePhoneChannelState(await apiGet(PHONE_CHANNELS_PATH, { suppressUnauthorized: true }));
  } catch (failure) {
    const message = 'phone channels unreadable; text only (a fresh re-read keeps the last answer)';
    logger.warn('auth', message, failure);
    if (fresh && held) return held.state;
  }
  held = { state, storedAt: now() };
  return state;
}

export async function fetchPhoneChannels(now?: () => number): Promise<readonly PhoneChannel[]> {
  return (await fetchPhoneChannelState({ now })).channels;
}

export function usePhoneChannelState(enabled = true): PhoneChannelState {
  const [state, setState] = useState(() => (enabled && held?.state) || DEFAULT_PHONE_CHANNEL_STATE);
  useEffect(() => {
    if (!enabled) return;
    let left = false;
    void fetchPhoneChannelState().then((next) => left || setState(next));
    return () => {
      left = true;
    };
  }, [enabled]);
  return state;
}

export function usePhoneChannels(enabled = true): readonly PhoneChannel[] {
  return usePhoneChannelState(enabled).channels;
}

export function __resetPhoneChannels(): void {
  held = null;
  reading = null;
}
