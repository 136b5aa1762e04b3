import type { CollectionMember, CollectionOwner, CollectionRecord } from '../../src/collections/records';
import type { CatalogRef } from '../../src/core/catalogRefs';
import { imageRecord } from '../art/imageRecords';
import { seasonCard, titleCard } from '../catalogue/cards';
import { said, type Reader } from '../catalogue/reader';
import { catalogue } from '../data/catalogue';
import type { Member } from '../members';
import { collectionById, isHeld, PUBLIC_MINIMUM, savesOf, type Collection } from './collectionStore';

const COVER_POSTERS = 4;

/** A collection as every list of collections carries it. */
export function collectionRecord(collection: Collection, reader: Reader, viewer?: Member): CollectionRecord {
  const { id, title, description, privacy, owner, titles, savedBy, forkedFrom } = collection;
  const source = forkedFrom === null ? undefined : collectionById(forkedFrom);
  return {
    id,
    title: said(title, reader.locale),
    description: description && said(description, reader.locale),
    privacy,
    owner: ownerRecord(owner),
    isOwner: owner === viewer,
    isSaved: viewer !== undefined && savedBy.has(viewer),
    memberCount: titles.size,
    saveCount: savesOf(collection),
    coverPosters: [...titles.keys()]
      .flatMap((ref) => posterOf(ref) ?? [])
      .slice(0, COVER_POSTERS)
      .map((ref) => imageRecord('poster', ref, reader.origin)),
    isFork: forkedFrom !== null,
    forkedFrom:
      source && source.privacy === 'PUBLIC'
        ? { id: source.id, title: said(source.title, reader.locale) }
        : null,
    held: isHeld(collection),
    canBePublic: titles.size >= PUBLIC_MINIMUM,
  };
}

export function memberRecord([ref, note]: [CatalogRef, string | null], reader: Reader): CollectionMember {
  const { titleByRef, seasonByRef } = catalogue();
  const title = titleByRef.get(ref);
  const season = seasonByRef.get(ref);
  const card = title
    ? titleCard(title, reader)
    : season
      ? seasonCard(season.series, season.season, reader)
      : null;
  return { id: ref, card, note, available: title?.hasFile ?? season !== undefined };
}

/** Whose poster stands for a title: a season has that of its series. */
function posterOf(ref: CatalogRef): CatalogRef | undefined {
  const { titleByRef, seasonByRef } = catalogue();
  return titleByRef.get(ref)?.ref ?? seasonByRef.get(ref)?.series.ref;
}

function ownerRecord(owner: Collection['owner']): CollectionOwner {
  if ('removed' in owner) return { ...owner, avatarUrl: null, avatarVersion: null };
  const { userId, username, displayName, avatarUrl, avatarVersion } = owner;
  return { handle: username ?? userId, displayName, avatarUrl, avatarVersion, removed: false };
}
