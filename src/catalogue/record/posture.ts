import type { ReactNode } from 'react';

import type { CatalogCard } from '../../titles/types';
import type { TitlePageKind, TitlePageRecord } from './recordLoader';
import type { EpisodePressTarget } from './seasons/SeasonSections';

/** The app's clients, whose title pages differ in a few blocks. */
export type RecordTarget = 'android-direct' | 'android-lumora' | 'tavorina';

/** What a page's action buttons are made of. */
export type RecordActionContext = {
  kind: TitlePageKind;
  locale: string;
  recordRef: string;
  bareRef: string;
  data: TitlePageRecord;
  card: CatalogCard;
  wideWindow: boolean;
  contentWidth: number;
  /** The path of the list of all episodes, where the title has one. */
  episodesGuide: string | null;
};

/** How this app sets up its title pages. */
export type RecordPosture = {
  target: RecordTarget;
  headerTitleLines: number;
  tileTitleYear: boolean;
  /** Absent while nobody can report a title. */
  reportRoute?: string;
  primaryActions: (context: RecordActionContext) => ReactNode;
  onSeasonEpisodePress: (episode: EpisodePressTarget) => void;
  seasonMarkUnavailable: boolean;
  seasonEpisodeHint: string;
  seasonEpisodeBusy: string | null;
  /** Which pages show what the community says about the title. */
  discussionOn: (kind: TitlePageKind) => boolean;
  /** Guests are asked for their age before they read it. */
  discussionAgeGate: boolean;
};
