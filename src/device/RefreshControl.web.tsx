import { useEffect, useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet, View, type RefreshControlProps } from 'react-native';

const TRIGGER_PX = 72;
const MOST_PX = 96;

/** A browser has no pull to refresh: a finger or a mouse that pulls the list's top down does it here. */
export function RefreshControl({
  refreshing,
  onRefresh,
  enabled = true,
  progressViewOffset = 0,
  children,
  style,
}: RefreshControlProps) {
  const frame = useRef<View>(null);
  const [pull, setPull] = useState(0);

  useEffect(() => {
    const element = frame.current;
    if (!enabled || !onRefresh || !(element instanceof HTMLElement)) return;
    const scroller = element.firstElementChild;
    let from: number | null = null;
    let pulled = 0;

    const start = (y: number) => {
      from = scroller && scroller.scrollTop <= 0 ? y : null;
    };
    const move = (y: number) => {
      if (from === null) return;
      if (scroller && scroller.scrollTop > 0) from = null;
      pulled = from === null ? 0 : Math.max(0, Math.min(MOST_PX, (y - from) / 2));
      setPull(pulled);
    };
    const end = () => {
      if (from !== null && pulled >= TRIGGER_PX / 2) onRefresh();
      from = null;
      pulled = 0;
      setPull(0);
    };

    const listeners = new AbortController();
    const { signal } = listeners;
    element.addEventListener('touchstart', (event) => start(event.touches[0]?.clientY ?? 0), {
      signal,
      passive: true,
    });
    element.addEventListener('touchmove', (event) => move(event.touches[0]?.clientY ?? 0), {
      signal,
      passive: true,
    });
    element.addEventListener('touchend', end, { signal });
    element.addEventListener('touchcancel', end, { signal });
    element.addEventListener('mousedown', (event) => start(event.clientY), { signal });
    window.addEventListener('mousemove', (event) => move(event.clientY), { signal });
    window.addEventListener('mouseup', end, { signal });
    return () => listeners.abort();
  }, [enabled, onRefresh]);

  const shown = refreshing ? TRIGGER_PX / 2 : pull;
  return (
    <View ref={frame} style={style}>
      {children}
      {shown > 0 && (
        <View
          style={[
            styles.spinner,
            { top: progressViewOffset, opacity: Math.min(1, shown / (TRIGGER_PX / 2)) },
            { transform: [{ translateY: shown - TRIGGER_PX / 4 }] },
          ]}
        >
          <ActivityIndicator animating={refreshing} color="#f5f5f5" />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  spinner: {
    position: 'absolute',
    alignSelf: 'center',
    width: 40,
    height: 40,
    borderRadius: 20,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#2a2a2e',
    pointerEvents: 'none',
  },
});
