/*
 * Stacks the explore tab's screens; both anchors must name the tab's own route, explore.
 */
import { TabStack } from '../../../../chrome/screen/TabStack';

export { RouteErrorBoundary as ErrorBoundary } from '../../../../chrome/screen/ErrorBoundaries';

export const unstable_settings = { anchor: 'explore' };

export default function ExploreTabStack() {
  return <TabStack anchor="explore" />;
}
