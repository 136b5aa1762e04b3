import { createContext, Fragment, use, useEffect, useLayoutEffect, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { createStore, useStore } from '../../core/state/store';

type Overlay = { id: number; content: ReactNode };

/** In the order in which they first appeared: later ones lie above earlier ones. */
const overlays = createStore<readonly Overlay[]>([]);
const anyOverlay = createStore(false);

function publish(next: readonly Overlay[]) {
  overlays.set(next);
  anyOverlay.set(next.length > 0);
}

function place(id: number, content: ReactNode) {
  const shown = overlays.get();
  const known = shown.some((overlay) => overlay.id === id);
  publish(
    known
      ? shown.map((overlay) => (overlay.id === id ? { id, content } : overlay))
      : [...shown, { id, content }],
  );
}

function remove(id: number) {
  const rest = overlays.get().filter((overlay) => overlay.id !== id);
  if (rest.length < overlays.get().length) publish(rest);
}

let lastId = 1;
const nextId = () => ++lastId;

const InScope = createContext(false);

/** The app, and above it whatever screens put over the whole window. */
export function RootOverlayScope({ children }: { children: ReactNode }) {
  return use(InScope) ? children : <OutermostScope>{children}</OutermostScope>;
}

function OutermostScope({ children }: { children: ReactNode }) {
  const covered = useStore(anyOverlay);
  return (
    <InScope value={true}>
      <View collapsable={false} aria-hidden={covered || undefined} style={styles.app}>
        {children}
      </View>
      <RootOverlayHost />
    </InScope>
  );
}

export function RootOverlayHost() {
  const shown = useStore(overlays);
  if (shown.length === 0) return null;
  return (
    <View style={styles.overlays}>
      {shown.map(({ id, content }) => (
        <Fragment key={id}>{content}</Fragment>
      ))}
    </View>
  );
}

/** Draws its content over the whole window. The content reads only providers that stand above the scope. */
export function RootOverlay({ children }: { children: ReactNode }) {
  const [id] = useState(nextId);
  const inScope = use(InScope);

  useLayoutEffect(() => {
    if (inScope) place(id, children);
  }, [inScope, id, children]);
  useEffect(() => () => remove(id), [id]);

  return inScope ? null : children;
}

const styles = StyleSheet.create({
  app: { flexGrow: 1, flexShrink: 1, flexBasis: 0 },
  overlays: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' },
});
