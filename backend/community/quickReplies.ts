import { Hono, type Context } from 'hono';

import { fields, list, number, oneOf, text, type Fields } from '../../src/core/narrow';
import { COMMUNITY_QUICK_REPLY_CONTEXTS } from '../../src/community/model/records/vocabulary';
import type { CommunityQuickReply } from '../../src/community/model/rules/quickReplies';
import { isCommunityStaffRoles } from '../../src/community/model/rules/staffMenu';
import { QUICK_REPLIES, type QuickReplySeed } from '../data/quickReplies';
import { requireMember } from '../members';
import { Refusal } from '../refusal';
import { jsonBody } from '../requests';
import { resettable } from '../state';

const LIMIT = 20;
const EVERYWHERE = 'ANY';

const desk = resettable(() => QUICK_REPLIES.map((seed, place) => ({ ...seed, manualOrder: place })));
type QuickReply = QuickReplySeed & { manualOrder: number };

/** What staff have ready for the questions that come again and again. */
export const quickReplies = new Hono()
  .get('/community/staff/macros', (c) => {
    staffOnly(c);
    const context = c.req.query('context');
    const offered = desk.current
      .filter((macro) => macro.context === context || macro.context === EVERYWHERE)
      .toSorted((one, other) => one.manualOrder - other.manualOrder);
    const locale = c.req.query('locale') ?? 'en';
    return c.json({
      macros: offered.map((macro) => record(macro, locale)),
      activeCount: desk.current.length,
      limit: LIMIT,
    });
  })
  .post('/community/staff/macros', async (c) => {
    staffOnly(c);
    const sent = await jsonBody(c);
    if (desk.current.length >= LIMIT) throw new Refusal(409, 'The desk is full');
    const macro = {
      id: crypto.randomUUID(),
      title: '',
      context: EVERYWHERE,
      phrasings: {},
      manualOrder: LIMIT,
    };
    desk.current.push({ ...macro, ...changes(macro, sent) });
    return c.json({ macroId: macro.id });
  })
  .patch('/community/staff/macros/:id', async (c) => {
    staffOnly(c);
    const macro = macroOf(c);
    Object.assign(macro, changes(macro, await jsonBody(c)));
    return c.body(null, 204);
  })
  .delete('/community/staff/macros/:id', (c) => {
    staffOnly(c);
    const macro = macroOf(c);
    desk.current = desk.current.filter((each) => each !== macro);
    return c.body(null, 204);
  })
  .post('/community/staff/macros/:id/render', async (c) => {
    staffOnly(c);
    const { locale, memberSlots, staffSlots } = await jsonBody(c);
    const [wording = ''] = wordings(macroOf(c), text(locale) ?? 'en');
    const names = Object.entries({ ...fields(memberSlots), ...fields(staffSlots) });
    const body = names.reduce((filled, [slot, name]) => filled.replaceAll(slot, String(name)), wording);
    return c.json({ body: body.replace(/ ?\{\w+\}/g, '') });
  });

function staffOnly(c: Context): void {
  if (!isCommunityStaffRoles(requireMember(c).roles)) throw new Refusal(403, 'Only for the team');
}

function macroOf(c: Context): QuickReply {
  const macro = desk.current.find(({ id }) => id === c.req.param('id'));
  if (!macro) throw new Refusal(404, 'There is no such quick reply');
  return macro;
}

function wordings({ phrasings }: QuickReply, locale: string): string[] {
  return phrasings[locale] ?? phrasings.en ?? Object.values(phrasings)[0] ?? [];
}

function record(macro: QuickReply, locale: string): CommunityQuickReply {
  const { id, title, context, manualOrder } = macro;
  const phrasings = wordings(macro, locale);
  return { macroId: id, title, context, phrasings, preview: phrasings[0] ?? '', manualOrder };
}

/** A save names everything but the place; a move names the place alone. */
function changes(macro: QuickReply, sent: Fields): Partial<QuickReply> {
  const manualOrder = number(sent.manualOrder);
  if (manualOrder !== undefined) return { manualOrder };
  const title = text(sent.title);
  const context = oneOf<unknown>(COMMUNITY_QUICK_REPLY_CONTEXTS, sent.context);
  const written = Object.entries(fields(sent.phrasings) ?? {}).map(([locale, lines]) => [
    locale,
    list(lines, text),
  ]);
  if (!title || typeof context !== 'string' || written.length === 0)
    throw new Refusal(400, 'A quick reply has a name, a place and a text');
  return { title, context, phrasings: { ...macro.phrasings, ...Object.fromEntries(written) } };
}
