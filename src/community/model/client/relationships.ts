import { apiDelete, apiGet, apiPut, type ApiRequestOptions } from '../../../core/api/apiClient';
import { unlessArrived } from '../../../core/api/sendOnce';
import { fields, listOf, text } from '../../../core/narrow';
import { needed } from '../../../core/needed';
import { createEvent } from '../../../core/state/event';
import type { CommunityAuthor, Maybe } from '../records/posts';

/** Members whom a member doesn't want to hear from. */
export type RelationshipKind = 'block' | 'mute';

/** Without a handle, the account is gone. */
export type RelationshipEntry = { handle: string | null; displayName: string | null; createdAt: string };
export type RelationshipState = { blocked?: Maybe<boolean>; muted?: Maybe<boolean> };

export const USER_BLOCKS_PATH = '/user/blocks';
export const USER_MUTES_PATH = '/user/mutes';
/** Nobody learns who blocks or mutes them. */
export const RELATIONSHIPS_HAVE_INBOUND_ENDPOINT = false;

/** Told of each block and mute that is set or taken back, with the other member's bare handle in small letters. */
export const relationshipChanged = createEvent<[handle: string, change: RelationshipState]>();

/** Told with what knows the blocked member, so that their rows go from every open list. */
export const memberBlocked = createEvent<[isTheirs: (author: Maybe<CommunityAuthor>) => boolean]>();

/** Told when a block or mute is taken back: what lists left out has to be read. */
export const memberBack = createEvent();

export async function fetchRelationships(
  kind: RelationshipKind,
  options?: ApiRequestOptions,
): Promise<{ data: RelationshipEntry[] }> {
  const answer = fields(await apiGet(relationshipListPath(kind), options));
  return { data: needed(listOf(entryFrom)(answer?.data)) };
}

export async function createRelationship(
  kind: RelationshipKind,
  handle: string,
  options?: ApiRequestOptions,
): Promise<{ active: boolean }> {
  return told(kind, handle, setterFrom(await apiPut(relationshipPath(kind, handle), undefined, options)));
}

export async function removeRelationship(
  kind: RelationshipKind,
  handle: string,
  options?: ApiRequestOptions,
): Promise<{ active: boolean }> {
  return told(kind, handle, setterFrom(await apiDelete(relationshipPath(kind, handle), options)));
}

/** Turns it on or off, also where the answer is lost: the member's list tells whether it was done. */
export async function setRelationship(
  kind: RelationshipKind,
  on: boolean,
  handle: string,
  options?: ApiRequestOptions,
): Promise<{ active: boolean }> {
  let active = on;
  const write = (on ? createRelationship : removeRelationship)(kind, handle, options);
  const isListed = async () => {
    const { data } = await fetchRelationships(kind, options);
    return data.some((entry) => bareHandle(entry.handle) === bareHandle(handle));
  };
  await unlessArrived(
    write.then((answer) => void ({ active } = answer)),
    async () => {
      if ((await isListed()) !== on) return false;
      told(kind, handle, { active });
      return true;
    },
  );
  return { active };
}

const bareHandle = (handle: Maybe<string>) => relationshipHandle(handle).toLowerCase();

function told(kind: RelationshipKind, handle: string, answer: { active: boolean }): { active: boolean } {
  const { active } = answer;
  const bare = bareHandle(handle);
  relationshipChanged.tell(bare, kind === 'block' ? { blocked: active } : { muted: active });
  if (shouldReloadAfterRelationship(kind, active))
    memberBlocked.tell((author) => author?.handle?.toLowerCase() === bare);
  if (!active) memberBack.tell();
  return answer;
}

/** A handle as paths take it: never one that would name the folder above. */
export function relationshipHandle(handle: string | null | undefined): string {
  const bare = (handle ?? '').trim().replace(/^@/, '');
  return bare === '.' || bare === '..' ? '' : bare;
}

export function blockPath(handle: string): string {
  return `${USER_BLOCKS_PATH}/${encodeURIComponent(relationshipHandle(handle))}`;
}

export function mutePath(handle: string): string {
  return `${USER_MUTES_PATH}/${encodeURIComponent(relationshipHandle(handle))}`;
}

export function relationshipPath(kind: RelationshipKind, handle: string): string {
  return kind === 'block' ? blockPath(handle) : mutePath(handle);
}

export function relationshipListPath(kind: RelationshipKind): string {
  return kind === 'block' ? USER_BLOCKS_PATH : USER_MUTES_PATH;
}

export function isDeletedAccount(entry: { handle?: Maybe<string> }): boolean {
  return relationshipHandle(entry.handle) === '';
}

export function canBeRemoved(entry: { handle?: Maybe<string> }): boolean {
  return !isDeletedAccount(entry);
}

/** Only where the backend says how things stand now. */
export function canManageRelationships(state: Maybe<RelationshipState>, handle: Maybe<string>): boolean {
  const isKnown = typeof state?.blocked === 'boolean' && typeof state.muted === 'boolean';
  return isKnown && relationshipHandle(handle) !== '';
}

export function relationshipIsOn(state: Maybe<RelationshipState>, kind: RelationshipKind): boolean {
  return (kind === 'block' ? state?.blocked : state?.muted) === true;
}

export function isAppliedSetter(answer: { active: boolean }, wanted: boolean): boolean {
  return answer.active === wanted;
}

/** A member who isn't found can't be blocked either: that is a failure like any other. */
export function putTolerates404(): boolean {
  return false;
}

export function deleteTolerates404(): boolean {
  return false;
}

/** A blocked member's posts have to go from the screen; a muted one's may stay until the next read. */
export function shouldReloadAfterRelationship(kind: RelationshipKind, active: boolean): boolean {
  return kind === 'block' && active;
}

function entryFrom(value: unknown): RelationshipEntry | undefined {
  const entry = fields(value);
  return (
    entry && {
      handle: text(entry.handle) ?? null,
      displayName: text(entry.displayName) ?? null,
      createdAt: text(entry.createdAt) ?? '',
    }
  );
}

function setterFrom(answer: unknown): { active: boolean } {
  const body = fields(answer);
  if (!body) throw new Error('The answer doesn’t say whether the relationship is on');
  return { active: body.active === true };
}
