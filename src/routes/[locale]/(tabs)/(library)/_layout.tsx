import { TabStack } from '../../../../chrome/TabStack';

export { RouteErrorBoundary as ErrorBoundary } from '../../../../chrome/ErrorBoundaries';

export const unstable_settings = { anchor: 'library' };

export default function LibraryTabStack() {
  return <TabStack anchor="library" />;
}
