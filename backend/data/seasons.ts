import type { Episode, Season } from './model';
import { publicId, slugOf } from './publicIds';

/** `episodesOf` gets the start of each episode's slug, such as "judex-s01". */
export function seasonOf(
  seriesKey: string,
  seriesTitle: string,
  number: number,
  episodesOf: (slug: string) => Episode[],
): Season {
  const series = slugOf(seriesTitle);
  return {
    ref: publicId('season', `${seriesKey}/${number}`),
    slug: `${series}-season-${number}`,
    number,
    episodes: episodesOf(`${series}-s${String(number).padStart(2, '0')}`),
  };
}
