import { createContext, use, type ReactNode } from 'react';

import { ROUTES } from '../../core/routes/routePaths';
import type { CurrentUser } from '../../core/session/member';

/** What the account menu offers beyond the rows that every home app has. */
export type AccountMenuExtras = {
  /** Members have a public page. */
  memberPage: boolean;
  /** Null in home apps that keep no downloads. */
  downloads?: { activeCount?: number | null; totalCount?: number | null } | null;
  onRateApp?: () => void;
};

const NO_EXTRAS: AccountMenuExtras = Object.freeze({ memberPage: false, downloads: null });

const ExtrasContext = createContext(NO_EXTRAS);

export function AccountMenuExtrasProvider({
  value,
  children,
}: {
  value: AccountMenuExtras;
  children: ReactNode;
}) {
  return <ExtrasContext value={value}>{children}</ExtrasContext>;
}

export function useAccountMenuExtras(): AccountMenuExtras {
  return use(ExtrasContext);
}

export function ownProfilePath(
  extras: Pick<AccountMenuExtras, 'memberPage'>,
  user: Pick<CurrentUser, 'username'> | null | undefined,
): string {
  return extras.memberPage && user?.username
    ? `/u/${encodeURIComponent(user.username)}`
    : ROUTES.SETTINGS_PROFILE;
}
