import { getAvatar, getProfile, getUsernameInfo } from '../../../auth/account/profile';
import type { ApiRequestOptions } from '../../../core/api/apiClient';
import { isAbortError } from '../../../core/errors';
import { logger } from '../../../core/logger';
import { fields, flag, number, text, type Fields } from '../../../core/narrow';
import { needed } from '../../../core/needed';
import { createEvent } from '../../../core/state/event';

export type AccountProfile = {
  displayName: string | null;
  firstName: string | null;
  lastName: string | null;
  avatarUrl: string | null;
  avatarVersion?: number;
  /** A new picture that nobody else sees yet. */
  pendingAvatar: boolean;
};

/** Told to every open copy of the page: the next names to be sent begin with these. */
export const profileSaved = createEvent<[profile: AccountProfile]>();

export type UsernameInfo = { username: string | null; nextChangeAvailableAt: string | null };

/** `hasUpload` is null where only the question about the picture failed. */
export type ProfilePage = { profile: AccountProfile; hasUpload: boolean | null };

export async function fetchProfilePage(options: ApiRequestOptions): Promise<ProfilePage> {
  const [answer, hasUpload] = await Promise.all([getProfile(options), fetchHasUpload(options)]);
  return { profile: accountProfile(needed(fields(fields(answer)?.profile))), hasUpload };
}

/** Whether the member has a picture of their own, which they can remove. */
export async function fetchHasUpload(options: ApiRequestOptions): Promise<boolean | null> {
  try {
    return Boolean(fields(await getAvatar(options))?.upload);
  } catch (failure) {
    if (isAbortError(failure) || options.signal?.aborted) throw failure;
    logger.warn('Profile', 'avatar read failed', failure);
    return null;
  }
}

export function accountProfile(value: unknown): AccountProfile {
  const profile: Fields = fields(value) ?? {};
  return {
    displayName: text(profile.displayName) ?? null,
    firstName: text(profile.firstName) ?? null,
    lastName: text(profile.lastName) ?? null,
    avatarUrl: text(profile.avatarUrl) ?? null,
    avatarVersion: number(profile.avatarVersion),
    pendingAvatar: flag(profile.pendingAvatar) ?? false,
  };
}

export async function fetchUsernameInfo(options: ApiRequestOptions): Promise<UsernameInfo> {
  const info = fields(needed(fields(await getUsernameInfo(options))).data);
  return {
    username: text(info?.username) ?? null,
    nextChangeAvailableAt: text(info?.nextChangeAvailableAt) ?? null,
  };
}
