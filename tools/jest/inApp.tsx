import type { ReactNode } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import { ChromePostureProvider, LUMORA_POSTURE } from '../../src/chrome/screen/posture';
import { HOME_APP_LUMORA } from '../../src/core/app/homeApps';
import { ToastProvider } from '../../src/design/toast/ToastProvider';
import { ThemeProvider } from '../../src/design/theme/ThemeProvider';
import { ItemStyleProvider } from '../../src/titles/cards/itemStyle';

const phone = {
  frame: { x: 0, y: 0, width: 400, height: 800 },
  insets: { top: 24, right: 0, bottom: 16, left: 0 },
};

/** What stands above every screen; for a test's `render(…, { wrapper: InApp })`. */
export function InApp({ children }: { children: ReactNode }) {
  return (
    <SafeAreaProvider initialMetrics={phone}>
      <ThemeProvider app="lumora">
        <ChromePostureProvider value={LUMORA_POSTURE}>
          <ItemStyleProvider app={HOME_APP_LUMORA}>
            <ToastProvider>{children}</ToastProvider>
          </ItemStyleProvider>
        </ChromePostureProvider>
      </ThemeProvider>
    </SafeAreaProvider>
  );
}
