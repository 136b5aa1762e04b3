import type { CatalogCard } from '../../titles/types';

/** A row's entry: a title's card, or a collection where the row's kind is "COLLECTION". */
export type HomeItem = CatalogCard;

export type HomeRow = {
  rowKey: string;
  /** "SPOTLIGHT", "COLLECTION" or "RANKED"; anything else is an ordinary rail. */
  kind: string;
  title: string;
  mobileTitle?: string | null;
  subtitle?: string | null;
  items: HomeItem[];
  /** 0 or less: no cap. */
  itemCap: number;
  /** What the row shows is the member's own. */
  personal?: boolean;
  seeAll?: string | null;
};

export type HomeComposition = {
  rows: HomeRow[];
  nextCursor: string | null;
  rowSetVersion: string | null;
  tail: string | null;
  spotlightSeed: string | null;
};

export type ContinueWatchingEntry = { card: CatalogCard };

export type PersonalHomeRow = {
  rowKey: string;
  items: CatalogCard[];
  continueWatching?: ContinueWatchingEntry[];
  seeAll?: string | null;
  reason?: string | null;
};

export type LibraryHome = { rows: PersonalHomeRow[]; personalisationEnabled: boolean };
