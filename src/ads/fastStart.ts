import { logger } from '../core/logger';
import { fields, number, parsedJson } from '../core/narrow';
import { phoneStore } from '../core/state/phoneStores';
import { applicationInfo } from '../device/applicationInfo';
import { optionalModulesPrepared, prepareOptionalModules } from '../device/optionalModules';
import { parseAdsConfig, type AdsConfig } from './adsConfig';
import type { AdsHomeApp } from './placements';

/**
 * A launch leaves a ticket behind when ads were allowed, so that the next one of the same version starts them at once,
 * before the backend and the consent platform have answered.
 */

export const FAST_START_TICKET_MAX_AGE_MS = 604_800_000;

export type FastStart = { config: AdsConfig; privacyRequired: boolean };

const ticketKey = (app: AdsHomeApp) => `ticket.v1.${app}`;

const store = phoneStore('tavorin.ads.fast-start');
/** The last ticket of this process, without what changes by itself. */
let lastWritten: string | null = null;

/** Names this exact build: another one may know other ads. */
export function appVersionText(): string | null {
  const { version, versionCode } = applicationInfo;
  return version && versionCode ? `${version}+${versionCode}` : null;
}

export function readFastStartTicket(app: AdsHomeApp): FastStart | null {
  try {
    const stored = store()?.getString(ticketKey(app));
    if (stored === undefined) return null;
    const start = validStart(app, parsedJson(stored));
    if (!start) clearFastStartTicket(app);
    return start;
  } catch (error) {
    logger.warn('ADS', 'fast-start ticket unreadable; the ordinary start runs', error);
    return null;
  }
}

function validStart(app: AdsHomeApp, value: unknown): FastStart | null {
  const ticket = fields(value);
  const savedAt = number(ticket?.savedAt);
  const verdictUntil = number(ticket?.verdictUntil);
  const version = appVersionText();
  if (ticket?.v !== 1 || version === null || ticket.appVersion !== version) return null;
  if (savedAt === undefined || verdictUntil === undefined || ticket.canRequest !== true) return null;

  const now = Date.now();
  const age = now - savedAt;
  if (age < 0 || age > FAST_START_TICKET_MAX_AGE_MS || now >= verdictUntil) return null;
  const config = parseAdsConfig(app, ticket.config);
  return config.enabled ? { config, privacyRequired: ticket.privacyRequired === true } : null;
}

/** `verdictUntil` is when the consent behind the ticket ends; without it the ticket lives as long as any. */
export function writeFastStartTicket(
  app: AdsHomeApp,
  { config, privacyRequired }: FastStart,
  verdictUntil?: number,
): void {
  try {
    const appVersion = appVersionText();
    const instance = store();
    if (!instance || appVersion === null || !config.enabled) return;
    const ticket = { v: 1, appVersion, canRequest: true, privacyRequired, config, verdictUntil };
    const content = JSON.stringify(ticket);
    if (content === lastWritten) return;

    const savedAt = Date.now();
    const until = verdictUntil ?? savedAt + FAST_START_TICKET_MAX_AGE_MS;
    instance.set(ticketKey(app), JSON.stringify({ ...ticket, verdictUntil: until, savedAt }));
    lastWritten = content;
  } catch (error) {
    const message = 'fast-start ticket could not be written; the next launch starts the ordinary way';
    logger.warn('ADS', message, error);
    clearFastStartTicket(app);
  }
}

export function clearFastStartTicket(app: AdsHomeApp): void {
  lastWritten = null;
  try {
    store()?.remove(ticketKey(app));
  } catch (error) {
    logger.warn('ADS', 'fast-start ticket could not be removed', error);
  }
}

/** For a start that came before the store: never calls back when the store was there already. */
export function whenFastStartTicketStoreReady(callback: () => void): void {
  if (optionalModulesPrepared()) return;
  try {
    prepareOptionalModules()
      .then(callback)
      .catch((error: unknown) => {
        logger.warn('ADS', 'fast-start ticket late seed failed; the ordinary start runs', error);
      });
  } catch (error) {
    logger.warn('ADS', 'fast-start ticket store never became ready; the ordinary start runs', error);
  }
}
