import { Hono } from 'hono';

import { securityOf } from '../auth/accounts';
import { redeemCode, sendCode } from '../auth/codes';
import { said } from '../catalogue/reader';
import { postRecord, replyRecord } from '../community/records';
import { allPosts, isBy } from '../community/store';
import { viewerOf } from '../community/viewer';
import type { Words } from '../data/model';
import { collectionRecord } from '../library/collectionRecords';
import { collectionsOf } from '../library/collectionStore';
import { marksOf } from '../library/marks';
import { endSessionsOf, memberInAnyCase } from '../members';
import { Refusal } from '../refusal';
import { jsonBody, language, requiredTexts } from '../requests';

const GRACE_DAYS = 30;
const DAY_MS = 86_400_000;

/** Why members leave. */
const REASONS: Readonly<Record<string, Words>> = {
  privacy: {
    en: 'I worry about my privacy',
    de: 'Ich mache mir Sorgen um meine Daten',
    es: 'Me preocupa mi privacidad',
    ar: 'أقلق بشأن خصوصيتي',
  },
  content: {
    en: 'I don’t find what I want to watch',
    de: 'Ich finde nicht, was ich sehen möchte',
    es: 'No encuentro lo que quiero ver',
    ar: 'لا أجد ما أريد مشاهدته',
  },
  cost: { en: 'It costs too much', de: 'Es kostet zu viel', es: 'Cuesta demasiado', ar: 'التكلفة مرتفعة' },
  notifications: {
    en: 'I get too many messages',
    de: 'Ich bekomme zu viele Nachrichten',
    es: 'Recibo demasiados mensajes',
    ar: 'تصلني رسائل كثيرة جدًا',
  },
  other: { en: 'Something else', de: 'Etwas anderes', es: 'Otra cosa', ar: 'سبب آخر' },
};

/** What members may do also while they owe something: take their data along, and leave. */
export const ownData = new Hono()
  .get('/user/data-export', (c) => {
    const member = memberInAnyCase(c);
    const { preferences, ...profile } = member;
    const { watchlist, notInterested } = marksOf(member);
    const viewer = { ...viewerOf(c), member };
    const posts = allPosts();
    const replies = posts.flatMap((post) => post.replies);
    const data = {
      exportedAt: new Date().toISOString(),
      profile,
      preferences,
      library: {
        watchlist: [...watchlist.keys()],
        notInterested: [...notInterested.keys()],
        collections: collectionsOf(member).map((collection) => ({
          ...collectionRecord(collection, viewer, member),
          titles: [...collection.titles.keys()],
        })),
      },
      community: {
        posts: posts.filter((post) => isBy(post, member)).map((post) => postRecord(post, viewer)),
        replies: replies.filter((reply) => isBy(reply, member)).map((reply) => replyRecord(reply, viewer)),
      },
    };
    return c.json({ data });
  })
  .get('/user/account/delete/reasons', (c) => {
    memberInAnyCase(c);
    return c.json({
      categories: Object.entries(REASONS).map(([code, words]) => ({
        code,
        label: said(words, language(c)),
        reasons: [{ code: `${code}.general` }],
      })),
      allowCustomReason: true,
      customReasonMaxLength: 300,
    });
  })
  .post('/user/account/delete/request', async (c) => {
    const member = memberInAnyCase(c);
    const { currentPassword, preferredChannel } = await jsonBody(c);
    const { password } = securityOf(member);
    if (password !== null && currentPassword !== password) {
      const message = 'That password is not right';
      throw new Refusal(400, message, { errors: [{ field: 'currentPassword', message }] });
    }
    const bySms = preferredChannel === 'SMS' && member.phone !== null;
    const to = (bySms ? member.phone : member.email) ?? member.phone;
    if (!to) throw new Refusal(409, 'Add an email address or a phone number first');
    sendCode(`delete ${member.userId}`, { via: bySms ? 'sms' : 'mail', to });
    return c.json({ channel: bySms ? 'SMS' : 'EMAIL' });
  })
  .post('/user/account/delete/confirm', async (c) => {
    const member = memberInAnyCase(c);
    const { code } = requiredTexts(await jsonBody(c), ['code']);
    redeemCode(`delete ${member.userId}`, code);
    member.deletionAt = new Date(Date.now() + GRACE_DAYS * DAY_MS).toISOString();
    endSessionsOf(member);
    return c.json({
      scheduledFor: member.deletionAt,
      daysRemaining: GRACE_DAYS,
      gracePeriodDays: GRACE_DAYS,
    });
  });
