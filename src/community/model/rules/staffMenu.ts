/*
 * Builds the menu that staff get for a post or reply and the values that its actions write. The
 * menu is put together in layers: marks and pin first, then what fits the request's state, then
 * what concerns the author. The checks for staff and for removed items are made once at the entry,
 * so the inner helpers rely on them. Marks, pins and reasons each have a small function of their
 * own that turns a choice into a body or a yes or no.
 */
import { oneOf } from '../../../core/narrow';
import { COMMUNITY_PIN_HOURS, COMMUNITY_STAFF_ROLES } from '../records/vocabulary';

export const COMMUNITY_STAFF_MENU_ITEMS = [
  'PIN',
  'UNPIN',
  'LOCK',
  'UNLOCK',
  'MARK_SPOILER',
  'UNMARK_SPOILER',
  'MARK_NSFW',
  'UNMARK_NSFW',
  'CHANGE_TO_POST',
  'CHANGE_TO_REQUEST',
  'CLOSE_REQUEST',
  'REOPEN_REQUEST',
  'VIEW_PROFILE',
  'DELETE',
] as const;
export type CommunityStaffMenuItem = (typeof COMMUNITY_STAFF_MENU_ITEMS)[number];

export type CommunityStaffMenuInput = {
  isStaff: boolean;
  target: 'POST' | 'REPLY';
  isMine: boolean;
  removed: boolean;
  flair?: string | null;
  pinned?: boolean;
  /** Replies have none. */
  postFlags: { locked: boolean; spoiler: boolean; nsfw: boolean } | null;
  requestState?: string | null;
  requestsEnabled: boolean;
  profilesEnabled: boolean;
  hasAuthorHandle: boolean;
};

/** With or without the backend's prefix. */
export function isCommunityStaffRoles(roles: readonly string[] | null | undefined): boolean {
  // The prefix comes off once and just at the start of a role; a missing list gives false.
  return Boolean(
    roles?.some((role) => oneOf<string>(COMMUNITY_STAFF_ROLES, role.replace(/^ROLE_/, '')) !== undefined),
  );
}

/** What staff can do with a post or a reply. On their own they may set a mark, but not take one away. */
export function communityStaffMenuItems(input: CommunityStaffMenuInput): CommunityStaffMenuItem[] {
  const { isStaff, target, isMine, removed, profilesEnabled, hasAuthorHandle } = input;
  if (!isStaff || removed) return [];
  // The order here is the order in the menu. Replies skip the post items, so they offer the
  // profile and deletion at most.
  return [
    ...(target === 'POST' ? postItems(input) : []),
    ...(!isMine && profilesEnabled && hasAuthorHandle ? (['VIEW_PROFILE'] as const) : []),
    ...(isMine ? [] : (['DELETE'] as const)),
  ];
}

function postItems(input: CommunityStaffMenuInput): CommunityStaffMenuItem[] {
  const { isMine, pinned, postFlags } = input;
  // An unknown pin state counts as not pinned.
  const items: CommunityStaffMenuItem[] = [pinned === true ? 'UNPIN' : 'PIN'];
  if (postFlags) {
    const { locked, spoiler, nsfw } = postFlags;
    // One's own post gets no lock item in either direction.
    if (!isMine) items.push(locked ? 'UNLOCK' : 'LOCK');
    // On one's own post the item is there while the mark is missing and goes once it is set, so
    // UNMARK_SPOILER can't come up there. On the posts of others it switches between the two.
    if (!spoiler || !isMine) items.push(spoiler ? 'UNMARK_SPOILER' : 'MARK_SPOILER');
    if (!nsfw || !isMine) items.push(nsfw ? 'UNMARK_NSFW' : 'MARK_NSFW');
  }
  return [...items, ...requestItems(input)];
}

function requestItems({
  requestsEnabled,
  flair,
  requestState,
}: CommunityStaffMenuInput): CommunityStaffMenuItem[] {
  if (!requestsEnabled) return [];
  if (flair === 'DISCUSSION') return ['CHANGE_TO_REQUEST'];
  // A request whose state isn't known offers nothing, as neither closing nor reopening could be
  // chosen for it.
  if (flair !== 'REQUEST' || !requestState) return [];
  // Each state other than OPEN counts as answered here, so reopening is all that is offered.
  return requestState === 'OPEN' ? ['CHANGE_TO_POST', 'CLOSE_REQUEST'] : ['REOPEN_REQUEST'];
}

export type CommunityStaffPostFlag = 'lock' | 'spoiler' | 'nsfw';
export type CommunityStaffPostFlagWrite = { flag: CommunityStaffPostFlag; enabled: boolean };

/** What an item that sets or clears a mark writes; null for the others. */
export function communityStaffPostFlagWrite(item: string): CommunityStaffPostFlagWrite | null {
  // The flag is called `lock` here but `locked` in the menu's `postFlags`, so the two can't be
  // used for each other.
  switch (item) {
    case 'LOCK':
    case 'UNLOCK':
      return { flag: 'lock', enabled: item === 'LOCK' };
    case 'MARK_SPOILER':
    case 'UNMARK_SPOILER':
      return { flag: 'spoiler', enabled: item === 'MARK_SPOILER' };
    case 'MARK_NSFW':
    case 'UNMARK_NSFW':
      return { flag: 'nsfw', enabled: item === 'MARK_NSFW' };
    default:
      return null;
  }
}

export function communityStaffPinBody(
  enabled: boolean,
  hours?: number | null,
): { enabled: boolean; pinHours?: number } {
  // Hours count when pinning and when they are among those on offer. Otherwise the key is left out
  // altogether, and the pin has no end.
  const pinHours = enabled ? oneOf<number>(COMMUNITY_PIN_HOURS, hours) : undefined;
  return pinHours === undefined ? { enabled } : { enabled, pinHours };
}

/** Staff say why they act; where members are told a reason, they choose it too. */
export function isCommunityStaffReasonComplete({
  note,
  withReasonClass,
  reasonClass,
}: {
  note: string;
  withReasonClass: boolean;
  reasonClass?: string | null;
}): boolean {
  // A note of spaces doesn't count. The reason class matters just where `withReasonClass` asks for
  // it.
  return note.trim() !== '' && (!withReasonClass || Boolean(reasonClass));
}
