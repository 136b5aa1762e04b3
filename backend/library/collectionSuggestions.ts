import { Hono, type Context } from 'hono';

import { numberedPage } from '../catalogue/paging';
import { catalogue } from '../data/catalogue';
import { requireMember } from '../members';
import { Refusal } from '../refusal';
import { jsonBody, noBody, requiredTexts } from '../requests';
import { resettable } from '../state';
import { LIMITS } from './collectionLimits';
import { openCollection, ownCollection, type Suggestion } from './collectionStore';

/** How many each member made today. */
const made = resettable(() => new Map<string, number>());

/** Titles that other members suggest to a collection's owner. */
export const collectionSuggestions = new Hono()
  .post('/library/collections/:id/suggestions', async (c) => {
    const by = requireMember(c);
    const { titles, suggestions, owner } = openCollection(c);
    const { contentItemId: ref } = requiredTexts(await jsonBody(c), ['contentItemId']);
    if (owner === by) throw new Refusal(409, 'This collection is yours: just add the title.');
    if (!catalogue().titleByRef.has(ref)) throw new Refusal(404, 'There is no such title');
    if (titles.has(ref) || suggestions.some((suggestion) => suggestion.ref === ref)) {
      throw new Refusal(409, 'Somebody suggested this title already.', {
        errorCode: 'SUGGESTION_ALREADY_EXISTS',
      });
    }
    const today = made.current.get(by.userId) ?? 0;
    if (today >= LIMITS.suggestionsADay) {
      throw new Refusal(409, 'That was your last suggestion for today.', {
        errorCode: 'SUGGESTIONS_DAILY_LIMIT_REACHED',
      });
    }
    made.current.set(by.userId, today + 1);
    suggestions.push({ id: crypto.randomUUID(), ref, createdAt: Date.now() });
    return c.body(null, 204);
  })
  .get('/library/collections/:id/suggestions', (c) => {
    const { suggestions } = ownCollection(c);
    return c.json(
      numberedPage(c, suggestions, ({ id, ref, createdAt }) => ({
        id,
        contentItemId: catalogue().titleByRef.has(ref) ? ref : null,
        createdAt: new Date(createdAt).toISOString(),
      })),
    );
  })
  .post('/library/collections/:id/suggestions/:suggestion/accept', async (c) => {
    const { ref } = await decided(c);
    ownCollection(c).titles.set(ref, null);
    return c.body(null, 204);
  })
  .post('/library/collections/:id/suggestions/:suggestion/dismiss', async (c) => {
    await decided(c);
    return c.body(null, 204);
  });

/** A suggestion is gone once its owner has decided. */
async function decided(c: Context): Promise<Suggestion> {
  await noBody(c);
  const { suggestions } = ownCollection(c);
  const place = suggestions.findIndex(({ id }) => id === c.req.param('suggestion'));
  const [suggestion] = place < 0 ? [] : suggestions.splice(place, 1);
  if (!suggestion) throw new Refusal(404, 'There is no such suggestion');
  return suggestion;
}
