import { createContext, use, type ReactNode } from 'react';

/** What the app offers to every screen of the community. */
export type CommunityStaffShell = {
  /** Whether members can ask for titles that have no file yet. */
  requestsEnabled: boolean;
  onOpenProfile?: (handle: string) => void;
  onOpenReference?: (path: string) => void;
  canOpenReference?: (path: string) => boolean;
};

const CommunityStaffShellContext = createContext<CommunityStaffShell>({ requestsEnabled: false });

export function CommunityStaffShellProvider({
  value,
  children,
}: {
  value: CommunityStaffShell;
  children: ReactNode;
}) {
  return <CommunityStaffShellContext value={value}>{children}</CommunityStaffShellContext>;
}

export function useCommunityStaffShell(): CommunityStaffShell {
  return use(CommunityStaffShellContext);
}
