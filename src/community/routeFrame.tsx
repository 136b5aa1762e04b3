import type { ReactNode } from 'react';

import type { HomeApp } from '../core/app/homeApps';
import { COMMUNITY_GUIDELINES_POLICIES_SECTION } from '../core/routes/communityGuidelines';
import { communityGuidelinesPath, communityThreadPath, localePath, ROUTES } from '../core/routes/routePaths';
import { useAuth } from '../core/session/authContext';
import type { LocaleCode } from '../i18n/locales';
import { useLocaleRouter } from '../navigation/localeRouter';
import { appRouter } from '../navigation/routerBinding';
import { communityCatalogRecordHref } from './model/rules/references';
import { CommunityPolicyGate } from './policies/CommunityPolicyGate';
import { CommunityAgeGate, useCommunityGuestAgeGate } from './screen/AgeGate';
import { UnknownViewer } from './screen/UnknownViewer';

/** What stands around the community's screens, and where they lead. */

type Frame = { locale: LocaleCode; topInset: number; children: ReactNode };

/**
 * The session counts as authenticated only when the status says so and a user is there. The member
 * id follows the user alone, so it can be set while isAuthenticated is still false.
 */
export function CommunityPolicyFrame({ locale, shell, topInset, children }: Frame & { shell: HomeApp }) {
  const { status, user } = useAuth();
  return (
    <CommunityPolicyGate
      locale={locale}
      shell={shell}
      topInset={topInset}
      isAuthenticated={status === 'authenticated' && user !== null}
      memberId={user?.userId ?? null}
      onOpenPolicies={() =>
        appRouter.push(communityGuidelinesPath(locale, COMMUNITY_GUIDELINES_POLICIES_SECTION))
      }
    >
      {children}
    </CommunityPolicyGate>
  );
}

/** Guests confirm their age before they see the screen. */
export function GuestAgeGated({
  enabled,
  locale,
  topInset,
  onDecline,
  children,
}: Frame & { enabled: boolean; onDecline: () => void }) {
  const { state, confirm } = useCommunityGuestAgeGate(enabled);
  switch (state) {
    case 'pending':
      return <UnknownViewer locale={locale} topInset={topInset} testID="community-age-gate-pending" />;
    case 'ask':
      return (
        <CommunityAgeGate locale={locale} topInset={topInset} onConfirm={confirm} onDecline={onDecline} />
      );
    default:
      return children;
  }
}

/** Where those go who decline to tell their age. */
export function communityAgeGateExit(router: { navigate: (href: string) => void }, locale: LocaleCode): void {
  router.navigate(localePath(locale, ROUTES.HOME));
}

/** Where posts and replies lead. */
export function useCommunityLinks(locale: LocaleCode) {
  const router = useLocaleRouter(locale);
  return {
    onOpenThread: (postId: string) => router.push(communityThreadPath(postId)),
    onOpenRecord(publicId: string) {
      // An id for which the rules know no page gives null, and the tap then does nothing.
      const path = communityCatalogRecordHref(publicId);
      if (path !== null) router.push(path);
    },
  };
}
