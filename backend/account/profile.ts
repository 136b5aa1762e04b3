import { Hono } from 'hono';

import { COMMUNITY_CONTENT_REJECTED_CODE } from '../../src/community/model/records/codes';
import { communityBioLooksLikeItHasALink } from '../../src/community/model/rules/bio';
import { normalizeUsername, validateUsernameFormat } from '../../src/auth/usernames/usernameRules';
import { memberAt, memberNamed, requireMember, type Member } from '../members';
import { Refusal } from '../refusal';
import { jsonBody } from '../requests';
import { resettable } from '../state';

const DAY_MS = 86_400_000;
const DAYS_BETWEEN_NAMES = 30;

type Avatar = { image: File; isUnderReview: boolean };

const names = resettable(() => new Map<string, { firstName: string; lastName: string }>());
const avatars = resettable(() => new Map<string, Avatar>());

export const profile = new Hono()
  .get('/user/profile', (c) => c.json({ profile: profileOf(requireMember(c)) }))
  .patch('/user/profile', async (c) => {
    const member = requireMember(c);
    const { displayName, firstName, lastName } = await jsonBody(c);
    if (displayName === 'Admin') throw new Refusal(400, 'This name is not for members');
    member.displayName = String(displayName ?? '') || null;
    names.current.set(member.userId, {
      firstName: String(firstName ?? ''),
      lastName: String(lastName ?? ''),
    });
    return c.json({ profile: profileOf(member) });
  })

  .get('/user/profile/avatar', (c) => {
    const avatar = avatars.current.get(requireMember(c).userId);
    return c.json({ upload: avatar ? { type: avatar.image.type, size: avatar.image.size } : null });
  })
  .post('/user/profile/avatar', async (c) => {
    const member = requireMember(c);
    const { file } = await c.req.parseBody();
    if (!(file instanceof File) || file.size === 0) throw new Refusal(400, 'No picture came along');
    if (!file.type.startsWith('image/')) throw new Refusal(400, 'This is no picture');
    // What a newcomer uploads is looked at first.
    const isUnderReview = memberAt('new-here@lumora.example') === member;
    avatars.current.set(member.userId, { image: file, isUnderReview });
    showAvatar(member, new URL(c.req.url).origin);
    return c.json({});
  })
  .delete('/user/profile/avatar', (c) => {
    const member = requireMember(c);
    avatars.current.delete(member.userId);
    showAvatar(member, '');
    return c.json({ message: 'Your photo was removed' });
  })
  .put('/community/me/bio', async (c) => {
    const member = requireMember(c);
    const bio = String((await jsonBody(c)).bio ?? '');
    if (communityBioLooksLikeItHasALink(bio)) {
      throw new Refusal(400, 'Links are not allowed in a bio.', {
        errorCode: COMMUNITY_CONTENT_REJECTED_CODE,
        errors: [{ field: 'bio', message: 'Links are not allowed in a bio.' }],
        metadata: { reason: 'TOO_MANY_LINKS' },
      });
    }
    member.bio = bio || undefined;
    return c.json({ bio: member.bio ?? null });
  })
  .patch('/user/username', async (c) => {
    const member = requireMember(c);
    const { newUsername } = await jsonBody(c);
    const name = String(newUsername);
    if (nextRename(member)) throw new Refusal(409, 'You changed your username a short while ago');
    if (!validateUsernameFormat(name).valid || (memberNamed(normalizeUsername(name)) ?? member) !== member)
      throw new Refusal(409, 'This username is taken');
    member.username = name;
    member.renamedAt = Date.now();
    return c.json({});
  });

/** The pictures have addresses of their own, which need no session. */
export const avatarFiles = new Hono().get('/:userId', (c) => {
  const avatar = avatars.current.get(c.req.param('userId'));
  if (!avatar) throw new Refusal(404, 'There is no such picture');
  return c.body(avatar.image.stream(), 200, { 'Content-Type': avatar.image.type });
});

export function nextRename({ renamedAt = 0 }: Member): string | null {
  const next = renamedAt + DAYS_BETWEEN_NAMES * DAY_MS;
  return next > Date.now() ? new Date(next).toISOString() : null;
}

function showAvatar(member: Member, origin: string): void {
  const avatar = avatars.current.get(member.userId);
  if (avatar?.isUnderReview) return;
  member.avatarUrl = avatar ? `${origin}/files/avatars/${member.userId}` : null;
  member.avatarVersion += 1;
}

function profileOf(member: Member) {
  const { displayName, avatarUrl, avatarVersion, userId } = member;
  return {
    displayName,
    firstName: null,
    lastName: null,
    ...names.current.get(userId),
    avatarUrl,
    avatarVersion,
    pendingAvatar: avatars.current.get(userId)?.isUnderReview ?? false,
  };
}
