import { CARD_ACTIONS } from '../../design/tables/metrics';
import { FEATURED_BAND } from '../../design/tables/surfaces';

/** Where the spotlight's words stand in a band that may be low, on a phone whose texts may be large. */

/** What the title keeps above the synopsis. */
export const BAND_LOGO_MIN_HEIGHT_PX = 32;
export const SYNOPSIS_FONT_PX = 12;
export const SYNOPSIS_LINE_PX = Math.round(SYNOPSIS_FONT_PX * 1.3);
export const BAND_TITLE = {
  phone: { fontSize: 20, lineHeight: 24 },
  wide: { fontSize: 28, lineHeight: 32 },
} as const;

const COPY_GAP_PX = 6;
const LOGO_SHARE = { phone: 0.34, wide: 0.46 };
const MOST_SYNOPSIS_LINES = { phone: 3, wide: 2 };

export type BandCopyInput = {
  bandHeightPx: number;
  isPhone: boolean;
  hasActionRow: boolean;
  hasSynopsis: boolean;
  fontScale?: number;
  hasLogo?: boolean;
};

export function bandCopyLayout({
  bandHeightPx,
  isPhone,
  hasActionRow,
  hasSynopsis,
  fontScale = 1,
  hasLogo = false,
}: BandCopyInput) {
  const size = isPhone ? 'phone' : 'wide';
  const synopsisBottomPx =
    FEATURED_BAND.indicator.insetBottomPx + (hasActionRow ? CARD_ACTIONS.hitPx + COPY_GAP_PX : 0);
  // Letters grow with the person's text size, a drawn logo doesn't.
  const leastTitle = BAND_LOGO_MIN_HEIGHT_PX * (hasLogo ? 1 : fontScale);
  const blockFor = (lines: number) => Math.ceil(SYNOPSIS_LINE_PX * fontScale * lines) + COPY_GAP_PX;

  let synopsisLines = hasSynopsis ? MOST_SYNOPSIS_LINES[size] : 0;
  while (synopsisLines > 0 && bandHeightPx - synopsisBottomPx - blockFor(synopsisLines) < leastTitle) {
    synopsisLines -= 1;
  }
  const hasWords = hasActionRow || synopsisLines > 0;
  const logoWrapBottomPx = hasWords
    ? synopsisBottomPx + (synopsisLines > 0 ? blockFor(synopsisLines) : 0)
    : 0;
  const titleBoxPx = Math.max(0, bandHeightPx - logoWrapBottomPx);
  const logoHeightPx = Math.min(Math.round(bandHeightPx * LOGO_SHARE[size]), titleBoxPx);
  return { synopsisLines, synopsisBottomPx, logoWrapBottomPx, logoHeightPx, titleBoxPx };
}
