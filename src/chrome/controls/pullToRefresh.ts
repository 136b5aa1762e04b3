import { useCallback, useState } from 'react';

/** The spinner of a pull, for a screen whose read runs elsewhere and calls `settle` when it ends. */
export function usePullRefresh(onRefresh: () => void) {
  const [refreshing, setRefreshing] = useState(false);
  const settle = useCallback(() => setRefreshing(false), []);
  return {
    refreshing,
    onRefresh() {
      setRefreshing(true);
      onRefresh();
    },
    settle,
  };
}
