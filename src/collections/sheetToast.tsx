import { useEffect, useEffectEvent, useRef, type ReactNode } from 'react';

import { ToastProvider, useToast, type ToastHandle } from '../design/toast/ToastProvider';

/** Hands out the toasts of the layer that it stands in, for as long as that is there. */
export function SheetToastBridge({ onLayer }: { onLayer: (toast: ToastHandle | null) => void }) {
  const toast = useToast();
  const tell = useEffectEvent(onLayer);
  useEffect(() => {
    tell(toast);
    return () => tell(null);
  }, [toast]);
  return null;
}

/** Toasts for what draws a sheet: on the sheet while that is open, which would cover them, then on the screen. */
export function useSheetToast(): { show: ToastHandle['show']; layer: ReactNode } {
  const screenToast = useToast();
  const sheetToast = useRef<ToastHandle | null>(null);
  return {
    show: (...toast) => (sheetToast.current ?? screenToast).show(...toast),
    /** Has its place at the end of the sheet. */
    layer: (
      <ToastProvider>
        <SheetToastBridge onLayer={(layer) => void (sheetToast.current = layer)} />
      </ToastProvider>
    ),
  };
}
