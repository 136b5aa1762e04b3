import type { ReactNode } from 'react';
import { StyleSheet, View, type ImageSourcePropType } from 'react-native';

import { AuthContext, useAuth } from '../../core/session/authContext';
import { usePageMember } from '../../core/session/usePageMember';
import { useSafeArea } from '../../design/contentInsets';
import { GhostRegion, ListGhost } from '../../design/ghosts';
import { useAppLocale } from '../../i18n/LocaleProvider';
import type { LocaleCode } from '../../i18n/locales';
import { GuestState, type GuestPlacement } from '../account/GuestState';
import { appBarInsetHeight, useAppBar, type AppBarParts } from '../header/AppBar';
import { useNotice } from '../sheets/notice';
import { useOnScreenRefocus } from './screenEvents';
import { useScreenRole, useUnderOpaqueHeader } from './screenRoles';

type Page = { locale: LocaleCode; topInset: number };

export type ScreenRouteProps = {
  render: (page: Page & Pick<AppBarParts, 'onScroll'>) => ReactNode;
  logo?: ImageSourcePropType;
  noHide?: boolean;
  brandBar?: boolean;
  /** Makes the screen member-only: what a guest would sign in for. */
  memberOnlyReasonKey?: string;
  guestFooter?: ReactNode;
  guestPlacement?: GuestPlacement;
  renderUnreachable?: (page: Page) => ReactNode;
  renderLoading?: (page: Page) => ReactNode;
};

/** The frame of a screen: its bar, and for member-only screens the gate in front of the content. */
export function ScreenRoute({
  render,
  logo,
  noHide,
  brandBar = true,
  memberOnlyReasonKey,
  guestFooter,
  guestPlacement,
  renderUnreachable,
  renderLoading,
}: ScreenRouteProps) {
  const locale = useAppLocale();
  const live = useAuth();
  const { status, isInitializing } = live;
  const { offline } = useNotice();
  const { bar, onScroll } = useAppBar({ logo, noHide });
  const topInset = useTopInset(brandBar);
  const { isMember, auth, letGo } = usePageMember();
  const isTabsOwn = useScreenRole() === 'root';
  // A tab's own page never closes: whoever comes back to it has gone on without signing in.
  useOnScreenRefocus(() => isTabsOwn && letGo());

  const page = { locale, topInset };
  const gated = memberOnlyReasonKey !== undefined && !isMember;

  const content = () => {
    if (!gated) {
      return (
        <AuthContext value={memberOnlyReasonKey === undefined ? live : auth}>
          {render({ ...page, onScroll })}
        </AuthContext>
      );
    }
    if (status !== 'loading') {
      return (
        <GuestState
          {...page}
          reasonKey={memberOnlyReasonKey}
          footer={guestFooter}
          placement={guestPlacement}
        />
      );
    }
    if (renderUnreachable && (!isInitializing || offline)) {
      return (
        <View style={styles.fill} testID="route-unreachable">
          {renderUnreachable(page)}
        </View>
      );
    }
    return (
      <View style={[styles.fill, !renderLoading && { paddingTop: topInset }]} testID="route-checking">
        {renderLoading ? (
          renderLoading(page)
        ) : (
          <GhostRegion locale={locale}>
            <ListGhost rows={5} leading="none" inset />
          </GhostRegion>
        )}
      </View>
    );
  };

  return (
    <View style={styles.fill}>
      {content()}
      {brandBar && bar}
    </View>
  );
}

function useTopInset(brandBar: boolean): number {
  const { top } = useSafeArea();
  if (useUnderOpaqueHeader()) return 0;
  return brandBar ? appBarInsetHeight(top) : top;
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
