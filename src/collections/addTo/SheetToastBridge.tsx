import { useEffect, useEffectEvent } from 'react';

import { useToast, type ToastHandle } from '../../design/toast/ToastProvider';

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
