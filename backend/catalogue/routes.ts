/*
 * Serves the catalogue's records, listings and cards as JSON. A route reads its parameters, looks
 * the reference up in the maps of catalogue(), and hands the entry to a builder from the records
 * or cards module. The four routes for a single record finish in answer, which adds the headers
 * about addresses and languages. Problems are thrown as a Refusal, and found settles whether a
 * missing record is a 404 or a 410.
 */
import { Hono, type Context } from 'hono';

import type { CatalogRef } from '../../src/core/catalogRefs';
import { SITE_ORIGIN } from '../../src/core/routes/webOrigins';
import { SUPPORTED_LOCALES } from '../../src/i18n/locales';
import { CATALOG_CARDS_MAX_IDS, catalogAlignmentKey } from '../../src/support/reports/catalogCardIds';
import { catalogue } from '../data/catalogue';
import type { Title } from '../data/model';
import { SHOWCASE } from '../data/showcase';
import { Refusal } from '../refusal';
import { creditEntries, episodeCard, filmographyEntry, isSeriesTitle, seasonCard, titleCard } from './cards';
import { cursorPage } from './paging';
import { anonymous, isSaidIn, readerOf, refOf, wholeNumber, type Reader } from './reader';
import { episodeRecord, filmographyOf, personRecord, seasonRecord, titleRecord } from './records';
import { similarTo } from './similar';

/**
 * Consulted by found only after a lookup has failed, so an entry here has no effect while the
 * catalogue still holds that reference.
 */
const REMOVED = new Map<CatalogRef, string>([
  [SHOWCASE.removedFilm, 'London After Midnight'],
  [SHOWCASE.removedPerson, 'Gertie'],
]);

/** Films that became part of a serial. Their old addresses lead to its record. */
const MOVED = new Map<CatalogRef, CatalogRef>([[SHOWCASE.movedFilm, SHOWCASE.serialInTwoFilms]]);

/**
 * Hono runs handlers in the order of registration, so the session check has to stand before the
 * routes.
 */
export const catalogueRecords = new Hono()
  .use('/catalog/*', anonymous)
  .get('/catalog/cards', (c) => {
    // Empty pieces don't count: "a,,b" names two, and a missing parameter names none and is
    // refused.
    const ids = (c.req.query('ids') ?? '').split(',').filter(Boolean);
    if (ids.length < 1 || ids.length > CATALOG_CARDS_MAX_IDS) {
      throw new Refusal(400, `ids must name 1 to ${CATALOG_CARDS_MAX_IDS} titles`);
    }
    const reader = readerOf(c);
    // An unknown id is left out without an error, so there can be fewer cards than ids. The rest
    // keep the order of the request, and an id sent twice gets two cards.
    return c.json({ cards: ids.flatMap((id) => cardNamed(catalogAlignmentKey(id), reader) ?? []) });
  })
  .get('/catalog/title/:ref', (c) => {
    const ref = refOf(c);
    // This is the one route that follows MOVED; the others look up the reference as sent. The new
    // record comes at once, without a redirect, and its canonical path names the new address.
    const title = found(ref, catalogue().titleByRef.get(MOVED.get(ref) ?? ref));
    const record = titleRecord(title, readerOf(c));
    return answer(c, record, record.summary.card.canonicalPath, {
      synopsis: !isSaidIn(title.synopsis, readerOf(c).locale),
    });
  })
  .get('/catalog/season/:ref', (c) => {
    const ref = refOf(c);
    const { series, season } = found(ref, catalogue().seasonByRef.get(ref));
    const record = seasonRecord(series, season, readerOf(c));
    // A season carries the synopsis of its series, so the series' text decides whether it counts
    // as foreign.
    return answer(c, record, record.summary.card.canonicalPath, {
      synopsis: !isSaidIn(series.synopsis, readerOf(c).locale),
    });
  })
  .get('/catalog/episode/:ref', (c) => {
    const ref = refOf(c);
    const { series, season, episode } = found(ref, catalogue().episodeByRef.get(ref));
    const reader = readerOf(c);
    const record = episodeRecord(series, season, episode, reader);
    // Unlike a title's synopsis, an episode's has no versions by language. It is marked as foreign
    // for each locale but English, and a person's biography is treated the same way.
    return answer(c, record, record.summary.card.canonicalPath, {
      synopsis: episode.synopsis !== undefined && reader.locale !== 'en',
    });
  })
  .get('/catalog/person/:ref', (c) => {
    const ref = refOf(c);
    const person = found(ref, catalogue().personByRef.get(ref));
    const reader = readerOf(c);
    const record = personRecord(person, reader);
    return answer(c, record, record.summary.card.canonicalPath, {
      biography: person.biography !== undefined && reader.locale !== 'en',
    });
  })
  .get('/catalog/person/:ref/filmography', (c) => {
    const ref = refOf(c);
    const person = found(ref, catalogue().personByRef.get(ref));
    // A fresh array, so the sort below may reorder it. That sort is stable: films of one year stay
    // ordered by votes, and those without a year come last.
    const titles = filmographyOf(person);
    const sorted =
      c.req.query('sort') === 'newest'
        ? titles.sort((a, b) => (b.title.year ?? 0) - (a.title.year ?? 0))
        : titles;
    const reader = readerOf(c);
    // The cursor doesn't record the sort, so the app has to repeat it with each page.
    return c.json(cursorPage(c, sorted, (title) => filmographyEntry(title, reader)));
  })
  .get('/catalog/:ref/seasons', (c) => {
    const series = seriesOf(refOf(c));
    const reader = readerOf(c);
    return c.json({
      seasons: series.seasons.map((season) => ({ summary: { card: seasonCard(series, season, reader) } })),
    });
  })
  .get('/catalog/:ref/episodes', (c) => {
    const ref = refOf(c);
    // The reference may name a season or a series. A season lists its own episodes; anything else
    // has to pass seriesOf, which refuses films.
    const place = catalogue().seasonByRef.get(ref);
    const series = place?.series ?? seriesOf(ref);
    // Absence is tested first because 0 is a real season number, that of the specials, and could
    // not serve as a sign for "no filter".
    const only = c.req.query('season') === undefined ? undefined : wholeNumber(c, 'season', { or: 0 });
    const episodes = (place ? [place.season] : series.seasons)
      .filter(({ number }) => only === undefined || number === only)
      .flatMap((season) => season.episodes.map((episode) => ({ season, episode })));
    const reader = readerOf(c);
    const page = cursorPage(c, episodes, ({ season, episode }) => ({
      summary: { card: episodeCard(series, season, episode, reader), synopsis: episode.synopsis ?? null },
    }));
    // The total is taken after the season filter but before paging.
    return c.json({ ...page, total: episodes.length });
  })
  .get('/catalog/:ref/credits', (c) => {
    const { credits } = titleOrParent(refOf(c));
    const department = c.req.query('department');
    const reader = readerOf(c);
    const entries = creditEntries(credits, reader);
    const counts = new Map<string, number>();
    // Counted over all credits, so the numbers stay the same whichever department is asked for.
    // The Map keeps departments in the order of their first credit.
    for (const credit of credits) counts.set(credit.department, (counts.get(credit.department) ?? 0) + 1);
    const wanted = entries.filter((entry) => department === undefined || entry.department === department);
    return c.json({
      ...cursorPage(c, wanted, (entry) => entry),
      departments: [...counts].map(([name, count]) => ({ department: name, count })),
    });
  })
  .get('/catalog/similar/:ref', (c) => {
    const ref = refOf(c);
    const limit = wholeNumber(c, 'limit', { min: 1, max: 30, or: 12 });
    return c.json(similarTo(found(ref, catalogue().titleByRef.get(ref)), limit, readerOf(c)));
  });

