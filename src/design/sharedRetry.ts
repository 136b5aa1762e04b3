import { use, useEffect } from 'react';

import { NoticeContext } from './noticeContext';

/** While a region shows an error, its retry also runs with everybody's when the connection returns. */
export function useSharedRetry(retry: (() => void) | undefined): void {
  const { registerRetry, unregisterRetry } = use(NoticeContext);
  useEffect(() => {
    if (!retry) return;
    const id = registerRetry(retry);
    return () => unregisterRetry(id);
  }, [retry, registerRetry, unregisterRetry]);
}
