import { Host, Snackbar, SnackbarHost } from '@expo/ui/jetpack-compose';
import { useEffect, useState, type ComponentType } from 'react';
import { View } from 'react-native';

import { useTheme } from '../theme/ThemeProvider';
import { createSnackbarQueue, type SnackbarReports } from './snackbarQueue';
import type { ToastRecord } from './toaster';

export type PlatformSnackbarProps = SnackbarReports & { toast: ToastRecord; bottom: number };

/** The system's own snackbar; undefined where the platform has none. */
export const PlatformSnackbar: ComponentType<PlatformSnackbarProps> | undefined = ComposeSnackbar;

function ComposeSnackbar({ toast, bottom, onDone, onFailed }: PlatformSnackbarProps) {
  const { colors, mode } = useTheme();
  const [queue] = useState(() => createSnackbarQueue({ onDone, onFailed }));
  useEffect(() => queue.mount(), [queue]);
  useEffect(() => queue.add(toast), [queue, toast]);

  return (
    <View style={{ position: 'absolute', left: 0, right: 0, bottom, pointerEvents: 'box-none' }}>
      <Host
        matchContents={{ vertical: true }}
        colorScheme={mode}
        pointerEvents="box-none"
        onLayoutContent={() => queue.laidOut()}
      >
        <SnackbarHost ref={(host) => queue.setHost(host)}>
          <Snackbar
            containerColor={colors.text}
            contentColor={colors.background}
            actionContentColor={colors.background}
            dismissActionContentColor={colors.background}
          />
        </SnackbarHost>
      </Host>
    </View>
  );
}
