import { useState } from 'react';

import { useOnScreenBlur, useOnScreenRefocus } from '../../chrome/screen/screenEvents';
import { useStore } from '../../core/state/store';
import type { LocaleCode } from '../../i18n/locales';
import type { HomeRow } from '../feed/homeRecords';
import type { LibraryMarks } from '../rows/libraryMarks';
import { HomeSpotlightHero, type RenderSpotlightActions } from './SpotlightHero';
import type { SpotlightSight } from './spotlightSight';

type HomeSpotlightProps = {
  locale: LocaleCode;
  row: HomeRow;
  seed: string | null;
  renderActions?: RenderSpotlightActions;
  marks: LibraryMarks;
  sight: SpotlightSight;
  /** What the list keeps free above its content. */
  above: number;
};

/** The spotlight at the top of home. It rests while nobody can see it. */
export function HomeSpotlight({ marks, sight, above, ...hero }: HomeSpotlightProps) {
  const inView = useStore(sight.inView);
  const [focused, setFocused] = useState(true);
  useOnScreenBlur(() => setFocused(false));
  useOnScreenRefocus(() => setFocused(true));
  return (
    <HomeSpotlightHero
      {...hero}
      overlays={marks.rows}
      inView={inView && focused}
      onLayout={({ nativeEvent: { layout } }) => sight.laidOutTo(above + layout.y + layout.height)}
    />
  );
}
