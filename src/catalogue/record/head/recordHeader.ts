import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent } from 'react-native';

import { scrollOffsetY } from '../../../chrome/header/quickReturn';
import { useScreenTitle } from '../../../chrome/header/ScreenHeader';
import { useScreenHeader } from '../../../chrome/screen/screenRoles';
import { colorsFor } from '../../../design/theme/palettes';
import { useTheme } from '../../../design/theme/ThemeProvider';
import type { LocaleCode } from '../../../i18n/locales';
import { recordTitleHint } from '../../../titles/titleHints';
import type { CatalogRecordLoad, TitlePageKind } from '../recordLoader';
import { recordScreenTitle } from '../recordTitles';
import { episodeHeaderTitle } from '../seasons/EpisodeNavigation';
import { primeSideRead } from '../sideReads';

/** How far below the screen the similar titles may still lie when their read starts. */
const REVEAL_AHEAD_PX = 320;

/** Names the page from its first frame on: by the card that was pressed, then by the record. */
export function useRecordTitle(
  kind: TitlePageKind,
  locale: LocaleCode,
  recordRef: string,
  { state, loaded }: CatalogRecordLoad,
  titleLines: number,
): void {
  const hint =
    state.phase === 'loading' && (kind === 'movie' || kind === 'series') ? recordTitleHint(recordRef) : null;
  const bySeries = loaded && kind === 'episode' ? episodeHeaderTitle(locale, loaded.data) : null;
  const title = loaded ? recordScreenTitle(locale, kind, loaded.data) : hint;
  useScreenTitle(bySeries?.title ?? title, bySeries?.subtitle, { titleLines });
}

/** The header shows the art below it, or the page's background. */
export function useHeaderOverArt(overArt: boolean): void {
  const header = useScreenHeader();
  const { colors } = useTheme();
  const backgroundColor = overArt ? 'transparent' : colors.background;
  // Art is dark in every theme.
  const headerTintColor = overArt ? colorsFor('dark').text : colors.text;
  useLayoutEffect(() => {
    header?.setOptions({ headerStyle: { backgroundColor }, headerTintColor });
  }, [header, backgroundColor, headerTintColor]);
}

type ScrollEvent = NativeSyntheticEvent<NativeScrollEvent>;

/** Follows the page: whether its text has reached the header, and whether its similar titles come near. */
export function useRecordScroll({
  textTop,
  onScroll,
}: {
  /** How far below the header the first text begins: scrolled further, it would show through. */
  textTop: number;
  onScroll?: (event: ScrollEvent) => void;
}) {
  const at = useRef({ offset: 0, viewport: 0, similarTop: Infinity });
  const [isOverText, setOverText] = useState(false);
  const [similarVisible, setSimilarVisible] = useState(false);

  const reveal = () => {
    const { offset, viewport, similarTop } = at.current;
    if (viewport > 0 && similarTop - offset <= viewport + REVEAL_AHEAD_PX) setSimilarVisible(true);
  };
  return {
    isOverText,
    similarVisible,
    onScroll(event: ScrollEvent) {
      const offset = scrollOffsetY(event);
      if (offset === undefined) return;
      onScroll?.(event);
      at.current.offset = offset;
      reveal();
      setOverText(offset >= textTop);
    },
    onLayout({ nativeEvent }: LayoutChangeEvent) {
      at.current.viewport = nativeEvent.layout.height;
      reveal();
    },
    onSimilarLayout({ nativeEvent }: LayoutChangeEvent) {
      at.current.similarTop = nativeEvent.layout.y;
      reveal();
    },
  };
}

export type SideRead = { key: string; start: (signal: AbortSignal) => Promise<unknown> };

/**
 * Starts the sections' reads while the record is still on its way. A section takes its read as it appears, which is
 * before the effect here lets go of what nobody took.
 */
export function useSideReads(wanted: readonly SideRead[]): void {
  const held = useRef(new Map<string, () => void>());

  const hold = useEffectEvent(() => {
    for (const [key, release] of held.current) {
      if (wanted.some((read) => read.key === key)) continue;
      held.current.delete(key);
      release();
    }
    for (const { key, start } of wanted) {
      if (!held.current.has(key)) held.current.set(key, primeSideRead(key, start));
    }
  });
  const keys = wanted.map(({ key }) => key).join(' ');
  useEffect(() => hold(), [keys]);

  useEffect(() => {
    const holds = held.current;
    return () => {
      for (const release of holds.values()) release();
      holds.clear();
    };
  }, []);
}
