import { Hono } from 'hono';

import { fields, flag, number, text } from '../../src/core/narrow';
import type { NotificationSettings, NotificationTypeSetting } from '../../src/push/notificationRecords';
import { requireMember, type Member } from '../members';
import { Refusal } from '../refusal';
import { jsonBody } from '../requests';
import { resettable } from '../state';

const CATEGORIES = ['COMMUNITY', 'CATALOG', 'ACCOUNT', 'PLAYBACK', 'SYSTEM'];
const CADENCES = ['off', 'daily', 'weekly'];

const type = (
  typeId: string,
  category: string,
  label: string,
  description: string,
  more: Partial<NotificationTypeSetting> = {},
): NotificationTypeSetting => ({
  typeId,
  category,
  label,
  description,
  disableable: true,
  transports: [
    { transport: 'push', enabled: true, explicit: true },
    { transport: 'email', enabled: false, explicit: false },
    { transport: 'in_app', enabled: true, explicit: false },
  ],
  ...more,
});

/** One is always on, and the catalogue no longer knows the last. */
const TYPES: readonly NotificationTypeSetting[] = [
  type('community.reply.created', 'COMMUNITY', 'Replies', 'Somebody answers a post of yours.'),
  type('community.request.state_changed', 'COMMUNITY', 'Requests', 'A title that you asked for moves on.'),
  type('catalog.availability.title.available', 'CATALOG', 'Titles you wait for', 'A title can be had.'),
  type('account.security.sign_in', 'ACCOUNT', 'New sign-ins', 'Your account is used on another device.', {
    disableable: false,
  }),
  type('system.announcement', 'SYSTEM', 'Announcements', 'News of the app.'),
  type('playback.party.started', 'PLAYBACK', 'Parties', 'Somebody watches along.'),
];
const RETIRED = 'playback.party.started';

type Kept = NotificationSettings & { timezone: string | null };

const kept = resettable(() => new Map<string, Kept>());

function settingsOf({ userId }: Member): Kept {
  const known = kept.current.get(userId);
  if (known) return known;
  const fresh: Kept = {
    types: structuredClone([...TYPES]),
    digestCadence: 'off',
    quietHoursEnabled: false,
    quietHoursStart: 22,
    quietHoursEnd: 7,
    paused: false,
    currentlyPaused: false,
    pausedUntil: null,
    timezone: null,
  };
  kept.current.set(userId, fresh);
  return fresh;
}

/** Switches one transport of some types, and answers how many had it. */
function switchTransport(types: NotificationTypeSetting[], transport: unknown, enabled: unknown): number {
  const on = flag(enabled);
  if (on === undefined) throw new Refusal(400, 'enabled must be true or false');
  let count = 0;
  for (const each of types) {
    const found = each.transports.find((one) => one.transport === transport);
    if (!found || !each.disableable) continue;
    found.enabled = on;
    found.explicit = true;
    count += 1;
  }
  return count;
}

export const notificationPreferences = new Hono()
  .get('/notifications/catalogue', (c) => {
    requireMember(c);
    return c.json({
      data: TYPES.filter(({ typeId }) => typeId !== RETIRED).map(({ typeId }) => ({ id: typeId })),
    });
  })
  .get('/notifications/preferences', (c) => c.json(settingsOf(requireMember(c))))
  .patch('/notifications/preferences', async (c) => {
    const settings = settingsOf(requireMember(c));
    const { typeId, transport, enabled } = await jsonBody(c);
    const types = settings.types.filter((each) => each.typeId === typeId);
    if (types.length === 0) throw new Refusal(400, 'There is no such type');
    if (types.some(({ disableable }) => !disableable)) throw new Refusal(409, 'This one is always on');
    return c.json({ updated: switchTransport(types, transport, enabled), settings });
  })
  .patch('/notifications/preferences/category', async (c) => {
    const settings = settingsOf(requireMember(c));
    const { category, transport, enabled } = await jsonBody(c);
    if (!CATEGORIES.includes(text(category) ?? ''))
      throw new Refusal(400, 'There is no such category', { errorCode: 'unknown_category' });
    const types = settings.types.filter((each) => each.category === category);
    return c.json({ updated: switchTransport(types, transport, enabled), settings });
  })
  .patch('/notifications/preferences/profile', async (c) => {
    const settings = settingsOf(requireMember(c));
    const next: Kept = { ...settings, ...fields(await jsonBody(c)) };
    checkProfile(next);
    Object.assign(settings, next, { currentlyPaused: next.paused === true });
    return c.json({ settings });
  });

function checkProfile(next: Kept): void {
  const refuse = (errorCode: string, message: string) => new Refusal(400, message, { errorCode });
  const { digestCadence, quietHoursEnabled, quietHoursStart, quietHoursEnd, paused, pausedUntil, timezone } =
    next;
  if (!CADENCES.includes(digestCadence)) throw refuse('UNKNOWN_DIGEST_CADENCE', 'There is no such cadence');
  if ([quietHoursStart, quietHoursEnd].some((hour) => !(Number(number(hour)) >= 0 && hour <= 23)))
    throw new Refusal(400, 'Quiet hours are 0 to 23');
  if (quietHoursEnabled && quietHoursStart === quietHoursEnd)
    throw refuse('DEGENERATE_QUIET_HOURS', 'Quiet hours need a length');
  if (pausedUntil && !paused) throw refuse('PAUSE_END_WITHOUT_PAUSE', 'Nothing is paused');
  if (pausedUntil && !(Date.parse(pausedUntil) > Date.now()))
    throw refuse('PAUSE_END_IN_THE_PAST', 'A pause ends in the future');
  if (timezone) {
    try {
      new Intl.DateTimeFormat('en', { timeZone: timezone });
    } catch {
      throw new Refusal(400, 'There is no such time zone');
    }
  }
}
