import { useGlobalSearchParams, useSegments } from 'expo-router';
import { useEffect } from 'react';

import { fields } from '../core/narrow';
import { noteScreen, restorableHref, startReportingScreens } from '../navigation/lastScreen';
import { useRootNavigationContainer } from '../navigation/routerBinding';

/** Notes each screen, so that it can come back after the system ended the app. */
export function LastScreenReporter() {
  const segments = useSegments();
  const address = useGlobalSearchParams();
  const container = useRootNavigationContainer();

  useEffect(startReportingScreens, []);
  useEffect(() => {
    // The address as a whole keeps parameters of screens that were open before; the screen's own are exact.
    const params = container.isReady() ? fields(fields(container.getCurrentRoute())?.params) : undefined;
    noteScreen(restorableHref(segments, params ?? {}));
  }, [segments, address, container]);

  return null;
}
