import type { CatalogRef } from '../../src/core/catalogRefs';
import type { CatalogCardType } from '../../src/titles/types';

/** A text in the languages in which the catalogue has it. */
export type Words = { en: string; de?: string; es?: string; ar?: string };

export type Credit = {
  /** The person's key. */
  person: string;
  cast: boolean;
  character?: string;
  job?: string;
  department: string;
};

/** One file of a title, to be handed to a download manager. */
export type Encode = { contentVideoId: string; heightPx?: number; language?: string };

export type Episode = {
  ref: CatalogRef;
  slug: string;
  number: number | null;
  title: string;
  synopsis?: string;
  airDate: string | null;
  runtimeMinutes: number | null;
  hasStill: boolean;
  encodes: Encode[];
};

export type Season = { ref: CatalogRef; slug: string; number: number; episodes: Episode[] };

export type Title = {
  ref: CatalogRef;
  key: string;
  type: CatalogCardType;
  title: string;
  originalTitle: string;
  originalLanguage: string;
  year: number | null;
  runtimeMinutes: number | null;
  countries: string[];
  languages: string[];
  silent: boolean;
  genres: string[];
  moods: string[];
  palette: string[];
  tagline?: string;
  synopsis?: Words;
  /** On a scale of 10. */
  score: number | null;
  votes: number;
  credits: Credit[];
  seasons: Season[];
  /** False: nothing to hand over yet. */
  hasFile: boolean;
  encodes: Encode[];
  airing: boolean;
};

export type Person = {
  ref: CatalogRef;
  key: string;
  name: string;
  born?: number;
  died?: number;
  birthplace?: string;
  biography?: string;
};
