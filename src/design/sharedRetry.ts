import { use, useEffect } from 'react';

import { useAuth } from '../core/session/authContext';
import { memberNeeded } from '../core/session/memberNeeded';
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

/** A press that tries again. Somebody whose session has ended is asked to sign in, too: else it would change nothing. */
export function useRetryPress(retry: (() => void) | undefined): () => void {
  const { status, readLiveAuth } = useAuth();
  return () => {
    retry?.();
    if (status === 'authenticated' && readLiveAuth().status === 'unauthenticated') memberNeeded.tell();
  };
}
