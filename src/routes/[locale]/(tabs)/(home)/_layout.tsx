import { TabStack } from '../../../../chrome/TabStack';

export { RouteErrorBoundary as ErrorBoundary } from '../../../../chrome/ErrorBoundaries';

export const unstable_settings = { anchor: 'index' };

export default function HomeTabStack() {
  return <TabStack anchor="index" />;
}
