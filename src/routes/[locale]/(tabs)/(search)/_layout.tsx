import { TabStack } from '../../../../chrome/TabStack';

export { RouteErrorBoundary as ErrorBoundary } from '../../../../chrome/ErrorBoundaries';

export const unstable_settings = { anchor: 'search' };

export default function SearchTabStack() {
  return <TabStack anchor="search" />;
}
