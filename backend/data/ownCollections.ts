import type { CollectionPrivacy } from '../../src/collections/records';
import type { CatalogRef } from '../../src/core/catalogRefs';
import { FILMS } from './films';
import { collectionId, publicId } from './publicIds';
import { SHORTS } from './shorts';
import { SHOWCASE } from './showcase';

/** A collection that a member made before they sign in here. */
export type OwnCollection = {
  id: string;
  title: string;
  description?: string;
  privacy: CollectionPrivacy;
  titles: CatalogRef[];
  notes?: Partial<Record<CatalogRef, string>>;
  copyOf?: string;
  /** Titles that others suggested; the oldest first. */
  suggestions?: CatalogRef[];
};

/** One film stays in a single public collection, and one in none. */
const rare: readonly CatalogRef[] = [SHOWCASE.film, SHOWCASE.filmWithoutFile];
const films = FILMS.map(({ ref }) => ref).filter((ref) => !rare.includes(ref));
const shorts = SHORTS.map(({ ref }) => ref);
const { muchCollected } = SHOWCASE;
const forgotten = publicId('movie', 'a-film-that-nobody-remembers');

const made = (title: string, privacy: CollectionPrivacy, titles: CatalogRef[]) => ({
  id: collectionId(title),
  title,
  privacy,
  titles,
});
/** Seven public collections hold the same title. */
const isPublic = (title: string, ...titles: CatalogRef[]) =>
  made(title, 'PUBLIC', [...new Set([muchCollected, ...titles])]);

/** By the address that they sign in with: a collection for each state that its page can be in. The newest comes last. */
export const OWN_COLLECTIONS: Readonly<Record<string, readonly OwnCollection[]>> = {
  'collector@lumora.example': [
    isPublic('Everything with a train in it', ...films.slice(0, 60)),
    isPublic('Hats', ...films.slice(20, 26)),
    isPublic('Slower, please', ...films.slice(30, 34)),
    isPublic('For the ride home', ...shorts.slice(10, 18)),
    isPublic('Not on a full stomach', ...shorts.slice(20, 27)),
    isPublic('Not for the faint of heart', ...films.slice(40, 44)),
    made('Could be lost', 'PRIVATE', [...films.slice(5, 12), SHOWCASE.filmWithoutFile, forgotten]),
    made('Nothing yet', 'PRIVATE', []),
    {
      ...made('More at www.lumora.example', 'PUBLIC', films.slice(12, 18)),
      description: 'A link has to be looked at first.',
    },
    { ...made('Without a net', 'PRIVATE', films.slice(2, 8)), copyOf: collectionId('without-a-net') },
    { ...made('Somebody else’s favourites', 'PRIVATE', films.slice(50, 54)), copyOf: 'gone' },
    {
      ...made('For Sunday’s guests', 'UNLISTED', films.slice(24, 33)),
      description: 'Nobody has to like all of them.',
    },
    {
      ...isPublic('Three is enough', ...films.slice(45, 47)),
      notes: { [muchCollected]: 'Start with this one.' },
      suggestions: [SHOWCASE.serial, forgotten, SHOWCASE.film],
    },
  ],
};
