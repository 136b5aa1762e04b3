import { useLocalSearchParams } from 'expo-router';

import { ScreenRoute, type ScreenRouteProps } from '../chrome/screen/ScreenRoute';
import { text } from '../core/narrow';
import { BRAND_MARK } from '../design/brandMark';
import { CollectionEditorLoadingPage, CollectionEditorScreen } from './editor/CollectionEditorScreen';

type RouteProps = Pick<ScreenRouteProps, 'logo'>;

const MEMBERS_ONLY = 'library.signIn.collections';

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
