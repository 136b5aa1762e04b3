/*
 * Turns a catalogue card into a title and an optional subtitle, with a general title when the card
 * is null or has an empty title.
 */
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { episodeListTitle } from '../../titles/captions';
import { titleWithGivenYear, titleWithYear } from '../../titles/titleWithYear';
import type { CatalogCard } from '../../titles/types';

export type Heading = { title: string; subtitle?: string };

/** What the bar says over the files of a title. An episode stands under its series, which carries the year. */
export function handoffHeading(
  locale: LocaleCode,
  card: CatalogCard | null,
  parentYear: number | null,
): Heading {
  if (!card?.title) return { title: t(locale, 'library.handoff.title') };
  const title = episodeListTitle(card);
  if (card.type !== 'EPISODE') return { title: titleWithYear(locale, title, card) };

  const { seasonNumber: season, episodeNumber: episode } = card;
  // Season 0 still counts as numbered; one null number drops the whole subtitle.
  const isNumbered = typeof season === 'number' && typeof episode === 'number';
  // A seriesTitle of only blanks leaves the parent's year off, as the title then isn't the series'
  // name.
  return {
    title: card.seriesTitle?.trim() ? titleWithGivenYear(locale, title, parentYear) : title,
    subtitle: isNumbered ? t(locale, 'catalog.episode.subheader', { season, episode }) : undefined,
  };
}
