import { Stack, ThemeProvider as NavigationThemeProvider, useRouter, useSegments } from 'expo-router';
import { StatusBar } from 'expo-status-bar';
import { useState } from 'react';

import { AdsSdkGate } from '../adNetworks/AdsSdkGate';
import { AuthProvider } from '../auth/AuthProvider';
import { AccountMenuExtrasProvider } from '../chrome/account/accountMenuExtras';
import { ChromePostureProvider, LUMORA_POSTURE } from '../chrome/screen/posture';
import {
  CommunityStaffShellProvider,
  type CommunityStaffShell,
} from '../community/CommunityStaffShellProvider';
import { HOME_APP_LUMORA } from '../core/app/homeApps';
import { localePath } from '../core/routes/routePaths';
import { Afterwards } from '../design/Afterwards';
import { useTheme } from '../design/theme/ThemeProvider';
import { ToastProvider } from '../design/toast/ToastProvider';
import { LumoraItemActionRows } from '../handoff/LumoraItemActionRows';
import { useAppLocale } from '../i18n/LocaleProvider';
import { RouterBinding } from '../navigation/routerBinding';
import { NotificationTapListener } from '../notifications/NotificationTapListener';
import { PushAskOnSignIn } from '../notifications/PushAskOnSignIn';
import { readNotificationTaps } from '../push/registration';
import { UnsavedCodesNotice } from '../settings/security/twoFactor/UnsavedCodesNotice';
import { AddToCollectionContext } from '../titles/actions/addToCollection';
import { ItemActionSheetProvider } from '../titles/actions/ItemActionSheetProvider';
import { ItemStyleProvider } from '../titles/cards/itemStyle';
import { AddToCollection } from './AddToCollection';
import { useInboundLinks } from './inboundLinks';
import { LastScreenReporter } from './LastScreenReporter';
import { navigationTheme } from './navigationTheme';
import { NoticeProvider } from './notices/NoticeProvider';
import { DeferredDeepLink } from './receivers/DeferredDeepLink';
import { HandoffProbeBar } from './receivers/HandoffProbeBar';
import { MagicLinkReceiver } from './receivers/MagicLinkReceiver';
import { OAuthCallbackListener } from './receivers/OAuthCallbackListener';
import { PushRegistration } from './receivers/PushRegistration';
import { LUMORA_ACCOUNT_MENU } from './startup';

export function AuthedStack() {
  const locale = useAppLocale();
  const router = useRouter();
  const { mode, colors } = useTheme();
  const segments: readonly string[] = useSegments();
  const [taps] = useState(readNotificationTaps);
  useInboundLinks({ fallbackLocale: locale });
  const community: CommunityStaffShell = {
    requestsEnabled: true,
    onOpenProfile: (handle) => router.push(localePath(locale, `/u/${encodeURIComponent(handle)}`)),
    onOpenReference: (path) => router.push(localePath(locale, path)),
  };

  return (
    <AuthProvider locale={locale} navigate={(href) => router.navigate(href)}>
      <OAuthCallbackListener locale={locale} />
      <LastScreenReporter />
      <RouterBinding />
      <PushRegistration locale={locale} />
      <StatusBar style={mode === 'dark' ? 'light' : 'dark'} />
      <NavigationThemeProvider value={navigationTheme(mode, colors)}>
        <ChromePostureProvider value={LUMORA_POSTURE}>
          <ItemStyleProvider app={HOME_APP_LUMORA}>
            <ToastProvider tabBarVisible={segments.includes('(tabs)')}>
              <NoticeProvider locale={locale}>
                <CommunityStaffShellProvider value={community}>
                  <AddToCollectionContext value={(sheet) => <AddToCollection {...sheet} />}>
                    <ItemActionSheetProvider
                      locale={locale}
                      renderAppRows={(target, close) => (
                        <LumoraItemActionRows locale={locale} target={target} close={close} />
                      )}
                    >
                      <AdsSdkGate app="lumora">
                        <AccountMenuExtrasProvider value={LUMORA_ACCOUNT_MENU}>
                          <Stack screenOptions={{ headerShown: false }}>
                            <Stack.Screen name="index" />
                            <Stack.Screen name="[locale]" />
                            <Stack.Screen name="+not-found" />
                          </Stack>
                          <DeferredDeepLink />
                          <MagicLinkReceiver />
                          <UnsavedCodesNotice locale={locale} />
                          <Afterwards>
                            <HandoffProbeBar locale={locale} />
                            <PushAskOnSignIn locale={locale} />
                          </Afterwards>
                          {taps && <NotificationTapListener locale={locale} taps={taps} app="lumora" />}
                        </AccountMenuExtrasProvider>
                      </AdsSdkGate>
                    </ItemActionSheetProvider>
                  </AddToCollectionContext>
                </CommunityStaffShellProvider>
              </NoticeProvider>
            </ToastProvider>
          </ItemStyleProvider>
        </ChromePostureProvider>
      </NavigationThemeProvider>
    </AuthProvider>
  );
}
