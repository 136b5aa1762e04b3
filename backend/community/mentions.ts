/*
 * Finds what a writer can mention for the letters typed so far: titles, episodes, members and
 * public collections. Titles come from the search index, which compares whole words and word
 * beginnings; members and collections are matched by letters anywhere in their names. Each kind is
 * cut to the limit by itself, and the answer says whether it was given in reduced mode.
 */
import { Hono } from 'hono';

import type {
  CommunityMentionCollection,
  CommunityMentionMember,
  CommunityMentionPicker,
  CommunityMentionTitle,
} from '../../src/community/model/records/findings';
import { episodeCard, titleCard } from '../catalogue/cards';
import { said, wholeNumber, type Reader } from '../catalogue/reader';
import { findTitles, type FoundTitle } from '../catalogue/searchIndex';
import { takeOne } from '../catalogue/switches';
import { plainWords } from '../catalogue/wordMatch';
import { CLUBS } from '../data/communityPosts';
import { collectionRecord } from '../library/collectionRecords';
import { publicCollections } from '../library/collectionStore';
import { Refusal } from '../refusal';
import { viewerOf } from './viewer';

/** What a text can point to. In the search's reduced mode, titles are missing. */
export const mentions = new Hono().get('/community/mentions', (c) => {
  const viewer = viewerOf(c);
  const query = c.req.query('q') ?? '';
  const limit = wholeNumber(c, 'limit', { min: 1, max: 20, or: 8 });
  // Spaces at either end are refused, not trimmed.
  if (query.trim() !== query || query.length < 2) throw new Refusal(400, 'q must have 2 letters or more');

  // Taken after the checks above, so a refused request doesn't use up a counted search.
  const degraded = takeOne('degradedSearches');
  const found = findTitles(plainWords(query));
  // Episodes have a limit of their own and follow the other titles, so the default of 8 can give
  // 16 in all. Reduced mode leaves one title and no episode.
  const titles = [
    ...found.filter(({ episode }) => !episode).slice(0, degraded ? 1 : limit),
    ...found.filter(({ episode }) => episode).slice(0, degraded ? 0 : limit),
  ].map((each) => titleFound(each, viewer));
  // `show` finds `late-show`. Capitals don't matter here, but accents do, and a null name never
  // fits.
  const fits = (...names: (string | null)[]) =>
    names.some((name) => name?.toLowerCase().includes(query.toLowerCase()));
  return c.json({
    query,
    titles,
    members: membersFound(fits).slice(0, limit),
    collections: publicCollections()
      .filter(({ title }) => fits(said(title, viewer.locale)))
      .slice(0, limit)
      .map((collection) => {
        const { id, title, memberCount, coverPosters } = collectionRecord(collection, viewer);
        return { id, title, memberCount, cover: coverPosters?.[0] } satisfies CommunityMentionCollection;
      }),
    degraded,
  } satisfies CommunityMentionPicker);
});

function titleFound({ title, season, episode }: FoundTitle, reader: Reader): CommunityMentionTitle {
  const card = season && episode ? episodeCard(title, season, episode, reader) : titleCard(title, reader);
  const { id, type, year, seriesTitle, seasonNumber, episodeNumber, poster, still } = card;
  // An episode is available by its own encodes, anything else by the title's `hasFile`.
  return {
    publicId: id,
    ...{ type, title: card.title, year, seriesTitle, seasonNumber, episodeNumber, poster },
    stillUrl: still?.url ?? null,
    alreadyAvailable: episode ? episode.encodes.length > 0 : title.hasFile,
  };
}

function membersFound(fits: (...names: (string | null)[]) => boolean): CommunityMentionMember[] {
  return Object.values(CLUBS).flatMap((club) => {
    const { handle, displayName } = club;
    // Only some clubs carry `removed` or `staff`, and having the key is what counts, not its
    // value. A club without a handle can't be mentioned.
    if (handle === null || 'removed' in club || !fits(handle, displayName)) return [];
    return { handle, displayName, staff: 'staff' in club };
  });
}
