/*
 * Reads and changes the member's preferences, which are one object held on the member that
 * requireMember returns. The general patch merges several fields at once, while the language has
 * its own route, which checks the value against the supported locales before writing it.
 */
import { Hono } from 'hono';

import { SUPPORTED_LOCALES } from '../../src/i18n/locales';
import { requireMember } from '../members';
import { Refusal } from '../refusal';
import { jsonBody, requiredTexts } from '../requests';

/** Read-only, or changed at an address of their own. */
const FIXED_PREFERENCES = new Set(['language', 'theme', 'effectiveTheme', 'themeLocked', 'historyPaused']);

export const preferences = new Hono()
  .get('/user/preferences', (c) => c.json(requireMember(c).preferences))
  .patch('/user/preferences', async (c) => {
    const { preferences: held } = requireMember(c);
    const patch = await jsonBody(c);
    // One bad name sinks the whole patch: sending fontSize to a member without it, or theme to
    // anyone, ends in the refusal below before anything is merged.
    const refused = Object.keys(patch).filter((name) => !(name in held) || FIXED_PREFERENCES.has(name));
    // An empty patch is refused too, with an empty errors list.
    if (refused.length || !Object.keys(patch).length) {
      throw new Refusal(400, 'Nothing here can be changed this way', {
        errors: refused.map((field) => ({ field, message: 'This field can not be changed here' })),
      });
    }
    // Fields that the patch leaves out keep their values, and the answer is the full object.
    return c.json(Object.assign(held, patch));
  })
  .patch('/user/preferences/language', async (c) => {
    const member = requireMember(c);
    const { language } = requiredTexts(await jsonBody(c), ['language']);
    if (!SUPPORTED_LOCALES.some((code) => code === language)) {
      throw new Refusal(400, 'Unknown language', {
        errors: [{ field: 'language', message: 'Unknown language' }],
      });
    }
    member.preferences.language = language;
    return c.json(member.preferences);
  });
