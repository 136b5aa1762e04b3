import { useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';

/** Whether the process has drawn a first screen; the launch screen stays until then. */
let ready = false;
const listeners = new Set<() => void>();

export function markFirstScreenReady(): void {
  if (ready) return;
  ready = true;
  for (const listener of [...listeners]) listener();
}

export function firstScreenReady(): boolean {
  return ready;
}

export function __resetFirstScreenReady(): void {
  ready = false;
}

function subscribe(listener: () => void) {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export function useFirstScreenReady(): boolean {
  return useSyncExternalStore(subscribe, firstScreenReady, firstScreenReady);
}

/** Stands at the end of each page that can be the first. */
export function FirstScreenReady() {
  return <View testID="first-screen-ready" onLayout={markFirstScreenReady} style={styles.probe} />;
}

const styles = StyleSheet.create({
  probe: { position: 'absolute', width: 0, height: 0, pointerEvents: 'none' },
});
