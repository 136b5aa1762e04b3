import type { CatalogRef } from '../../src/core/catalogRefs';
import { FILMS } from './films';
import { PROGRAMMES } from './programmes';
import { publicId } from './publicIds';
import { SHORTS } from './shorts';

/** What a member has done before they sign in here. The newest titles come last. */
export type Past = {
  saved?: CatalogRef[];
  unavailable?: CatalogRef[];
  notInterested?: CatalogRef[];
  /** What their page says, whatever there is: null is a count that the backend doesn't know. */
  counts?: Record<string, number | null>;
};

const titles = [...PROGRAMMES, ...FILMS, ...SHORTS].map(({ ref }) => ref);
/** The catalogue no longer knows it. */
const forgotten = publicId('movie', 'a-film-that-nobody-remembers');
const saved = [...titles.slice(0, 136), forgotten, ...titles.slice(136, 139)];

/** By the address that they sign in with. */
export const PASTS: Partial<Record<string, Past>> = {
  /** 140 saved titles: enough for many pages, and more than one request can name. */
  'collector@lumora.example': {
    saved,
    unavailable: saved.filter((_, index) => index % 19 === 5),
    notInterested: [...titles.slice(150, 175), forgotten],
    counts: { posts: 12_345, replies: null },
  },
};
