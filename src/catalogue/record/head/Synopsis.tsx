/*
 * Renders a title's synopsis, shortened with an inline toggle when it is too long, and a line of
 * credits. The synopsis block first reports its width, then a hidden copy lays out the full text.
 * If that takes too many lines, further hidden copies lay out the shortened text with its toggle,
 * cutting more each time until it fits or nothing is left to cut. The component's state holds the
 * measurement in progress, while settled ones are found again by key after a remount.
 */
import { useState, type ReactNode } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { designEl } from '../../../design/elementIds';
import { HIDDEN } from '../../../design/ghosts';
import type { DesignElement } from '../../../design/tables/elements';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontFamily, FontSize } from '../../../design/theme/tokens';
import { MeasuredText } from '../../../device/MeasuredText';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import type { CatalogTitleRecord } from '../../../titles/types';
import {
  clampedText,
  type ClampMeasurement,
  firstMeasurement,
  fittedMeasurement,
  settledMeasurement,
} from './clampMeasurement';

export const SYNOPSIS_LINES = 3;
export const SYNOPSIS_TEXT = { fontSizePx: 14, lineHeightPx: 22.4 } as const;
const STARS = 3;

/** A long text in a few lines, whose last one ends in a toggle. */
export function SynopsisClamp({
  locale,
  synopsis,
  fallbackBadge,
  lines: limit = SYNOPSIS_LINES,
  element = 'synopsis',
  maxWidth,
}: {
  locale: LocaleCode;
  synopsis: string;
  fallbackBadge?: string;
  lines?: number;
  element?: DesignElement | null;
  maxWidth?: number;
}) {
  const { colors } = useTheme();
  const { fontScale } = useWindowDimensions();
  // Zero means that the block has not been laid out yet, and nothing is measured until then. The
  // width is stored rounded, so 300.4 and 300 share one measurement.
  const [width, setWidth] = useState(0);
  const [expanded, setExpanded] = useState(false);
  const [measured, setMeasured] = useState<ClampMeasurement | null>(null);
  const [lastText, setLastText] = useState(synopsis);
  // Setting state during render makes React render again before it shows anything, so a new
  // synopsis never appears expanded because the previous one was.
  if (lastText !== synopsis) {
    setLastText(synopsis);
    setMeasured(null);
    setExpanded(false);
  }

  const readMore = t(locale, 'catalog.action.readMore');
  // Holds what decides the line breaks and the cut. Anything new that affects either, such as a
  // variable font size, has to join the key, or an old measurement would be reused for a different
  // layout.
  const key = [limit, readMore, fontScale, width, synopsis].join('|');
  // A measurement kept in state for another width or text no longer matches the key and is
  // ignored. Without a settled one to replace it, measuring starts over.
  const measurement = measured?.key === key ? measured : settledMeasurement(key);
  // Null both while nothing is measured and when the whole text fits. In both cases the plain text
  // is shown without a toggle.
  const clamped =
    measurement && measurement.lines.length > limit ? clampedText(synopsis, measurement, limit) : null;

  const text = [styles.text, { color: colors.textSecondary }];
  const toggle = (label: string) => (
    <Text aria-expanded={expanded} style={[styles.toggle, { color: colors.text }]}>
      {label}
    </Text>
  );
  // Used by the visible text and by the hidden copy. They must stay identical, because the copy's
  // line count decides whether the visible one fits.
  const shortened = (start: string) => (
    <>
      {`${start}… `}
      {toggle(readMore)}
    </>
  );

  const visible = () => {
    if (expanded) {
      return (
        <Text role="button" aria-expanded onPress={() => setExpanded(false)} style={text}>
          {`${synopsis} `}
          {toggle(t(locale, 'catalog.action.readLess'))}
        </Text>
      );
    }
    // Until the first measurement arrives, numberOfLines alone keeps a long text within the limit.
    if (clamped === null) {
      return (
        <Text numberOfLines={limit} style={text}>
          {synopsis}
        </Text>
      );
    }
    // The line limit stays on here too, since this text is already visible while later passes are
    // still looking for a cut that fits.
    return (
      <Text
        role="button"
        aria-expanded={false}
        numberOfLines={limit}
        onPress={() => setExpanded(true)}
        style={text}
      >
        {shortened(clamped)}
      </Text>
    );
  };

  /** An unseen copy that tells how the text breaks, then whether the shortened text fits. */
  const twin = (pass: string, content: ReactNode, onLines: (lines: string[]) => void) => (
    <MeasuredText
      {...HIDDEN}
      key={[pass, width, fontScale].join('|')}
      onLines={onLines}
      style={[text, styles.twin]}
    >
      {content}
    </MeasuredText>
  );
  const measuringTwin = () => {
    // An expanded text needs no cut, so measuring pauses and goes on from the stored state once it
    // is collapsed.
    if (expanded || width === 0 || measurement?.settled) return null;
    if (!measurement) {
      // The first pass lays out the whole synopsis. With at most `limit` lines it settles at once,
      // otherwise the cut starts at the label's length plus 4, which is 13 for "Read more".
      return twin('measure', synopsis, (lines) => setMeasured(firstMeasurement(key, lines, limit, readMore)));
    }
    // The cut is part of the pass name and so of the element's key: going from "fit 13" to "fit
    // 17" mounts a new copy, which reports its own lines. An unsettled measurement has more lines
    // than the limit, so `clamped` is set here and the fallback serves the types.
    return twin(`fit ${measurement.cut}`, shortened(clamped ?? synopsis), (lines) =>
      setMeasured(fittedMeasurement(measurement, lines.length, limit)),
    );
  };

  return (
    <View
      testID={element ? designEl(element) : undefined}
      onLayout={({ nativeEvent }) => setWidth(Math.round(nativeEvent.layout.width))}
      style={[styles.block, { maxWidth }]}
    >
      {visible()}
      {fallbackBadge && <Text style={[styles.fallback, { color: colors.textMuted }]}>{fallbackBadge}</Text>}
      {measuringTwin()}
    </View>
  );
}

