import { frozen } from '../../design/tables/frozen';
import { RECORD_STRIP_GAP_PX } from '../../titles/actions/RecordRowAction';

/** Every gap of a title page, so that its sections and the skeleton before them stand in the same places. */
export const RECORD_RHYTHM = frozen({
  section: 24,
  headingToRow: 8,
  blockToControl: 12,
  ratingsToCredits: 10,
  gutter: 16,
  /** Between a block and one that belongs to it. */
  attachedStrip: RECORD_STRIP_GAP_PX,
  episodeTitleTop: 28,
  episodeFactsToActions: 14,
  episodeStripToNav: 8,
  episodeNavToSection: 20,
});

export const RECORD_ACTION = frozen({
  heightPx: 40,
  paddingVerticalPx: 10,
  paddingHorizontalPx: 18,
  labelSizePx: 14,
  radiusPx: 8,
  glyphPx: 16,
  minimumLabelScale: 0.8,
});
