/*
 * Stacks the community tab's screens; both anchors must name the tab's own route, community.
 */
import { TabStack } from '../../../../chrome/screen/TabStack';

export { RouteErrorBoundary as ErrorBoundary } from '../../../../chrome/screen/ErrorBoundaries';

export const unstable_settings = { anchor: 'community' };

export default function CommunityTabStack() {
  return <TabStack anchor="community" />;
}
