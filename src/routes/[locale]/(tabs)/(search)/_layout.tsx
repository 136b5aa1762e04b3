/*
 * Stacks the search tab's screens; both anchors must name the tab's own route, search.
 */
import { TabStack } from '../../../../chrome/screen/TabStack';

export { RouteErrorBoundary as ErrorBoundary } from '../../../../chrome/screen/ErrorBoundaries';

export const unstable_settings = { anchor: 'search' };

export default function SearchTabStack() {
  return <TabStack anchor="search" />;
}
