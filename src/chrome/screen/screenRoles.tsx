import { use, useMemo, type ReactNode } from 'react';

import {
  pushedScreenHandle,
  ScreenRoleContext,
  type ScreenHandle,
  type ScreenRole,
} from '../../design/screenRoleContext';

/** Where screens outside the tabs go to reach the home tab, without their language. */
export const HOME_TAB_PATH = '/(tabs)/(home)';

export function ScreenRoleProvider({
  role,
  header = null,
  opaqueHeader = false,
  pageName = '',
  children,
}: {
  role: ScreenRole;
  header?: ScreenHandle | null;
  opaqueHeader?: boolean;
  pageName?: string;
  children: ReactNode;
}) {
  const info = useMemo(
    () => ({ role, header, inTabStack: true, opaqueHeader, pageName }),
    [role, header, opaqueHeader, pageName],
  );
  return <ScreenRoleContext value={info}>{children}</ScreenRoleContext>;
}

export function useScreenRole(): ScreenRole {
  return use(ScreenRoleContext).role;
}

/** Whether the screen draws its own heading, because no native header shows one. */
export function useOwnPageHeading(): boolean {
  return use(ScreenRoleContext).role !== 'pushed';
}

export function useInTabStack(): boolean {
  return use(ScreenRoleContext).inTabStack;
}

export function useUnderOpaqueHeader(): boolean {
  return use(ScreenRoleContext).opaqueHeader;
}

/** The handle of a pushed screen; null for a tab's own page and outside the tabs. */
export function useScreenHeader(): ScreenHandle | null {
  return pushedScreenHandle(use(ScreenRoleContext));
}

/** The handle of any screen in a tab, its own page included. */
export function useStackHandle(): ScreenHandle | null {
  return use(ScreenRoleContext).header;
}
