import type { CatalogRef } from '../core/catalogRefs';
import type { ImageRecord } from '../design/images/imageRecord';

/** The backend leaves an empty field out or sends null; readers treat both alike. */
type Maybe<T> = T | null | undefined;

export type CatalogCardType =
  'MOVIE' | 'TV_MOVIE' | 'SHORT' | 'SPECIAL' | 'SERIES' | 'MINI_SERIES' | 'SEASON' | 'EPISODE';

/** `titleCount` comes with the genre list only. */
export type CatalogGenre = { slug: string; name: string; titleCount?: number };

/** The title card that every list, row, hit and record carries. */
export type CatalogCard = {
  id: CatalogRef;
  type: CatalogCardType;
  title: string;
  /** Seasons and episodes: the title of their series. */
  seriesTitle?: Maybe<string>;
  year?: Maybe<number>;
  score?: Maybe<number>;
  maxScore?: Maybe<number>;
  scoreSource?: Maybe<string>;
  /** 0 is the specials season. */
  seasonNumber?: Maybe<number>;
  /** The last season of a card that stands for a run of seasons. */
  seasonNumberTo?: Maybe<number>;
  episodeNumber?: Maybe<number>;
  /** Direct children: the episodes of a season, the seasons of a series. */
  episodeCount?: Maybe<number>;
  runtimeMinutes?: Maybe<number>;
  airDate?: Maybe<string>;
  genres: CatalogGenre[];
  poster?: Maybe<ImageRecord>;
  seriesPoster?: Maybe<ImageRecord>;
  backdrop?: Maybe<ImageRecord>;
  /** The backdrop carries the title's lettering. */
  backdropTitled?: boolean;
  seriesBackdrop?: Maybe<ImageRecord>;
  plainBackdrop?: Maybe<ImageRecord>;
  still?: Maybe<ImageRecord>;
  /** The title's lettering on its own; spotlight cards. */
  logo?: Maybe<ImageRecord>;
  /** Spotlight cards. */
  synopsis?: Maybe<string>;
  /** "/", the kind, "/" and a reference with its slug tail; the locale goes in front. */
  canonicalPath: string;
  /** False: not available for hand-off yet. */
  hasFile?: Maybe<boolean>;
  homePublishedAt?: Maybe<string>;
  homeNewEpisodeCount?: Maybe<number>;
};

export type CatalogRating = {
  source: string;
  score?: Maybe<number>;
  maxScore?: Maybe<number>;
  voteCount?: Maybe<number>;
};

export type CatalogCertification = { country: string; certification: string };

export type CatalogProduction = {
  companies: string[];
  networks: string[];
  countries: string[];
  originCountry: string[];
  spokenLanguages: string[];
  firstAirDate?: Maybe<string>;
  lastAirDate?: Maybe<string>;
};

export type CatalogAwards = { totalWins?: Maybe<number>; totalNominations?: Maybe<number> };

export type CatalogTrailer = { youtubeKey: string; watchUrl: string };

export type CatalogCredit = {
  id: CatalogRef;
  name: string;
  photo?: Maybe<string>;
  /** Preferred over `photo`. */
  photoImage?: Maybe<ImageRecord>;
  character?: Maybe<string>;
  job?: Maybe<string>;
  department?: Maybe<string>;
  /** "CAST"; anything else is crew. */
  creditType?: Maybe<string>;
  order?: Maybe<number>;
  canonicalPath: string;
};

export type CatalogRecordSummary = {
  card: CatalogCard;
  synopsis?: Maybe<string>;
  originalTitle?: Maybe<string>;
  originalLanguage?: Maybe<string>;
  status?: Maybe<string>;
  certifications: CatalogCertification[];
  countries: string[];
  firstAirDate?: Maybe<string>;
  lastAirDate?: Maybe<string>;
};

/** A movie or a series. */
export type CatalogTitleRecord = {
  summary: CatalogRecordSummary;
  ratings: CatalogRating[];
  cast: CatalogCredit[];
  crew: CatalogCredit[];
  backdrops: ImageRecord[];
  production?: Maybe<CatalogProduction>;
  awards?: Maybe<CatalogAwards>;
  trailer?: Maybe<CatalogTrailer>;
  totalEpisodeCount?: Maybe<number>;
  seasonCount?: Maybe<number>;
};

export type CatalogParentSeries = {
  id: CatalogRef;
  title: string;
  year?: Maybe<number>;
  canonicalPath: string;
};
export type CatalogParentSeason = { id: CatalogRef; seasonNumber?: Maybe<number> };
export type CatalogSeasonNeighbour = { title: string; seasonNumber?: Maybe<number>; canonicalPath: string };
export type CatalogEpisodeNeighbour = CatalogSeasonNeighbour & { episodeNumber?: Maybe<number> };

export type CatalogSeasonRecord = CatalogTitleRecord & {
  parentSeries?: Maybe<CatalogParentSeries>;
  /** How many seasons the series has. */
  seasonTotal?: Maybe<number>;
  previousSeason?: Maybe<CatalogSeasonNeighbour>;
  nextSeason?: Maybe<CatalogSeasonNeighbour>;
};

export type CatalogEpisodeRecord = CatalogTitleRecord & {
  parentSeries?: Maybe<CatalogParentSeries>;
  parentSeason?: Maybe<CatalogParentSeason>;
  /** Neighbours reach across the season's border. */
  previousEpisode?: Maybe<CatalogEpisodeNeighbour>;
  nextEpisode?: Maybe<CatalogEpisodeNeighbour>;
  /** Preferred over the card's still. */
  still?: Maybe<ImageRecord>;
};

export type CatalogSeasonEntry = { summary: { card: CatalogCard } };
export type CatalogEpisodeEntry = { summary: { card: CatalogCard; synopsis?: Maybe<string> } };

export type PersonFilmographyEntry = {
  id: CatalogRef;
  title: string;
  type: CatalogCardType;
  year?: Maybe<number>;
  poster?: Maybe<ImageRecord>;
  character?: Maybe<string>;
  job?: Maybe<string>;
  jobs?: Maybe<string[]>;
  appearanceCount?: Maybe<number>;
  canonicalPath: string;
};

export type CatalogPersonCard = {
  id: CatalogRef;
  primaryName: string;
  photo?: Maybe<ImageRecord>;
  knownForDepartment?: Maybe<string>;
  canonicalPath: string;
};

export type CatalogPersonRecord = {
  summary: {
    card: CatalogPersonCard;
    birthYear?: Maybe<number>;
    deathYear?: Maybe<number>;
    birthplace?: Maybe<string>;
  };
  biography?: Maybe<string>;
  alsoKnownAs: string[];
  filmographyCount: number;
  filmographyPreview: PersonFilmographyEntry[];
};

export type CursorPage<T> = { items: T[]; nextCursor?: string | null };
export type CatalogEpisodesPage = CursorPage<CatalogEpisodeEntry> & { total: number };
export type CatalogCreditsPage = CursorPage<CatalogCredit> & {
  departments: { department: string; count: number }[];
};
