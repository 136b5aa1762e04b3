import type { CommunityStaffPostFlag } from '../rules/staffMenu';

export const COMMUNITY_STAFF_PATH = '/community/staff';
export const COMMUNITY_STAFF_MACROS_PATH = `${COMMUNITY_STAFF_PATH}/macros`;

export function communityStaffRequestPath(postId: string): string {
  return `${COMMUNITY_STAFF_PATH}/requests/${encodeURIComponent(postId)}`;
}

export function communityStaffResolvePath(postId: string): string {
  return `${communityStaffRequestPath(postId)}/resolve`;
}

export function communityStaffReopenPath(postId: string): string {
  return `${communityStaffRequestPath(postId)}/reopen`;
}

export function communityStaffHidePath(kind: 'POST' | 'REPLY', id: string): string {
  return `${COMMUNITY_STAFF_PATH}/content/${kind}/${encodeURIComponent(id)}/hide`;
}

export function communityStaffPinPath(postId: string): string {
  return `${staffPostPath(postId)}/pin`;
}

export function communityStaffPostFlagPath(postId: string, flag: CommunityStaffPostFlag): string {
  return `${staffPostPath(postId)}/${flag}`;
}

export function communityStaffFlairPath(postId: string): string {
  return `${staffPostPath(postId)}/flair`;
}

export function communityStaffMacrosPath({ context, locale }: { context: string; locale: string }): string {
  return `${COMMUNITY_STAFF_MACROS_PATH}?context=${context}&locale=${encodeURIComponent(locale)}`;
}

export function communityStaffMacroPath(macroId: string): string {
  return `${COMMUNITY_STAFF_MACROS_PATH}/${encodeURIComponent(macroId)}`;
}

export function communityStaffMacroRenderPath(macroId: string): string {
  return `${communityStaffMacroPath(macroId)}/render`;
}

function staffPostPath(postId: string): string {
  return `${COMMUNITY_STAFF_PATH}/posts/${encodeURIComponent(postId)}`;
}
