import { useLocalSearchParams, useNavigation } from 'expo-router';
import { useState } from 'react';

import { useOnScreenRefocus } from '../../chrome/screen/screenEvents';
import { ScreenRoute, type ScreenRouteProps } from '../../chrome/screen/ScreenRoute';
import { HOME_APP_LUMORA, type HomeApp } from '../../core/app/homeApps';
import { COMMUNITY_GUIDELINES_FAQS_SECTION } from '../../core/routes/communityGuidelines';
import { firstParam, ROUTES } from '../../core/routes/routePaths';
import { BRAND_MARK } from '../../design/brandMark';
import type { LocaleCode } from '../../i18n/locales';
import { useLocaleRouter } from '../../navigation/localeRouter';
import { appRouter } from '../../navigation/routerBinding';
import { COMMUNITY_FEED_FILTER_PARAM_NAMES } from '../model/rules/feedFilterAddress';
import { communityAgeGateExit, CommunityPolicyFrame, useCommunityLinks } from '../routeFrame';
import { CommunityFeedScreen, type CommunityFeedScreenProps } from './CommunityFeedScreen';
import type { FeedFilterParams } from './filters/useFeedFilters';
import { parseComposeMention, parseRequestMention } from './titleHandoff';

type TabRouteProps = Pick<ScreenRouteProps, 'logo'> &
  Pick<CommunityFeedScreenProps, 'guestAgeGate' | 'socialsApp'> & {
    shell: HomeApp;
    /** "tools": the feed's own tools stand in place of the app bar. */
    topBar?: 'brand' | 'tools';
  };

/** The forum's tab. */
export function CommunityRoute() {
  return (
    <CommunityTabRoute
      logo={BRAND_MARK}
      shell={HOME_APP_LUMORA}
      guestAgeGate
      socialsApp={HOME_APP_LUMORA}
      topBar="tools"
    />
  );
}

export function CommunityTabRoute({ logo, topBar = 'brand', ...route }: TabRouteProps) {
  const hasTools = topBar === 'tools';
  const [returns, setReturns] = useState(0);
  return (
    <>
      {hasTools && <OnTabReturn onReturn={() => setReturns((count) => count + 1)} />}
      <ScreenRoute
        logo={logo}
        brandBar={!hasTools}
        render={({ onScroll, ...page }) => (
          <FeedPage
            {...route}
            {...page}
            onBarScroll={onScroll}
            accountInBar={hasTools}
            chromeRevealKey={hasTools ? returns : undefined}
          />
        )}
      />
    </>
  );
}

/** Hears each return to its screen: from another tab, and from what was opened above it. */
export function OnTabReturn({ onReturn }: { onReturn: () => void }) {
  useOnScreenRefocus(onReturn);
  return null;
}

function FeedPage({
  shell,
  locale,
  topInset,
  ...feed
}: Omit<TabRouteProps, 'logo' | 'topBar'> &
  Pick<CommunityFeedScreenProps, 'onBarScroll' | 'accountInBar' | 'chromeRevealKey'> & {
    locale: LocaleCode;
    topInset: number;
  }) {
  const sent = useLocalSearchParams();
  const params = Object.fromEntries(Object.keys(sent).map((name) => [name, firstParam(sent[name])]));
  // The router's own would write to whatever page is in front: remembered filters may come while a thread is.
  const { setParams } = useNavigation<{ setParams: (params: FeedFilterParams) => void }>();
  const router = useLocaleRouter(locale);
  const links = useCommunityLinks(locale);
  const wayTo =
    (route: string, rest = '') =>
    () =>
      router.push(`${route}${rest}`);
  return (
    <CommunityPolicyFrame locale={locale} shell={shell} topInset={topInset}>
      <CommunityFeedScreen
        {...feed}
        {...links}
        locale={locale}
        topInset={topInset}
        onOpenSearch={wayTo(ROUTES.COMMUNITY_SEARCH)}
        onOpenActivity={wayTo(ROUTES.COMMUNITY, '/activity')}
        onOpenFaqs={wayTo(ROUTES.COMMUNITY_GUIDELINES, `?section=${COMMUNITY_GUIDELINES_FAQS_SECTION}`)}
        composeMention={parseComposeMention(params)}
        requestMention={parseRequestMention(params)}
        filterParams={Object.fromEntries(
          COMMUNITY_FEED_FILTER_PARAM_NAMES.map((name) => [name, params[name]]),
        )}
        onFilterParamsChange={setParams}
        onLeaveAgeGate={() => communityAgeGateExit(appRouter, locale)}
      />
    </CommunityPolicyFrame>
  );
}
