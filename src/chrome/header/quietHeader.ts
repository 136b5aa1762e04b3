import type { NativeStackNavigationOptions } from 'expo-router';
import { useLayoutEffect, useMemo, useRef, useState } from 'react';

import { fields } from '../../core/narrow';
import type { ScreenHandle } from '../../design/screenRoleContext';

/** For each word about a header, a stack draws all its screens again: what the header shows already isn't passed on. */
export function useQuietHeader(navigation: ScreenHandle, shown: NativeStackNavigationOptions): ScreenHandle {
  const header = useRef<Record<'shown' | 'said', NativeStackNavigationOptions>>({ shown, said: {} });
  const [first] = useState({ title: shown.title, headerTitle: shown.headerTitle });

  useLayoutEffect(() => {
    header.current.shown = shown;
    // What a screen said holds, also when the stack's own options have changed under it.
    if (!shows(shown, header.current.said)) navigation.setOptions(header.current.said);
  }, [navigation, shown]);

  return useMemo(() => {
    const setOptions = (options: NativeStackNavigationOptions) => {
      header.current.said = { ...header.current.said, ...options };
      if (!shows(header.current.shown, options)) navigation.setOptions(options);
    };
    return {
      ...navigation,
      setOptions,
      forgetTitle() {
        if (header.current.said.title !== undefined) setOptions(first);
      },
    };
  }, [navigation, first]);
}

function shows(shown: object, wanted: object): boolean {
  return Object.entries(wanted).every(([name, value]) => alike(Reflect.get(shown, name), value));
}

/** A style is what it sets, and a drawn part is what it says it draws. */
function alike(one: unknown, other: unknown): boolean {
  if (Object.is(one, other)) return true;
  if (typeof one === 'function' && typeof other === 'function') {
    const says: unknown = Reflect.get(one, 'says');
    return says !== undefined && says === Reflect.get(other, 'says');
  }
  const style = fields(one),
    otherStyle = fields(other);
  if (!style || !otherStyle) return false;
  const names = Object.keys({ ...style, ...otherStyle });
  return names.every((name) => Object.is(style[name], otherStyle[name]));
}
