import { useMemo, useState } from 'react';

import { useAuth } from '../../core/session/authContext';
import { useTheme } from '../../design/theme/ThemeProvider';
import { hasPersonalLibrary } from '../../titles/marks/libraryApi';
import { useOverlayBatch } from '../../titles/marks/overlay';
import type { PersonFilmographyEntry } from '../../titles/types';

export const FILMOGRAPHY_TABS = ['all', 'acting', 'crew'] as const;
export type FilmographyTab = (typeof FILMOGRAPHY_TABS)[number];

export type FilmographyFilter = {
  tab: FilmographyTab;
  setTab: (tab: FilmographyTab) => void;
  acting: PersonFilmographyEntry[];
  crew: PersonFilmographyEntry[];
  hasBoth: boolean;
  counts: Record<FilmographyTab, number>;
};

const hasRole = ({ character }: PersonFilmographyEntry) => typeof character === 'string';
const hasJob = ({ job, jobs }: PersonFilmographyEntry) =>
  typeof job === 'string' || (jobs ?? []).some((name) => name.trim() !== '');

/** Whoever plays in a film that they directed stands on both sides. */
export function useFilmographyFilter(entries: readonly PersonFilmographyEntry[]): FilmographyFilter {
  const [chosen, setTab] = useState<FilmographyTab>('all');
  const sides = useMemo(() => {
    const acting = entries.filter(hasRole);
    const crew = entries.filter((entry) => !hasRole(entry) || hasJob(entry));
    const hasBoth = acting.length > 0 && crew.length > 0;
    const all = hasBoth ? acting.length + crew.length : entries.length;
    return { acting, crew, hasBoth, counts: { all, acting: acting.length, crew: crew.length } };
  }, [entries]);
  return { ...sides, tab: sides.hasBoth ? chosen : 'all', setTab };
}

export function useFilmographyMarks(entries: readonly PersonFilmographyEntry[]) {
  const { app } = useTheme();
  const { status } = useAuth();
  const ids = useMemo(() => entries.map(({ id }) => id), [entries]);
  const enabled = status === 'authenticated' && hasPersonalLibrary(app);
  return useOverlayBatch(ids, { enabled, appendOnly: true });
}