function found<T>(ref: CatalogRef, record: T | undefined): T {
  // Lookups pass their result straight in, so callers can destructure what comes back without a
  // check of their own.
  if (record !== undefined) return record;
  const title = REMOVED.get(ref);
  if (title !== undefined) throw new Refusal(410, 'This record was removed', { metadata: { title } });
  throw new Refusal(404, 'There is no such record');
}

function seriesOf(ref: CatalogRef): Title {
  // An unknown reference fails in found; a film passes that and is refused on the next line.
  const title = found(ref, catalogue().titleByRef.get(ref));
  if (!isSeriesTitle(title)) throw new Refusal(404, 'Only series have seasons and episodes');
  return title;
}

/** Seasons and episodes list the people of their series. */
function titleOrParent(ref: CatalogRef): Title {
  const { titleByRef, seasonByRef, episodeByRef } = catalogue();
  return found(ref, titleByRef.get(ref) ?? seasonByRef.get(ref)?.series ?? episodeByRef.get(ref)?.series);
}

/** A record with what its headers say: its addresses on the web, and which texts are in another language. */
function cardNamed(ref: CatalogRef, reader: Reader) {
  // An unknown reference gives undefined instead of a refusal, which lets the cards route skip it.
  const { titleByRef, seasonByRef, episodeByRef } = catalogue();
  const title = titleByRef.get(ref);
  const season = seasonByRef.get(ref);
  const episode = episodeByRef.get(ref);
  if (title) return titleCard(title, reader);
  if (season) return seasonCard(season.series, season.season, reader);
  return episode && episodeCard(episode.series, episode.season, episode.episode, reader);
}

/**
 * Adds the headers, then sends the record. The path must begin with a slash and carry no language,
 * since each link puts the locale before it. The canonical link is in the reader's language,
 * x-default is the English page, and each supported locale gets an alternate.
 */
function answer(c: Context, record: object, path: string, foreign: Record<string, boolean>) {
  const links = SUPPORTED_LOCALES.map(
    (locale) => `<${SITE_ORIGIN}/${locale}${path}>; rel="alternate"; hreflang="${locale}"`,
  );
  const { locale } = readerOf(c);
  c.header(
    'Link',
    [
      `<${SITE_ORIGIN}/${locale}${path}>; rel="canonical"`,
      `<${SITE_ORIGIN}/en${path}>; rel="alternate"; hreflang="x-default"`,
      ...links,
    ].join(', '),
  );
  // Built from the path that was asked for, with the locale as its only parameter.
  c.header('Content-Location', `${c.req.path}?locale=${locale}`);
  // Only texts that did fall back are named, as in {"synopsis":true}; with none, the header is
  // left out.
  const fallback = Object.entries(foreign).filter(([, isForeign]) => isForeign);
  if (fallback.length > 0) c.header('X-Tavorin-Field-Fallback', JSON.stringify(Object.fromEntries(fallback)));
  return c.json(record);
}
