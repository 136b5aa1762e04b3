/*
 * Shows one legal document as a scrolling page: title, version label, opening blocks and numbered
 * sections. The text is picked for the locale first and then parsed into blocks. The language in
 * which it was found, not the app's, decides the direction and the numerals of the document, while
 * the notes under the title stay in the language of the app.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { appBarInsetHeight } from '../../chrome/header/AppBar';
import { PageBack } from '../../chrome/header/PageUnderBar';
import { useSafeArea, useUncoveredSideInsets } from '../../design/contentInsets';
import { POLICY_PAGE } from '../../design/tables/surfaces';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, Spacing } from '../../design/theme/tokens';
import { isolatedIn } from '../../i18n/isolated';
import { isRTL, type LocaleCode } from '../../i18n/locales';
import { formatCount } from '../../i18n/numbers';
import { t } from '../../i18n/translate';
import { parseLegalBody } from './legalBody';
import { LegalBlocks, LegalHeading } from './LegalBlocks';
import type { LegalDocument } from './legalDocuments';
import { pickLegalText } from './legalText';

export function LegalDocumentScreen({
  locale,
  document,
  barCarriesBack = false,
}: {
  locale: LocaleCode;
  document: LegalDocument;
  /**
   * When true, the page leaves out its own back control, so that there aren't two.
   */
  barCarriesBack?: boolean;
}) {
  const { colors } = useTheme();
  const { top, bottom } = useSafeArea();
  const sides = useUncoveredSideInsets();
  const picked = pickLegalText(document, locale);
  // Stands below the hooks, because React needs the same hooks in the same order on each render.
  if (!picked) return null;

  const { preamble, sections } = parseLegalBody(picked.text.body);
  // An English text in an Arabic app, for instance, runs 'ltr' although the app around it is
  // mirrored.
  const direction = isRTL(picked.locale) ? 'rtl' : 'ltr';
  // Isolated, so that the label keeps its own order inside a right-to-left sentence.
  const version = isolatedIn(locale, document.versionLabel);
  const note = [styles.note, { color: colors.textMuted }];

  // Top and bottom padding make room for the bar and the safe area, so the text can scroll beneath
  // them but doesn't start or end there. The side insets go to start and end, which follow the
  // layout direction. Section numbers are made from the index, 0 giving “1. ”, so the texts must
  // not number their own headings, and a section put in between moves the rest along.
  return (
    <ScrollView
      style={[styles.page, { backgroundColor: colors.background }]}
      contentContainerStyle={{
        paddingTop: appBarInsetHeight(top) + Spacing.two,
        paddingBottom: bottom + POLICY_PAGE.padding.bottomPx,
        paddingStart: POLICY_PAGE.padding.xPx + sides.start,
        paddingEnd: POLICY_PAGE.padding.xPx + sides.end,
      }}
    >
      <View style={styles.column}>
        {!barCarriesBack && <PageBack locale={locale} />}
        <LegalHeading level="title" direction={direction}>
          {picked.text.heading}
        </LegalHeading>
        <Text style={note}>{t(locale, 'legal.privacy.version', { version })}</Text>
        {picked.locale !== locale && <Text style={note}>{t(locale, 'legal.availableInEnglish')}</Text>}
        <View style={[styles.blocks, styles.preamble]}>
          <LegalBlocks blocks={preamble} direction={direction} />
        </View>
        {sections.map(({ heading, blocks }, index) => (
          <View key={index} style={[styles.blocks, styles.section]}>
            <LegalHeading level="section" direction={direction}>
              {`${formatCount(picked.locale, index + 1)}. ${heading}`}
            </LegalHeading>
            <LegalBlocks blocks={blocks} direction={direction} />
          </View>
        ))}
      </View>
    </ScrollView>
  );
}

/**
 * The column fills a narrow window and stays centred at its greatest width in a wide one.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  column: {
    width: '100%',
    maxWidth: POLICY_PAGE.columnMaxWidthPx,
    alignSelf: 'center',
    gap: Spacing.two,
  },
  note: { fontFamily: FontFamily.regular, fontSize: POLICY_PAGE.noteSizePx },
  blocks: { gap: Spacing.two },
  preamble: { marginTop: Spacing.two },
  section: { marginTop: POLICY_PAGE.sectionGapPx },
});
