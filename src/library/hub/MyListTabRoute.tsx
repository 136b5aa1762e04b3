import type { ReactNode } from 'react';
import type { ImageSourcePropType } from 'react-native';

import { ScreenRoute, type ScreenRouteProps } from '../../chrome/screen/ScreenRoute';
import { useAppLocale } from '../../i18n/LocaleProvider';
import { MyListLoadingPage, MyListScreen, type MyListDisplay } from './MyListScreen';
import { YouAppRows } from './YouAppRows';

/** The tab of what is the member's own. In the layout "you", guests find the app's own rows there. */
export function MyListTabRoute({
  logo,
  guestFooter,
  renderUnreachable,
  ...display
}: MyListDisplay & {
  logo?: ImageSourcePropType;
  guestFooter?: ReactNode;
  renderUnreachable?: ScreenRouteProps['renderUnreachable'];
}) {
  const locale = useAppLocale();
  const isYou = display.layout === 'you';
  return (
    <ScreenRoute
      logo={logo}
      brandBar={!isYou}
      memberOnlyReasonKey={isYou ? 'library.signIn.settings' : 'library.signIn.myList'}
      guestPlacement={isYou ? 'top' : undefined}
      guestFooter={
        <>
          {guestFooter}
          {isYou && <YouAppRows locale={locale} />}
        </>
      }
      renderUnreachable={renderUnreachable}
      renderLoading={(page) => <MyListLoadingPage {...display} {...page} />}
      render={(page) => <MyListScreen {...display} {...page} />}
    />
  );
}
