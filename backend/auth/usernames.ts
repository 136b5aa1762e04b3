/*
 * Shows a member's username, tells whether a name is free, and sets a first one. The availability
 * check and the setting route apply the same two tests, the format rules and isTaken, so they
 * agree on a name given in normalized form.
 */
import { Hono } from 'hono';

import { normalizeUsername, validateUsernameFormat } from '../../src/auth/usernames/usernameRules';
import { nextRename } from '../account/profile';
import { memberInAnyCase, memberNamed } from '../members';
import { Refusal } from '../refusal';
import { jsonBody, requiredTexts } from '../requests';

/** Nobody gets these names. */
const RESERVED = new Set(['admin', 'lumora', 'support', 'taken']);

export const usernames = new Hono()
  .get('/user/username', (c) => {
    const member = memberInAnyCase(c);
    return c.json({ data: { username: member.username, nextChangeAvailableAt: nextRename(member) } });
  })
  .get('/user/username/availability', (c) => {
    const name = normalizeUsername(c.req.query('username'));
    return c.json({ available: validateUsernameFormat(name).valid && !isTaken(name) });
  })
  .post('/user/username', async (c) => {
    const member = memberInAnyCase(c);
    const { username } = requiredTexts(await jsonBody(c), ['username']);
    // This route gives a first name only, so a member who has one is refused before the new name
    // is examined.
    if (member.username)
      throw new Refusal(409, 'You have a username already', { errorCode: 'USERNAME_ALREADY_SET' });
    // A malformed name gets the same answer as a taken one.
    if (!validateUsernameFormat(username).valid || isTaken(username)) {
      const message = 'This username is taken';
      throw new Refusal(409, message, { errors: [{ field: 'username', message }] });
    }
    member.username = username;
    return c.json({ data: { username } });
  });

/**
 * Normalizes for itself, so callers may pass a name as typed; reserved names and members are both
 * looked up in the normalized form.
 */
function isTaken(username: string): boolean {
  const name = normalizeUsername(username);
  return RESERVED.has(name) || memberNamed(name) !== undefined;
}
