import { useLocalSearchParams } from 'expo-router';

import { ScreenRoute, type ScreenRouteProps } from '../chrome/screen/ScreenRoute';
import { text } from '../core/narrow';
import { BRAND_MARK } from '../design/brandMark';
import { CollectionsBrowseScreen } from './browse/CollectionsBrowseScreen';
import { CollectionDetailLoadingPage } from './detail/CollectionDetailGhost';
import { CollectionDetailScreen } from './detail/CollectionDetailScreen';
import { CollectionEditorLoadingPage, CollectionEditorScreen } from './editor/CollectionEditorScreen';
import { MyCollectionsScreen } from './mine/MyCollectionsPane';

type RouteProps = Pick<ScreenRouteProps, 'logo'>;

const MEMBERS_ONLY = 'library.signIn.collections';

export function CollectionsBrowseRoute({ logo = BRAND_MARK }: RouteProps) {
  return <ScreenRoute logo={logo} render={(page) => <CollectionsBrowseScreen {...page} />} />;
}

export function CollectionsIdRoute({ logo = BRAND_MARK }: RouteProps) {
  const collectionId = text(useLocalSearchParams().id) ?? '';
  return (
    <ScreenRoute
      logo={logo}
      render={(page) => <CollectionDetailScreen {...page} collectionId={collectionId} />}
    />
  );
}

/** Opens a collection on what others suggest for it. */
export function CollectionSuggestionsRoute({ logo = BRAND_MARK }: RouteProps) {
  const collectionId = text(useLocalSearchParams().id) ?? '';
  return (
    <ScreenRoute
      logo={logo}
      memberOnlyReasonKey={MEMBERS_ONLY}
      render={(page) => (
        <CollectionDetailScreen {...page} collectionId={collectionId} initialTab="suggestions" />
      )}
      renderLoading={(page) => <CollectionDetailLoadingPage {...page} />}
    />
  );
}

/** Changes a collection; without one, makes a new one. */
export function CollectionEditorRoute({ logo = BRAND_MARK }: RouteProps) {
  const collectionId = text(useLocalSearchParams().id);
  return (
    <ScreenRoute
      logo={logo}
      memberOnlyReasonKey={MEMBERS_ONLY}
      render={(page) => <CollectionEditorScreen {...page} collectionId={collectionId} />}
      renderLoading={(page) => <CollectionEditorLoadingPage {...page} collectionId={collectionId} />}
    />
  );
}

export function MyCollectionsRoute({ logo = BRAND_MARK }: RouteProps) {
  return (
    <ScreenRoute
      logo={logo}
      memberOnlyReasonKey={MEMBERS_ONLY}
      render={({ locale }) => <MyCollectionsScreen locale={locale} />}
      renderLoading={({ locale }) => <MyCollectionsScreen locale={locale} enabled={false} />}
    />
  );
}