/** Who made the title, in one line. */
export function CreditsLine({
  locale,
  data,
  withWriter = false,
}: {
  locale: LocaleCode;
  data: CatalogTitleRecord;
  withWriter?: boolean;
}) {
  const { colors } = useTheme();
  // Takes the first credit with this job; further directors or writers are not shown.
  const crewMember = (job: string) => data.crew.find((credit) => credit.job === job)?.name;
  const stars = data.cast.slice(0, STARS).map(({ name }) => name);
  // The filter drops a missing name, the `false` of an unwanted writer and the empty string that
  // joining no stars gives, so no label stands without names.
  const credits = [
    { key: 'catalog.credits.directedBy', names: crewMember('Director') },
    { key: 'catalog.credits.writtenBy', names: withWriter && crewMember('Writer') },
    { key: 'catalog.credits.starring', names: stars.join(', ') },
  ].filter(({ names }) => names);
  if (credits.length === 0) return null;

  return (
    <View testID={designEl('creditsLine')} style={styles.credits}>
      {credits.map(({ key, names }) => (
        <Text key={key} style={[styles.credit, { color: colors.textMuted }]}>
          <Text style={styles.creditLabel}>{t(locale, key)}</Text> {names}
        </Text>
      ))}
    </View>
  );
}

/**
 * The twin is positioned absolutely between both edges: it wraps at the block's width but adds
 * nothing to its height.
 */
const styles = StyleSheet.create({
  block: { gap: 2 },
  text: {
    fontFamily: FontFamily.regular,
    fontSize: SYNOPSIS_TEXT.fontSizePx,
    lineHeight: SYNOPSIS_TEXT.lineHeightPx,
  },
  toggle: { fontFamily: FontFamily.medium },
  twin: { position: 'absolute', top: 0, left: 0, right: 0, opacity: 0, pointerEvents: 'none' },
  fallback: { fontFamily: FontFamily.regular, fontSize: FontSize.caption },
  credits: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 24, rowGap: 4 },
  credit: { fontFamily: FontFamily.regular, fontSize: 12.5 },
  creditLabel: { opacity: 0.75 },
});
