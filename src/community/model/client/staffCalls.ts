import { apiGet, apiPatch, apiPost, type ApiRequestOptions } from '../../../core/api/apiClient';
import { fields, number } from '../../../core/narrow';
import type { CommunityStaffRequest } from '../records/posts';
import { communityStaffPinBody, type CommunityStaffPostFlag } from '../rules/staffMenu';
import {
  communityStaffResolveBody,
  type CommunityStaffMerge,
  type CommunityStaffResolution,
} from '../rules/staffRequests';
import { staffRequest } from './postAnswers';
import {
  communityStaffFlairPath,
  communityStaffHidePath,
  communityStaffPinPath,
  communityStaffPostFlagPath,
  communityStaffReopenPath,
  communityStaffRequestPath,
  communityStaffResolvePath,
} from './staffPaths';

/** What staff see of a request, with the number of those who want the title. */
export type CommunityStaffRequestRow = CommunityStaffRequest & { joinCount: number };
export type CommunityStaffResolveResult = { merge: CommunityStaffMerge | null };

export async function getCommunityRequestRowAsStaff(
  postId: string,
  options?: ApiRequestOptions,
): Promise<CommunityStaffRequestRow> {
  const row = fields(await apiGet(communityStaffRequestPath(postId), options));
  return { ...staffRequest(row), joinCount: number(row?.joinCount) ?? 0 };
}

export async function hideCommunityContentAsStaff(
  { kind, id }: { kind: 'POST' | 'REPLY'; id: string },
  reason: { reasonClass: string; internalReason: string },
  options?: ApiRequestOptions,
): Promise<void> {
  const { reasonClass, internalReason } = reason;
  await apiPost(communityStaffHidePath(kind, id), { reasonClass, internalReason }, options);
}

export async function setCommunityPostPinnedAsStaff(
  postId: string,
  enabled: boolean,
  hours: number | null,
  options?: ApiRequestOptions,
): Promise<void> {
  await apiPost(communityStaffPinPath(postId), communityStaffPinBody(enabled, hours), options);
}

export async function setCommunityPostFlagAsStaff(
  postId: string,
  flag: CommunityStaffPostFlag,
  enabled: boolean,
  options?: ApiRequestOptions,
): Promise<void> {
  await apiPost(communityStaffPostFlagPath(postId, flag), { enabled }, options);
}

export async function changeCommunityPostFlairAsStaff(
  postId: string,
  flair: 'DISCUSSION' | 'REQUEST',
  options?: ApiRequestOptions,
): Promise<void> {
  await apiPatch(communityStaffFlairPath(postId), { flair }, options);
}

export async function resolveCommunityRequestAsStaff(
  postId: string,
  resolution: CommunityStaffResolution,
  options?: ApiRequestOptions,
): Promise<CommunityStaffResolveResult> {
  const body = communityStaffResolveBody(resolution);
  const answer = fields(await apiPost(communityStaffResolvePath(postId), body, options));
  const merge = fields(answer?.merge);
  return {
    merge: merge
      ? { movedJoiners: number(merge.movedJoiners) ?? 0, skippedJoiners: number(merge.skippedJoiners) ?? 0 }
      : null,
  };
}

export async function reopenCommunityRequestAsStaff(
  postId: string,
  { internalReason }: { internalReason: string },
  options?: ApiRequestOptions,
): Promise<void> {
  await apiPost(communityStaffReopenPath(postId), { internalReason }, options);
}
