import { Hono, type Context } from 'hono';

import { CLUBS, KNOWN_HANDLE } from '../data/communityPosts';
import { memberNamed, requireMember, type Member } from '../members';
import { Refusal } from '../refusal';
import { noBody } from '../requests';
import { resettable } from '../state';

/** Everybody once blocked an account that is gone. */
const GONE = { handle: null, displayName: null, createdAt: '2026-03-01T10:00:00Z' };

type Kind = 'blocks' | 'mutes';

/** Since when, by handle. */
type Chosen = Record<Kind, Map<string, string>>;
const choices = resettable(() => new Map<Member, Chosen>());

const chosenBy = (member: Member): Chosen => {
  const { current } = choices;
  const chosen = current.get(member) ?? { blocks: new Map(), mutes: new Map() };
  current.set(member, chosen);
  return chosen;
};

export function hasBlocked(viewer: Member | undefined, handle: string | null): boolean {
  return viewer !== undefined && handle !== null && chosenBy(viewer).blocks.has(handle.toLowerCase());
}

export function hasMuted(viewer: Member | undefined, handle: string | null): boolean {
  return viewer !== undefined && handle !== null && chosenBy(viewer).mutes.has(handle.toLowerCase());
}

/** How things stand from the viewer's side; nobody learns who blocks or mutes them. */
export function relationshipTo(viewer: Member | undefined, handle: string) {
  if (!viewer) return null;
  const { blocks, mutes } = chosenBy(viewer);
  return { blocked: blocks.has(handle.toLowerCase()), muted: mutes.has(handle.toLowerCase()) };
}

/** Whom members don't want to hear from. */
export const relationships = new Hono()
  .get('/user/:kind{blocks|mutes}', (c) => {
    const kind = kindOf(c);
    const chosen = [...chosenBy(requireMember(c))[kind]].toReversed();
    const data = chosen.map(([handle, createdAt]) => ({
      handle,
      displayName: displayNameOf(handle),
      createdAt,
    }));
    return c.json({ data: kind === 'blocks' ? [...data, GONE] : data });
  })
  .put('/user/:kind{blocks|mutes}/:handle', async (c) => {
    const member = requireMember(c);
    await noBody(c);
    const handle = handleOf(c);
    if (handle === member.username?.toLowerCase() || displayNameOf(handle) === undefined)
      throw new Refusal(404, 'There is no such member');
    const chosen = chosenBy(member)[kindOf(c)];
    if (!chosen.has(handle)) chosen.set(handle, new Date().toISOString());
    return c.json({ active: true });
  })
  .delete('/user/:kind{blocks|mutes}/:handle', (c) => {
    chosenBy(requireMember(c))[kindOf(c)].delete(handleOf(c));
    return c.json({ active: false });
  });

function kindOf(c: Context): Kind {
  return c.req.param('kind') === 'blocks' ? 'blocks' : 'mutes';
}

function handleOf(c: Context): string {
  return (c.req.param('handle') ?? '').toLowerCase();
}

/** Undefined where nobody has this handle. */
function displayNameOf(handle: string): string | null | undefined {
  if (handle === KNOWN_HANDLE) return null;
  const club = Object.values(CLUBS).find((each) => each.handle === handle);
  return (club ?? memberNamed(handle))?.displayName;
}
