import { useEffect, useState } from 'react';

import { useIsOwing } from '../../auth/useIsOwing';
import { HOME_APP_SERAVIN_TO, type HomeApp } from '../../core/app/homeApps';
import { logger } from '../../core/logger';
import { useAuth } from '../../core/session/authContext';
import type { LocaleCode } from '../../i18n/locales';
import { fetchLibraryHome } from '../feed/homeApi';
import type { HomeRow, LibraryHome, PersonalHomeRow } from '../feed/homeRecords';
import { memberHomeKey, memberHomeSnapshots } from '../feed/snapshotStores';
import {
  applyPopularNowOverride,
  applyRowThreeRule,
  HOME_ROW_KEY_HIGHLY_RATED,
  HOME_ROW_KEY_PICKED_FOR_YOU,
  reconcilePersonalRows,
  type HomeRowEntry,
} from '../homeRules';

/** The composition is the same for everybody; here a member's own rows take their places in it. */

/** A pending row waits for what the library has to say about it. */
export type ViewerRow = HomeRowEntry & { pending?: boolean };

type MemberRows = { owner: string | null; rows: PersonalHomeRow[]; enabled: boolean };

const NOBODYS: MemberRows = { owner: null, rows: [], enabled: true };

const heldFor = (owner: string, { rows, personalisationEnabled: enabled }: LibraryHome): MemberRows => ({
  owner,
  rows,
  enabled,
});

function lastSeen(owner: string | null): MemberRows | null {
  const snapshot = owner === null ? null : memberHomeSnapshots.read(owner);
  return owner !== null && snapshot ? heldFor(owner, snapshot.value) : null;
}

export function viewerRows(rows: readonly HomeRow[], owner: string | null, member: MemberRows): ViewerRow[] {
  const isTheirs = owner !== null && member.owner === owner;
  if (owner !== null && !isTheirs) {
    const expectsPicks = rows.some((row) => row.personal && row.rowKey === HOME_ROW_KEY_PICKED_FOR_YOU);
    return rows
      .filter(({ rowKey }) => !expectsPicks || rowKey !== HOME_ROW_KEY_HIGHLY_RATED)
      .map((row) => ({ row, personal: null, ...(row.personal && { pending: true }) }));
  }
  const { rows: own, enabled } = isTheirs ? member : NOBODYS;
  return applyPopularNowOverride(applyRowThreeRule(reconcilePersonalRows(rows, own, enabled)), own, enabled);
}

export function rowsWithContent(rows: readonly ViewerRow[], drawsContinueWatching: boolean): number {
  return rows.filter(({ row, personal }) => {
    if (!personal) return row.items.length > 0;
    return personal.items.length + (drawsContinueWatching ? (personal.continueWatching?.length ?? 0) : 0) > 0;
  }).length;
}

/** The rows as this viewer gets them. A returning member sees their own at once, from the last visit. */
export function useViewerRows(
  rows: readonly HomeRow[],
  { app, locale, reloads }: { app: HomeApp; locale: LocaleCode; reloads: number },
): ViewerRow[] {
  const { status, user } = useAuth();
  const isOwing = useIsOwing();
  const owner = status === 'authenticated' && user?.userId ? memberHomeKey(user.userId, locale) : null;
  const [member, setMember] = useState(() => lastSeen(owner) ?? NOBODYS);
  const [lookedUp, setLookedUp] = useState(owner);
  if (owner !== lookedUp) {
    setLookedUp(owner);
    setMember(lastSeen(owner) ?? member);
  }

  useEffect(() => {
    if (owner === null) return;
    const token = new AbortController();
    const { signal } = token;
    const generation = memberHomeSnapshots.generation();
    fetchLibraryHome(locale, { signal, ...(app === HOME_APP_SERAVIN_TO && { app }) }).then(
      (answer) => {
        if (signal.aborted) return;
        setMember(heldFor(owner, answer));
        memberHomeSnapshots.write(owner, answer, Date.now(), generation);
      },
      (error) => {
        if (signal.aborted) return;
        logger.warn('Home', 'personal rows read failed; last-known rows kept', { error });
        setMember((held) => (held.owner === owner ? held : { ...NOBODYS, owner }));
      },
    );
    return () => token.abort();
  }, [owner, isOwing, locale, app, reloads]);

  return viewerRows(rows, owner, member);
}
