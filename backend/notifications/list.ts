import { Hono } from 'hono';

import { text } from '../../src/core/narrow';
import type { NotificationEntry } from '../../src/push/notificationRecords';
import { originOf, said, type Reader } from '../catalogue/reader';
import { memberById, requireMember } from '../members';
import { Refusal } from '../refusal';
import { jsonBody, language, noBody } from '../requests';
import { addEntry, entriesOf, keepEntries, type KeptEntry } from './entries';

const unseen = (entries: readonly KeptEntry[]) => entries.filter(({ seenAt }) => !seenAt).length;

export const notificationList = new Hono()
  .get('/notifications/unread-count', (c) => {
    const entries = entriesOf(requireMember(c));
    return c.json({ count: entries.filter(({ read }) => !read).length, unseenCount: unseen(entries) });
  })
  .get('/notifications', (c) => {
    const entries = entriesOf(requireMember(c));
    const page = Number(c.req.query('page'));
    const size = Number(c.req.query('size'));
    if (!Number.isInteger(page) || page < 0 || !(size >= 1 && size <= 50))
      throw new Refusal(400, 'page counts from 0, and size is 1 to 50');
    const reader = { locale: language(c), origin: originOf(c) };
    return c.json({
      data: {
        content: entries.slice(page * size, (page + 1) * size).map((entry) => entryFor(reader, entry)),
        page,
        totalPages: Math.ceil(entries.length / size),
        totalElements: entries.length,
        unseenCount: unseen(entries),
        nextCursor: null,
        paging: 'page',
      },
    });
  })
  .patch('/notifications/read-all', async (c) => {
    const member = requireMember(c);
    await noBody(c);
    keepEntries(
      member,
      entriesOf(member).map((entry) => ({ ...entry, read: true })),
    );
    return c.body(null, 204);
  })
  .patch('/notifications/seen', async (c) => {
    const member = requireMember(c);
    await noBody(c);
    const seenAt = new Date().toISOString();
    keepEntries(
      member,
      entriesOf(member).map((entry) => ({ ...entry, seenAt: entry.seenAt ?? seenAt })),
    );
    return c.body(null, 204);
  })
  .patch('/notifications/:id/read', async (c) => {
    const member = requireMember(c);
    await noBody(c);
    const { id } = known(entriesOf(member), c.req.param('id'));
    keepEntries(
      member,
      entriesOf(member).map((entry) => (entry.id === id ? { ...entry, read: true } : entry)),
    );
    return c.body(null, 204);
  })
  .delete('/notifications/:id', (c) => {
    const member = requireMember(c);
    const { id } = known(entriesOf(member), c.req.param('id'));
    keepEntries(
      member,
      entriesOf(member).filter((entry) => entry.id !== id),
    );
    return c.body(null, 204);
  });

function known(entries: readonly KeptEntry[], id: string): KeptEntry {
  const entry = entries.find((each) => each.id === id);
  if (!entry) throw new Refusal(404, 'There is no such notification');
  return entry;
}

/** Drawings are kept without the origin under which the reader reaches them. */
function entryFor({ locale, origin }: Reader, { title, body, ...kept }: KeptEntry): NotificationEntry {
  const entry = { ...kept, title: said(title, locale), body: body && said(body, locale) };
  const image = entry.subject?.image;
  if (!image) return entry;
  const srcset = image.srcset?.map((rung) => ({ ...rung, url: origin + rung.url }));
  return { ...entry, subject: { ...entry.subject, image: { ...image, url: origin + image.url, srcset } } };
}

/** `POST /members/:id/notifications` with {title, channel?, body?, navigationTarget?} sends one now. */
export const notificationSwitches = new Hono().post('/members/:id/notifications', async (c) => {
  const member = memberById(c.req.param('id'));
  if (!member) throw new Refusal(404, 'There is no such member');
  const sent = await jsonBody(c);
  const body = text(sent.body);
  const entry = addEntry(member, {
    title: { en: text(sent.title) ?? 'News' },
    channel: text(sent.channel) ?? 'SYSTEM',
    body: body ? { en: body } : null,
    navigationTarget: text(sent.navigationTarget) ?? null,
  });
  return c.json(entry, 201);
});
