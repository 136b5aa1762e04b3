import { Hono, type Context } from 'hono';

import { fields, flag, number, text } from '../../src/core/narrow';
import type { NotificationSettings, NotificationTypeSetting } from '../../src/push/notificationRecords';
import { said } from '../catalogue/reader';
import type { Words } from '../data/model';
import { requireMember, type Member } from '../members';
import { Refusal } from '../refusal';
import { jsonBody, language } from '../requests';
import { resettable } from '../state';

const CATEGORIES = ['COMMUNITY', 'CATALOG', 'ACCOUNT', 'PLAYBACK', 'SYSTEM'];
const CADENCES = ['off', 'daily', 'weekly'];

type KeptType = Omit<NotificationTypeSetting, 'label' | 'description'> & { label: Words; description: Words };

const type = (
  typeId: string,
  category: string,
  label: Words,
  description: Words,
  more: Partial<KeptType> = {},
): KeptType => ({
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
const TYPES: readonly KeptType[] = [
  type(
    'community.reply.created',
    'COMMUNITY',
    { en: 'Replies', de: 'Antworten', es: 'Respuestas', ar: 'الردود' },
    {
      en: 'Somebody answers a post of yours.',
      de: 'Jemand antwortet auf einen Beitrag von dir.',
      es: 'Alguien responde a una publicación tuya.',
      ar: 'يرد أحدهم على منشور لك.',
    },
  ),
  type(
    'community.request.state_changed',
    'COMMUNITY',
    { en: 'Requests', de: 'Wünsche', es: 'Peticiones', ar: 'الطلبات' },
    {
      en: 'A title that you asked for moves on.',
      de: 'Es gibt Neues zu einem Titel, den du dir gewünscht hast.',
      es: 'Hay novedades sobre un título que pediste.',
      ar: 'هناك جديد عن عمل طلبته.',
    },
  ),
  type(
    'catalog.availability.title.available',
    'CATALOG',
    {
      en: 'Titles you wait for',
      de: 'Titel, auf die du wartest',
      es: 'Títulos que esperas',
      ar: 'أعمال تنتظرها',
    },
    {
      en: 'A title can be had.',
      de: 'Ein Titel ist da.',
      es: 'Un título ya está disponible.',
      ar: 'أصبح أحد الأعمال متوفرًا.',
    },
  ),
  type(
    'account.security.sign_in',
    'ACCOUNT',
    { en: 'New sign-ins', de: 'Neue Anmeldungen', es: 'Nuevos inicios de sesión', ar: 'تسجيلات دخول جديدة' },
    {
      en: 'Your account is used on another device.',
      de: 'Dein Konto wird auf einem anderen Gerät benutzt.',
      es: 'Tu cuenta se usa en otro dispositivo.',
      ar: 'يُستخدم حسابك على جهاز آخر.',
    },
    { disableable: false },
  ),
  type(
    'system.announcement',
    'SYSTEM',
    { en: 'Announcements', de: 'Ankündigungen', es: 'Novedades', ar: 'الأخبار' },
    {
      en: 'News of the app.',
      de: 'Neues von der App.',
      es: 'Lo nuevo de la aplicación.',
      ar: 'جديد التطبيق.',
    },
  ),
  type('playback.party.started', 'PLAYBACK', { en: 'Parties' }, { en: 'Somebody watches along.' }),
];
const RETIRED = 'playback.party.started';

type Kept = Omit<NotificationSettings, 'types'> & { types: KeptType[]; timezone: string | null };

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

/** The settings as their reader understands them. */
function record(c: Context, settings: Kept): NotificationSettings & { timezone: string | null } {
  const locale = language(c);
  const types = settings.types.map((each) => ({
    ...each,
    label: said(each.label, locale),
    description: said(each.description, locale),
  }));
  return { ...settings, types };
}

/** Switches one transport of some types, and answers how many had it. */
function switchTransport(types: KeptType[], transport: unknown, enabled: unknown): number {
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
  .get('/notifications/preferences', (c) => c.json(record(c, settingsOf(requireMember(c)))))
  .patch('/notifications/preferences', async (c) => {
    const settings = settingsOf(requireMember(c));
    const { typeId, transport, enabled } = await jsonBody(c);
    const types = settings.types.filter((each) => each.typeId === typeId);
    if (types.length === 0) throw new Refusal(400, 'There is no such type');
    if (types.some(({ disableable }) => !disableable)) throw new Refusal(409, 'This one is always on');
    return c.json({ updated: switchTransport(types, transport, enabled), settings: record(c, settings) });
  })
  .patch('/notifications/preferences/category', async (c) => {
    const settings = settingsOf(requireMember(c));
    const { category, transport, enabled } = await jsonBody(c);
    if (!CATEGORIES.includes(text(category) ?? ''))
      throw new Refusal(400, 'There is no such category', { errorCode: 'unknown_category' });
    const types = settings.types.filter((each) => each.category === category);
    return c.json({ updated: switchTransport(types, transport, enabled), settings: record(c, settings) });
  })
  .patch('/notifications/preferences/profile', async (c) => {
    const settings = settingsOf(requireMember(c));
    const next: Kept = { ...settings, ...fields(await jsonBody(c)) };
    checkProfile(next);
    Object.assign(settings, next, { currentlyPaused: next.paused === true });
    return c.json({ settings: record(c, settings) });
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
