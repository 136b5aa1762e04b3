/*
 * Stacks the library tab's screens; both anchors must name the tab's own route, library.
 */
import { TabStack } from '../../../../chrome/screen/TabStack';

export { RouteErrorBoundary as ErrorBoundary } from '../../../../chrome/screen/ErrorBoundaries';

export const unstable_settings = { anchor: 'library' };

export default function LibraryTabStack() {
  return <TabStack anchor="library" />;
}
