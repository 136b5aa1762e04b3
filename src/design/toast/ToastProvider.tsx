import { createContext, use, useEffect, useState, type ReactNode } from 'react';

import { useStore } from '../../core/state/store';
import { useSafeArea } from '../contentInsets';
import { Spacing, TAB_BAR_HEIGHT } from '../theme/tokens';
import { PlatformSnackbar } from './PlatformSnackbar';
import { RootOverlayScope } from './RootOverlay';
import { useTabBarLift } from './tabBarLift';
import { createToaster, type ToastOptions } from './toaster';
import { ToastView } from './ToastView';

export type ToastHandle = {
  show: (message: string, options?: ToastOptions) => void;
  hide: () => void;
};

const ToastContext = createContext<ToastHandle | null>(null);

export function useToast(): ToastHandle {
  const toast = use(ToastContext);
  if (!toast) throw new Error('useToast must be used inside <ToastProvider>');
  return toast;
}

/**
 * Shows toasts over its children; a sheet has one of its own, so that its toasts lie over the sheet. What is told after
 * the sheet has gone shows below.
 */
export function ToastProvider({
  tabBarVisible = false,
  children,
}: {
  tabBarVisible?: boolean;
  children: ReactNode;
}) {
  const below = use(ToastContext);
  const [toaster] = useState(() => createToaster(PlatformSnackbar !== undefined));
  const shown = useStore(toaster.shown);
  const bottom = useToastBottom(tabBarVisible);
  useEffect(() => {
    toaster.passOn(null);
    return () => toaster.passOn(below && below.show);
  }, [toaster, below]);

  return (
    <ToastContext value={toaster}>
      <RootOverlayScope>{children}</RootOverlayScope>
      {shown &&
        (shown.inApp || !PlatformSnackbar ? (
          <ToastView key={shown.toast.id} {...shown.toast} bottom={bottom} onDismiss={toaster.hide} />
        ) : (
          <PlatformSnackbar
            toast={shown.toast}
            bottom={bottom}
            onDone={toaster.done}
            onFailed={toaster.failed}
          />
        ))}
    </ToastContext>
  );
}

function useToastBottom(tabBarVisible: boolean): number {
  const { bottom } = useSafeArea();
  const lift = useTabBarLift();
  return bottom + Spacing.three + (tabBarVisible ? TAB_BAR_HEIGHT + lift : 0);
}
