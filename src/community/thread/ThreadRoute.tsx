import { useLocalSearchParams } from 'expo-router';

import { ScreenRoute, type ScreenRouteProps } from '../../chrome/screen/ScreenRoute';
import { HOME_APP_LUMORA, type HomeApp } from '../../core/app/homeApps';
import { firstParam, ROUTES } from '../../core/routes/routePaths';
import { useAuth } from '../../core/session/authContext';
import { BRAND_MARK } from '../../design/brandMark';
import type { LocaleCode } from '../../i18n/locales';
import { useLocaleRouter } from '../../navigation/localeRouter';
import { appRouter } from '../../navigation/routerBinding';
import { communityAgeGateExit, CommunityPolicyFrame, GuestAgeGated, useCommunityLinks } from '../routeFrame';
import { CommunityThreadScreen } from './ThreadScreen';

type ThreadRouteProps = Pick<ScreenRouteProps, 'logo'> & { shell: HomeApp; guestAgeGate?: boolean };

export function CommunityThreadRoute({ logo, ...route }: ThreadRouteProps) {
  return <ScreenRoute logo={logo} render={(page) => <ThreadPage {...route} {...page} />} />;
}

/** A post of the forum with its replies. */
export function ForumThreadRoute() {
  return <CommunityThreadRoute guestAgeGate logo={BRAND_MARK} shell={HOME_APP_LUMORA} />;
}

function ThreadPage({
  shell,
  guestAgeGate = false,
  locale,
  topInset,
}: Omit<ThreadRouteProps, 'logo'> & { locale: LocaleCode; topInset: number }) {
  const { postId, reply } = useLocalSearchParams();
  const { user } = useAuth();
  const router = useLocaleRouter(locale);
  const leave = () => (router.canGoBack() ? router.back() : router.replace(ROUTES.COMMUNITY));
  return (
    <GuestAgeGated
      enabled={guestAgeGate}
      locale={locale}
      topInset={topInset}
      onDecline={() => (router.canGoBack() ? router.back() : communityAgeGateExit(appRouter, locale))}
    >
      <CommunityPolicyFrame locale={locale} shell={shell} topInset={topInset}>
        <CommunityThreadScreen
          {...useCommunityLinks(locale)}
          locale={locale}
          topInset={topInset}
          postId={firstParam(postId) ?? ''}
          focusReplyId={firstParam(reply) ?? null}
          viewerHandle={user?.username ?? null}
          onLeave={leave}
        />
      </CommunityPolicyFrame>
    </GuestAgeGated>
  );
}
