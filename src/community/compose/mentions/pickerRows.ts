import { avatarUrlWithVersion } from '../../../core/routes/profilePaths';
import type { ImageRecord } from '../../../design/images/imageRecord';
import { drawableImage } from '../../../design/images/sizeLadder';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import type {
  CommunityMentionCollection,
  CommunityMentionMember,
  CommunityMentionPicker,
  CommunityMentionTitle,
} from '../../model/records/findings';
import {
  communityMentionEpisodeLabel,
  communityMentionInsertText,
  splitMentionTitles,
  type CommunityMentionScope,
} from '../../model/rules/mentionPicker';

export type MentionArt =
  | { kind: 'poster' | 'cover'; url: string | null; image: ImageRecord | null }
  | { kind: 'still'; url: string | null }
  | { kind: 'avatar'; url: string | null; displayName: string | null; handle: string };

export type MentionPickerRow = {
  scope: CommunityMentionScope;
  key: string;
  targetId: string;
  /** What it writes into the text. */
  insert: string;
  primary: string;
  secondary?: string;
  alreadyAvailable?: boolean;
  staff?: boolean;
  art: MentionArt;
};

export type MentionRows = Record<CommunityMentionScope, MentionPickerRow[]>;

export function mentionRows(found: CommunityMentionPicker, locale: LocaleCode): MentionRows {
  const { titles, episodes } = splitMentionTitles(found.titles);
  return {
    TITLES: titles.map(titleRow),
    EPISODES: episodes.map(episodeRow),
    PEOPLE: found.members.map(memberRow),
    COLLECTIONS: found.collections.map((collection) => collectionRow(collection, locale)),
  };
}

function titleRow(found: CommunityMentionTitle): MentionPickerRow {
  const { publicId, title, year, alreadyAvailable } = found;
  return {
    ...row('TITLES', publicId, communityMentionInsertText({ scope: 'TITLES', title, year })),
    primary: title,
    secondary: year ? String(year) : undefined,
    alreadyAvailable,
    art: { kind: 'poster', url: address(found.posterUrl), image: drawableImage(found.poster) },
  };
}

function episodeRow(found: CommunityMentionTitle): MentionPickerRow {
  return {
    ...row('EPISODES', found.publicId, communityMentionInsertText({ ...found, scope: 'EPISODES' })),
    primary: communityMentionEpisodeLabel(found),
    alreadyAvailable: found.alreadyAvailable,
    art: { kind: 'still', url: address(found.stillUrl) },
  };
}

function memberRow(found: CommunityMentionMember): MentionPickerRow {
  const { handle, staff, avatarUrl, avatarVersion } = found;
  const displayName = found.displayName || null;
  return {
    ...row('PEOPLE', handle, communityMentionInsertText({ scope: 'PEOPLE', handle })),
    primary: `@${handle}`,
    secondary: displayName ?? undefined,
    staff,
    art: {
      kind: 'avatar',
      url: avatarUrlWithVersion(address(avatarUrl), avatarVersion),
      displayName,
      handle,
    },
  };
}

function collectionRow(found: CommunityMentionCollection, locale: LocaleCode): MentionPickerRow {
  const { id, title, memberCount = 0 } = found;
  return {
    ...row('COLLECTIONS', id, communityMentionInsertText({ scope: 'COLLECTIONS', title })),
    primary: title,
    secondary: t(locale, 'community.mention.collectionMeta', { count: memberCount }),
    art: { kind: 'cover', url: address(found.coverUrl), image: drawableImage(found.cover) },
  };
}

function row(scope: CommunityMentionScope, targetId: string, insert: string) {
  return { scope, key: `${scope}:${targetId}`, targetId, insert };
}

function address(url: string | null | undefined): string | null {
  return url?.trim() ? url : null;
}
