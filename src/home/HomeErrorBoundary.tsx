import type { ErrorBoundaryProps } from 'expo-router';

import { RouteErrorBoundary } from '../chrome/screen/ErrorBoundaries';
import { homePlanStore } from './feed/planStore';
import { memberHomeSnapshots } from './feed/snapshotStores';

/** Home may have failed at what it keeps for the next visit: trying again begins without it. */
export function HomeErrorBoundary({ error, retry }: ErrorBoundaryProps) {
  const readAnew = () => {
    homePlanStore.clear();
    memberHomeSnapshots.clear();
    return retry();
  };
  return <RouteErrorBoundary error={error} retry={readAnew} />;
}
