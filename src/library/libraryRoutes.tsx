import type { ImageSourcePropType } from 'react-native';

import { ScreenRoute } from '../chrome/screen/ScreenRoute';
import { NotInterestedLoadingPage, NotInterestedScreen } from './NotInterestedScreen';
import { MyPostsScreen, MyRepliesLoadingPage, MyRepliesScreen, WatchlistScreen } from './paneScreens';

/** The member-only pages of the library: each with its ghost, and what a guest would sign in for. */

type LibraryRouteProps = { logo?: ImageSourcePropType };

export function WatchlistRoute({ logo }: LibraryRouteProps) {
  return (
    <ScreenRoute
      logo={logo}
      memberOnlyReasonKey="library.signIn.myList"
      renderLoading={({ locale }) => <WatchlistScreen locale={locale} enabled={false} />}
      render={({ locale }) => <WatchlistScreen locale={locale} />}
    />
  );
}

export function NotInterestedRoute({ logo }: LibraryRouteProps) {
  return (
    <ScreenRoute
      logo={logo}
      memberOnlyReasonKey="library.signIn.notInterested"
      renderLoading={(page) => <NotInterestedLoadingPage {...page} />}
      render={(page) => <NotInterestedScreen {...page} />}
    />
  );
}

export function MyPostsRoute({ logo }: LibraryRouteProps) {
  return (
    <ScreenRoute
      logo={logo}
      memberOnlyReasonKey="library.signIn.myList"
      renderLoading={({ locale }) => <MyPostsScreen locale={locale} enabled={false} />}
      render={({ locale }) => <MyPostsScreen locale={locale} />}
    />
  );
}

export function MyRepliesRoute({ logo }: LibraryRouteProps) {
  return (
    <ScreenRoute
      logo={logo}
      memberOnlyReasonKey="library.signIn.myList"
      renderLoading={({ locale }) => <MyRepliesLoadingPage locale={locale} />}
      render={({ locale }) => <MyRepliesScreen locale={locale} />}
    />
  );
}
