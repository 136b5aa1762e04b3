/*
 * Builds a test wrapper that signs a given user in. `SignedIn` is drawn inside `InApp`, so
 * `useAuth` reads the context found there; the wrapper keeps its other values and replaces status
 * and user.
 */
import type { ReactNode } from 'react';

import { AuthContext, useAuth } from '../../src/core/session/authContext';
import type { CurrentUser } from '../../src/core/session/member';
import { InApp } from './inApp';

/** What stands above a member's screens: `render(…, { wrapper: asMember(await signIn()) })`. */
export function asMember(user: CurrentUser) {
  const SignedIn = ({ children }: { children: ReactNode }) => (
    <AuthContext value={{ ...useAuth(), status: 'authenticated', user }}>{children}</AuthContext>
  );
  return function MembersApp({ children }: { children: ReactNode }) {
    return (
      <InApp>
        <SignedIn>{children}</SignedIn>
      </InApp>
    );
  };
}
