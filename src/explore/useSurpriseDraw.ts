/*
 * Ties a draw to the screen that asked for it. A finished draw first yields its notes as a toast;
 * a pick is then remembered and its page opened, while an empty draw ends there. The focus is
 * checked after the wait, because the person may have moved on by then.
 */
import { useStackHandle } from '../chrome/screen/screenRoles';
import { errorMessage } from '../core/errors';
import { useToast } from '../design/toast/ToastProvider';
import { useWrite } from '../forms/useWrite';
import { joinList } from '../i18n/lists';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { appRouter } from '../navigation/routerBinding';
import { goForward } from '../navigation/verbs';
import { surpriseNoResultKey, type CatalogFacetState } from '../titles/discovery/facets';
import { commitSurprisePick, shuffledDraw, surprisePickHref, type SurpriseDraw } from './surpriseSession';

/** Draws a title that fits the filters and opens it. One draw runs at a time. */
export function useSurpriseDraw(locale: LocaleCode): {
  busy: boolean;
  draw: (facets: CatalogFacetState) => void;
} {
  const toast = useToast();
  // Without a handle, or with one that can't tell its focus, the screen counts as still in view.
  const screen = useStackHandle();
  // Whoever has gone on meanwhile gets neither another page nor a word of this draw.
  const hasLeft = () => screen?.isFocused?.() === false;
  const draw = useWrite(null, (facets: CatalogFacetState) => shuffledDraw(locale, { facets }), {
    onDone(drawn, facets) {
      if (hasLeft()) return;
      const notes = drawNotes(drawn, facets, locale);
      if (notes) toast.show(notes, { tone: 'info' });
      if (drawn.kind === 'none') return;
      // Remembered before the page opens, so that the pick is already the current one by then. A
      // draw whose screen was left is not remembered and can come up again.
      commitSurprisePick(drawn);
      goForward(appRouter, surprisePickHref(locale, drawn.card));
    },
    onFailed(error) {
      if (!hasLeft()) toast.show(errorMessage(error, locale), { tone: 'error' });
    },
    warning: { namespace: 'CatalogExplore', message: 'surprise draw failed' },
  });
  return { busy: draw.busy, draw: draw.run };
}

/**
 * A plain pick with nothing dropped gives an empty string, and then no toast appears.
 */
function drawNotes(drawn: SurpriseDraw, facets: CatalogFacetState, locale: LocaleCode): string {
  const ignored =
    drawn.dropped.length > 0 &&
    t(locale, 'catalog.surprise.droppedValues', { values: joinList(drawn.dropped, locale) });
  const outcome = drawn.message || (drawn.kind === 'none' && t(locale, surpriseNoResultKey(facets)));
  return [ignored, outcome].filter(Boolean).join(' ');
}
