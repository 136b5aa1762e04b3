import { useNavigation } from 'expo-router';
import { useEffect, useEffectEvent, useRef, type RefObject } from 'react';
import { Keyboard, type LayoutChangeEvent, type TextInput } from 'react-native';

import type { ScreenHandle } from '../../design/screenRoleContext';
import { onArrival } from './stackPlatform';

/** Screens that have come to rest in front at least once. */
const arrived = new WeakSet<object>();

/** Notes the screen's arrival, so that a field which appears later is focused at once. */
export function useNoteArrival(): void {
  const screen: ScreenHandle = useNavigation();
  useEffect(() => onArrival(screen, () => void arrived.add(screen)), [screen]);
}

/** Brings up the keyboard once the screen has arrived, not while it slides in, and takes it away when it leaves. */
export function useFocusOnArrival(
  inputRef: RefObject<Pick<TextInput, 'focus'> | null>,
  enabled: boolean = true,
): void {
  const screen: ScreenHandle = useNavigation();
  const focused = useRef(false);
  const pending = useRef(false);
  const awaitsArrival = useRef(false);

  const focus = () => {
    focused.current = true;
    pending.current = false;
    inputRef.current?.focus();
  };

  const onArrived = useEffectEvent(() => {
    arrived.add(screen);
    awaitsArrival.current = false;
    if (focused.current) return;
    if (enabled && inputRef.current) focus();
    else pending.current = true;
  });

  useEffect(() => onArrival(screen, () => onArrived()), [screen]);
  useEffect(() => screen.addListener?.('blur', () => Keyboard.dismiss()), [screen]);

  // A field may become ready only after the arrival.
  useEffect(() => {
    if (!enabled || focused.current || !inputRef.current) return;
    if (!pending.current && !arrived.has(screen)) return;
    if (screen.isFocused?.() === false) awaitsArrival.current = true;
    else if (!awaitsArrival.current) focus();
  });
}

export type FieldLanding = {
  onLayout: (event: LayoutChangeEvent) => void;
  whenLaidOut: (callback: () => void) => () => void;
};

function onNextFrame(callback: () => void): () => void {
  const frame = requestAnimationFrame(callback);
  return () => cancelAnimationFrame(frame);
}

/** Holds work back until a field's container has a real size: a field without one takes no keyboard. */
export function createFieldLanding(
  nextFrame: (callback: () => void) => () => void = onNextFrame,
): FieldLanding {
  const waiting = new Set<() => void>();
  let laidOut = false;
  return {
    onLayout({ nativeEvent: { layout } }) {
      if (layout.width <= 0 || layout.height <= 0) return;
      laidOut = true;
      const due = [...waiting];
      waiting.clear();
      for (const callback of due) callback();
    },
    whenLaidOut(callback) {
      if (laidOut) return nextFrame(callback);
      waiting.add(callback);
      return () => void waiting.delete(callback);
    },
  };
}
