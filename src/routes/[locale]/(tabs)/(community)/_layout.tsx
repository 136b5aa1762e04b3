import { TabStack } from '../../../../chrome/TabStack';

export { RouteErrorBoundary as ErrorBoundary } from '../../../../chrome/ErrorBoundaries';

export const unstable_settings = { anchor: 'community' };

export default function CommunityTabStack() {
  return <TabStack anchor="community" />;
}
