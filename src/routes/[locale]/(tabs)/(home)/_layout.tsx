/*
 * Stacks the home tab's screens; both anchors say index, the route of its first screen.
 */
import { TabStack } from '../../../../chrome/screen/TabStack';

export { RouteErrorBoundary as ErrorBoundary } from '../../../../chrome/screen/ErrorBoundaries';

export const unstable_settings = { anchor: 'index' };

export default function HomeTabStack() {
  return <TabStack anchor="index" />;
}
