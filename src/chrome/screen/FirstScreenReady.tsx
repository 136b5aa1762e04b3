import { useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';

import { createEvent } from '../../core/state/event';

/** Whether the process has drawn a first screen; the launch screen stays until then. */
let ready = false;
const drawn = createEvent();

export function markFirstScreenReady(): void {
  if (ready) return;
  ready = true;
  drawn.tell();
}

export function firstScreenReady(): boolean {
  return ready;
}

export function __resetFirstScreenReady(): void {
  ready = false;
}

export function useFirstScreenReady(): boolean {
  return useSyncExternalStore(drawn.listen, firstScreenReady, firstScreenReady);
}

/** Stands at the end of each page that can be the first. */
export function FirstScreenReady() {
  return <View testID="first-screen-ready" onLayout={markFirstScreenReady} style={styles.probe} />;
}

const styles = StyleSheet.create({
  probe: { position: 'absolute', width: 0, height: 0, pointerEvents: 'none' },
});
