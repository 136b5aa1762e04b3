import { TabStack } from '../../../../chrome/TabStack';

export { RouteErrorBoundary as ErrorBoundary } from '../../../../chrome/ErrorBoundaries';

export const unstable_settings = { anchor: 'explore' };

export default function ExploreTabStack() {
  return <TabStack anchor="explore" />;
}
