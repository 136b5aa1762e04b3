/*
 * Draws one moderation decision as a list row, and a placeholder of the same build. The functions
 * in `statementLabels` turn the statement into translation keys, and a null from them means that
 * the piece is left out. The row holds no state: its caller says through `isAppealed` whether it
 * ends in the appeal button or in the confirmation, and a press goes back through `onAppeal`.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Bone, TextBone } from '../../design/bones';
import { HIDDEN, repeat } from '../../design/ghosts';
import { ListDivider } from '../../design/rows';
import { HAIRLINE } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import { formatMoment } from '../../i18n/dates';
import { isolatedIn } from '../../i18n/isolated';
import { isSupportedLocale, LOCALE_NAMES, type LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { memberTextStyle } from '../model/rules/textDirection';
import { CommunityTextButton } from '../screen/buttons';
import {
  isStatementLocaleForeign,
  statementActionKindKey,
  statementCitation,
  statementOverturnedKey,
  statementReviewKey,
  statementStatusKey,
} from './statementLabels';
import type { CommunityStatement } from './statementsApi';

export function StatementRow({
  locale,
  statement,
  isAppealed,
  onAppeal,
}: {
  locale: LocaleCode;
  statement: CommunityStatement;
  isAppealed: boolean;
  /**
   * Can be called only while `isAppealed` is false, since the confirmation takes the place of the
   * button.
   */
  onAppeal: () => void;
}) {
  const { colors } = useTheme();
  // `deliveredLocale` does two jobs: it tells the screen reader which language the message is in,
  // and it brings up the note about that language when the reader's own differs. Without it both
  // fall away, and the message is still shown.
  const { actionKind, targetKind, memberMessage, createdAt, deliveredLocale } = statement;
  // Withdrawn goes before active. A statement that was overturned but not withdrawn has no status,
  // so that only the chip speaks for it; with both flags set, the status and the chip stand side
  // by side.
  const status = statementStatusKey(statement);
  const overturned = statementOverturnedKey(statement);
  // Null unless clause and version are both there, so that no half citation is drawn.
  const citation = statementCitation(statement);
  const muted = [Type.caption, { color: colors.textMuted }];

  return (
    <View style={styles.row} testID={`community-statement-${statement.id}`}>
      <View style={styles.facts}>
        <Text style={[styles.kind, { color: colors.text }]}>
          {t(locale, statementActionKindKey(actionKind, targetKind))}
        </Text>
        {createdAt && <Text style={muted}>{formatStatementDateTime(createdAt, locale)}</Text>}
        {status && <Text style={muted}>{t(locale, status)}</Text>}
        {overturned && (
          <View style={[styles.chip, { borderColor: colors.success }]}>
            <Text style={[Type.caption, { color: colors.success }]}>{t(locale, overturned)}</Text>
          </View>
        )}
        <Text style={muted}>{t(locale, statementReviewKey(statement))}</Text>
      </View>
      {memberMessage ? (
        <Text
          accessibilityLanguage={deliveredLocale ?? undefined}
          style={[styles.message, { color: colors.text }, memberTextStyle(memberMessage, locale)]}
        >
          {memberMessage}
        </Text>
      ) : null}
      {deliveredLocale && isStatementLocaleForeign(deliveredLocale, locale) && (
        <Text style={[Type.caption, { color: colors.warning }]}>
          {t(locale, 'community.statements.deliveredIn', { locale: ownLanguageName(deliveredLocale) })}
        </Text>
      )}
      {citation && (
        <Text style={muted}>
          {t(locale, 'community.statements.citedRule', {
            clause: citation.clause,
            version: isolatedIn(locale, citation.version),
          })}
        </Text>
      )}
      {isAppealed ? (
        <Text accessibilityLiveRegion="polite" style={[styles.sent, { color: colors.success }]}>
          {t(locale, 'community.statements.appeal.sent')}
        </Text>
      ) : (
        <View style={styles.action}>
          <CommunityTextButton label={t(locale, 'community.statements.appeal.action')} onPress={onAppeal} />
        </View>
      )}
    </View>
  );
}

/**
 * Gives way in two steps. A text that is no date comes back unchanged. If the formatter throws,
 * the ISO form is cut to its first 16 characters, `YYYY-MM-DDTHH:mm`, and the `T` becomes a space;
 * that time is in UTC.
 */
export function formatStatementDateTime(value: string, locale: LocaleCode): string {
  const time = Date.parse(value);
  // Has to come before the `try`: `toISOString` in the fallback would itself throw on an invalid
  // time.
  if (Number.isNaN(time)) return value;
  try {
    return formatMoment(time, locale, { dateStyle: 'long', timeStyle: 'short' });
  } catch {
    // A language that the platform refuses.
    return new Date(time).toISOString().slice(0, 16).replace('T', ' ');
  }
}

/** What its speakers call the language, so that they find their own. */
function ownLanguageName(tag: string): string {
  // A tag that the app has no name for is shown as it is, so that the sentence still names
  // something.
  return isSupportedLocale(tag) ? LOCALE_NAMES[tag] : tag;
}

/**
 * `afterRows` says that real rows stand above. Three ghosts have dividers over the second and
 * third only; with `afterRows` the first has one, too.
 */
export function StatementRowsGhost({ rows, afterRows = false }: { rows: number; afterRows?: boolean }) {
  return (
    <View {...HIDDEN}>
      {repeat(rows, (row) => (
        <View key={row}>
          {(row > 0 || afterRows) && <ListDivider />}
          <View style={styles.row}>
            <View style={styles.facts}>
              <TextBone fontSize={FontSize.body} width="34%" />
              <TextBone fontSize={FontSize.caption} width="40%" />
              <TextBone fontSize={FontSize.caption} width={56} />
              <TextBone fontSize={FontSize.caption} width={160} />
            </View>
            <TextBone fontSize={FontSize.body} width="90%" />
            <Bone width={72} height={MIN_TOUCH_TARGET} radius={Radius.lg} />
          </View>
        </View>
      ))}
    </View>
  );
}

/**
 * `row` and `facts` serve the ghosts as well, so a change here moves both alike. `sent` is at
 * least as high as the bone that stands for the button.
 */
const styles = StyleSheet.create({
  row: { gap: Spacing.one, paddingTop: Spacing.three, paddingBottom: Spacing.one },
  facts: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    columnGap: Spacing.two,
    rowGap: Spacing.half,
  },
  kind: { fontFamily: FontFamily.semibold, fontSize: FontSize.body },
  chip: { paddingHorizontal: Spacing.two, borderWidth: HAIRLINE, borderRadius: Radius.full },
  message: { ...Type.small, lineHeight: 20 },
  // Its label begins where the text above does.
  action: { marginStart: -Spacing.two },
  sent: { ...Type.smallSemibold, minHeight: MIN_TOUCH_TARGET, textAlignVertical: 'center' },
});
