import { useEffect, useState } from 'react';

export type Read<T> =
  { phase: 'loading' } | { phase: 'failed'; error: unknown } | { phase: 'ready'; value: T };

/** Reads when the screen opens and when `retry` is called. What comes back after the screen left is dropped. */
export function useRead<T>(read: (signal: AbortSignal) => Promise<T>): [Read<T>, retry: () => void] {
  const [state, setState] = useState<Read<T>>({ phase: 'loading' });
  const [attempt, setAttempt] = useState(0);

  useEffect(() => {
    const token = new AbortController();
    read(token.signal).then(
      (value) => token.signal.aborted || setState({ phase: 'ready', value }),
      (error) => token.signal.aborted || setState({ phase: 'failed', error }),
    );
    return () => token.abort();
  }, [read, attempt]);

  const retry = () => {
    setState({ phase: 'loading' });
    setAttempt((n) => n + 1);
  };
  return [state, retry];
}
