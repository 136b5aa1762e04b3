import { Hono, type Context } from 'hono';

import { relationshipTo } from '../community/relationships';
import { numberedPage } from '../catalogue/paging';
import { originOf } from '../catalogue/reader';
import { PASTS } from '../data/pasts';
import { memberById, memberNamed, signedInMember, type Member } from '../members';
import { Refusal } from '../refusal';
import { language } from '../requests';
import { collectionRecord } from './collectionRecords';
import { collectionsOf } from './collectionStore';
import { marksOf } from './marks';

/** A member's public page. Some counts are for the member alone. */
export const profiles = new Hono()
  .get('/library/profile/:handle', (c) => {
    const member = memberAt(c);
    const isOwner = member === signedInMember(c);
    const { watchlist, notInterested } = marksOf(member);
    const { username, userId, displayName, avatarUrl, avatarVersion, createdAt } = member;
    return c.json({
      handle: username ?? userId,
      displayName,
      bio: null,
      bioTranslation: null,
      avatarUrl,
      avatarVersion,
      joinedAt: createdAt,
      isOwner,
      relationship: relationshipTo(signedInMember(c), username ?? userId),
      counts: {
        collections: collectionsOf(member).length,
        posts: 0,
        replies: 0,
        ...(isOwner && { watchlist: watchlist.size, notInterested: notInterested.size }),
        ...PASTS[member.email ?? '']?.counts,
      },
    });
  })
  .get('/library/profile/:handle/collections', (c) => {
    const member = memberAt(c);
    const viewer = signedInMember(c);
    const reader = { locale: language(c), origin: originOf(c) };
    const shown = collectionsOf(member).filter(({ privacy }) => member === viewer || privacy === 'PUBLIC');
    return c.json(numberedPage(c, shown, (collection) => collectionRecord(collection, reader, viewer)));
  });

function memberAt(c: Context): Member {
  const handle = c.req.param('handle') ?? '';
  const member = memberNamed(handle.toLowerCase()) ?? memberById(handle);
  if (member) return member;
  throw new Refusal(404, 'There is no such member', { errorCode: 'PROFILE_NOT_FOUND' });
}
