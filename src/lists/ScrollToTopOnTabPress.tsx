import { useScrollToTop } from 'expo-router';
import { useImperativeHandle, useRef } from 'react';

type Target = { scrollToOffset(to: { offset: number; animated?: boolean }): void };

/** A second press on the open tab brings its list to the top. Only a screen inside a tab may draw this. */
export function ScrollToTopOnTabPress({
  scrollTo,
}: {
  scrollTo: (offset: number, animated: boolean) => void;
}) {
  const target = useRef<Target>(null);
  useImperativeHandle(target, () => ({
    scrollToOffset: ({ offset, animated = true }) => scrollTo(offset, animated),
  }));
  useScrollToTop(target);
  return null;
}
