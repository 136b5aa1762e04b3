/*
 * Draws the blocks of a legal text as headings, paragraphs and dotted lists, with the links inside
 * them open to a press. The direction comes from the caller and is handed down to each piece,
 * because a document can be in another language than the app around it. Paragraphs and list items
 * end in the same prose component, which splits its text into spans; a pressed link span is opened
 * here, and a failure is logged.
 */
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { logger } from '../../core/logger';
import { markInAppSite } from '../../core/routes/webOrigins';
import { ownDirection, runsAgainstLayout, type TextDirection } from '../../design/ownDirection';
import { POLICY_PAGE } from '../../design/tables/surfaces';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, Spacing } from '../../design/theme/tokens';
import { openInAppBrowser, openLink } from '../../device/openLink';
import type { LegalBlock } from './legalBody';
import { legalSpans, type LegalSpan } from './legalText';

export function LegalBlocks({
  blocks,
  direction,
}: {
  blocks: readonly LegalBlock[];
  direction: TextDirection;
}) {
  // Whatever is neither a list nor a paragraph is drawn as a subheading, so a new kind of block
  // needs its own case above that. Indexes will do as keys, since the pieces keep no state.
  return blocks.map((block, index) => {
    if (block.kind === 'list') return <Points key={index} items={block.items} direction={direction} />;
    if (block.kind === 'paragraph') return <Prose key={index} text={block.text} direction={direction} />;
    return (
      <LegalHeading key={index} level="subheading" direction={direction}>
        {block.text}
      </LegalHeading>
    );
  });
}

export function LegalHeading({
  level,
  direction,
  children,
}: {
  /**
   * Also the key into `styles`, so each level needs a style of the same name.
   */
  level: 'title' | 'section' | 'subheading';
  direction: TextDirection;
  children: string;
}) {
  const { colors } = useTheme();
  return (
    <Text accessibilityRole="header" style={[styles[level], { color: colors.text }, ownDirection(direction)]}>
      {children}
    </Text>
  );
}

function Points({ items, direction }: { items: readonly string[]; direction: TextDirection }) {
  const { colors } = useTheme();
  // The line grows with the person's text size, but the dot doesn't, so the margin has to follow.
  // With a line of 24, scale 1 gives (24 - 5) / 2 = 9.5 and scale 1.5 gives (36 - 5) / 2 = 15.5.
  const { fontScale } = useWindowDimensions();
  // On the middle of the first line.
  const dot = { backgroundColor: colors.textMuted, marginTop: (LINE * fontScale - DOT) / 2 };
  // A row already follows the app's layout direction, so it is turned only where the document runs
  // the other way. Turning it in every right-to-left document would put the dots on the wrong side
  // in a right-to-left app.
  return (
    <View role="list" style={styles.points}>
      {items.map((item, index) => (
        <View key={index} style={[styles.point, runsAgainstLayout(direction) && styles.turned]}>
          <View style={[styles.dot, dot]} />
          <View style={styles.pointText}>
            <Prose text={item} direction={direction} />
          </View>
        </View>
      ))}
    </View>
  );
}

function Prose({ text, direction }: { text: string; direction: TextDirection }) {
  const { colors } = useTheme();
  // Links are nested Text, so that they wrap within the sentence as its other words do.
  return (
    <Text selectable style={[styles.prose, { color: colors.textSecondary }, ownDirection(direction)]}>
      {legalSpans(text).map((span, index) =>
        span.kind === 'text' ? (
          span.text
        ) : (
          <Text
            key={index}
            role="link"
            onPress={() => void open(span)}
            style={[styles.link, { color: colors.text }]}
          >
            {span.text}
          </Text>
        ),
      )}
    </Text>
  );
}

async function open({ kind, href }: Exclude<LegalSpan, { kind: 'text' }>): Promise<void> {
  try {
    // The await has to stay inside the try: a promise returned without it would reject past the
    // catch, and the caller drops the promise.
    await (kind === 'email' ? openLink : openInAppBrowser)(markInAppSite(href));
  } catch (error) {
    logger.warn('LegalDocument', 'a link in a legal document did not open', error);
  }
}

/**
 * Shared by the prose style and the dot's margin, so the dot stays centred when the body size
 * changes. The components read it only when they render, after the module has loaded.
 */
const LINE = POLICY_PAGE.bodySizePx * POLICY_PAGE.bodyLineHeight;
const DOT = 5;

const styles = StyleSheet.create({
  title: { fontFamily: FontFamily.bold, fontSize: 22, lineHeight: 28 },
  section: { fontFamily: FontFamily.bold, fontSize: POLICY_PAGE.heading.sizePx + 1 },
  subheading: {
    fontFamily: FontFamily.semibold,
    fontSize: POLICY_PAGE.heading.sizePx,
    marginTop: Spacing.one,
  },
  prose: { fontFamily: FontFamily.regular, fontSize: POLICY_PAGE.bodySizePx, lineHeight: LINE },
  link: { textDecorationLine: 'underline' },
  points: { gap: Spacing.one },
  point: { flexDirection: 'row', alignItems: 'flex-start', gap: Spacing.two },
  turned: { flexDirection: 'row-reverse' },
  dot: { width: DOT, height: DOT, borderRadius: DOT / 2 },
  pointText: { flex: 1 },
});
