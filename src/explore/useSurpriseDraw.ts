import { useRef, useState } from 'react';

import { useStackHandle } from '../chrome/screen/screenRoles';
import { errorMessage } from '../core/errors';
import { logger } from '../core/logger';
import { useToast } from '../design/toast/ToastProvider';
import { joinList } from '../i18n/lists';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { appRouter } from '../navigation/routerBinding';
import { goForward } from '../navigation/verbs';
import { surpriseNoResultKey, type CatalogFacetState } from '../titles/discovery/facets';
import {
  commitSurprisePick,
  drawSurprise,
  SURPRISE_SHUFFLE_MIN_MS,
  surprisePickHref,
  type SurpriseDraw,
} from './surpriseSession';

/** Draws a title that fits the filters and opens it. One draw runs at a time. */
export function useSurpriseDraw(locale: LocaleCode): {
  busy: boolean;
  draw: (facets: CatalogFacetState) => Promise<void>;
} {
  const toast = useToast();
  const screen = useStackHandle();
  const [busy, setBusy] = useState(false);
  const drawing = useRef(false);

  const open = (drawn: SurpriseDraw, facets: CatalogFacetState) => {
    const notes = drawNotes(drawn, facets, locale);
    if (notes) toast.show(notes, { tone: 'info' });
    if (drawn.kind === 'none') return;
    commitSurprisePick(drawn);
    goForward(appRouter, surprisePickHref(locale, drawn.card));
  };

  const draw = async (facets: CatalogFacetState) => {
    if (drawing.current) return;
    drawing.current = true;
    setBusy(true);
    // Whoever has gone on meanwhile gets neither another page nor a word of this draw.
    const hasLeft = () => screen?.isFocused?.() === false;
    try {
      const [drawn] = await Promise.all([drawSurprise(locale, { facets }), shuffleTime()]);
      if (!hasLeft()) open(drawn, facets);
    } catch (error) {
      logger.warn('CatalogExplore', 'surprise draw failed', { error });
      if (!hasLeft()) toast.show(errorMessage(error, locale), { tone: 'error' });
    }
    drawing.current = false;
    setBusy(false);
  };
  return { busy, draw };
}

const shuffleTime = () => new Promise((resolve) => setTimeout(resolve, SURPRISE_SHUFFLE_MIN_MS));

function drawNotes(drawn: SurpriseDraw, facets: CatalogFacetState, locale: LocaleCode): string {
  const ignored =
    drawn.dropped.length > 0 &&
    t(locale, 'catalog.surprise.droppedValues', { values: joinList(drawn.dropped, locale) });
  const outcome = drawn.message || (drawn.kind === 'none' && t(locale, surpriseNoResultKey(facets)));
  return [ignored, outcome].filter(Boolean).join(' ');
}
