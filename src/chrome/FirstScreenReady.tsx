import { StyleSheet, View } from 'react-native';

import { createStore, useStore } from '../core/store';

/** Whether the process has drawn a first screen; the launch screen stays until then. */
const ready = createStore(false);

export function markFirstScreenReady(): void {
  ready.set(true);
}

export function firstScreenReady(): boolean {
  return ready.get();
}

export function useFirstScreenReady(): boolean {
  return useStore(ready);
}

/** Stands at the end of each page that can be the first. */
export function FirstScreenReady() {
  return <View testID="first-screen-ready" onLayout={markFirstScreenReady} style={styles.probe} />;
}

const styles = StyleSheet.create({
  probe: { position: 'absolute', width: 0, height: 0, pointerEvents: 'none' },
});
