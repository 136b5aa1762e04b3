/*
 * A sheet in which a member writes an appeal against one decision and sends it as a support
 * ticket. The outer component holds the rate limit, the inner one a letter tied to the decision's
 * id. Sending builds the ticket, reports the decision to the parent and then closes the sheet; a
 * failure stays in the sheet as an error text or a waiting time. The send button is held while the
 * text is out of range, a send is running or the limit applies.
 */
import { useRef } from 'react';
import { ScrollView, StyleSheet, Text, type TextInput } from 'react-native';

import { errorMessage, rateLimitWait } from '../../core/errors';
import { logger } from '../../core/logger';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing, Type } from '../../design/theme/tokens';
import { Field } from '../../forms/Field';
import { FieldError } from '../../forms/formTexts';
import { useLetter } from '../../forms/useLetter';
import { useRateLimit, type RateLimit } from '../../forms/useRateLimit';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { earlierTicket, sentTicketFrom } from '../../support/desk/findSent';
import { communityRetryAfterText } from '../retryAfter';
import { CommunitySheetFooter } from '../screen/buttons';
import { CommunitySheet } from '../screen/CommunitySheet';
import { CommunityLengthCounter } from '../screen/limitLines';
import { APPEAL_MESSAGE_MAX, APPEAL_MESSAGE_MIN } from './appealLimits';
import { statementActionKindKey } from './statementLabels';
import { createAppealTicket, type CommunityStatement } from './statementsApi';

const NO_WORDS = { message: '' };

type AppealSheetProps = {
  locale: LocaleCode;
  statement: CommunityStatement;
  visible: boolean;
  onClose: () => void;
  /** Also comes after the sheet was opened about another decision. */
  onSent: (statement: CommunityStatement) => void;
};

/** Asks for a second look at one decision. Closed and opened again, it still has what was typed. */
export function AppealSheet(props: AppealSheetProps) {
  // Held above the keyed child, so a waiting time survives the switch to another decision,
  // although the child starts afresh.
  const limit = useRateLimit();
  // What was written about one decision has nothing to do with the next.
  return <Appeal key={props.statement.id} {...props} limit={limit} />;
}

function Appeal({
  locale,
  statement,
  visible,
  onClose,
  onSent,
  limit,
}: AppealSheetProps & { limit: RateLimit }) {
  const { colors } = useTheme();
  const field = useRef<TextInput>(null);
  // Serves as the heading and also goes into the subject of the ticket.
  const decision = t(locale, statementActionKindKey(statement.actionKind, statement.targetKind));
  // The statement's id in `place` gives each decision its own draft, and `keepsUnsent` asks for
  // unsent words to be kept.
  const letter = useLetter({
    place: `appeal:${statement.id}`,
    start: NO_WORDS,
    isOpen: visible,
    keepsUnsent: true,
    async send({ message }, { once }) {
      const subject = t(locale, 'community.statements.appeal.subject', { decision });
      // One object feeds both the sending and the lookup of an earlier ticket below, so the two
      // work with the same subject, trimmed message and statement id.
      const ticket = { subject, message: message.trim(), statementId: statement.id };
      try {
        await once(
          ticket,
          async () => sentTicketFrom(await createAppealTicket(ticket, { locale })),
          earlierTicket(ticket, { locale }),
        );
      } catch (error) {
        logger.error('CommunityStatements', 'appeal failed', error, { userImpact: 'shown' });
        // Returning here keeps `onSent` below from reporting an appeal that failed. The error goes
        // through `heed` so that a rate limit can start its countdown.
        return limit.heed(error);
      }
      // Uses the statement this component was given, not whichever one the sheet shows by now, so
      // a late answer still marks the right decision.
      onSent(statement);
    },
    onSent: onClose,
    sentText: t(locale, 'community.statements.appeal.sent'),
    failureText: (error) => errorMessage(error, locale),
  });
  const { message } = letter.words;
  const appeal = message.trim();
  // The countdown says enough.
  const failure = rateLimitWait(letter.error) === null ? letter.error : null;
  // Measured on the trimmed text, so padding with spaces does not reach the minimum: three letters
  // and fifty spaces count as 3. The field's `maxLength` and the counter go by the raw text,
  // spaces included.
  const isTooShort = appeal.length < APPEAL_MESSAGE_MIN;
  // Everything that holds the send button back is gathered here; the hints in the sheet explain
  // only the minimum length and the waiting time.
  const held = isTooShort || appeal.length > APPEAL_MESSAGE_MAX || letter.busy || limit.isRateLimited;

  return (
    <CommunitySheet
      locale={locale}
      visible={visible}
      onClose={onClose}
      focusOnShow={field}
      contentStyle={styles.sheet}
      testID="community-appeal"
    >
      <ScrollView
        keyboardShouldPersistTaps="handled"
        style={styles.scroll}
        contentContainerStyle={styles.fields}
      >
        <Text accessibilityRole="header" style={[Type.h3, { color: colors.text }]}>
          {decision}
        </Text>
        <Field
          ref={field}
          label={t(locale, 'community.statements.appeal.messageLabel')}
          value={message}
          onChangeText={(typed) => letter.change({ message: typed })}
          multiline
          maxLength={APPEAL_MESSAGE_MAX}
          style={styles.field}
        />
        <CommunityLengthCounter locale={locale} count={message.length} max={APPEAL_MESSAGE_MAX} capped />
        {isTooShort && (
          <Text style={[Type.caption, { color: colors.textMuted }]}>
            {t(locale, 'community.statements.appeal.minLength')}
          </Text>
        )}
        {limit.isRateLimited && (
          <Text style={[Type.caption, { color: colors.warning }]}>
            {communityRetryAfterText(locale, limit.retryAfter)}
          </Text>
        )}
      </ScrollView>
      <FieldError problem={failure} />
      <CommunitySheetFooter
        cancelLabel={t(locale, 'common.cancel')}
        onCancel={onClose}
        primaryLabel={t(locale, 'community.statements.appeal.send')}
        onPrimary={letter.send}
        held={held}
      />
    </CommunitySheet>
  );
}

/**
 * The scroll area shrinks but does not grow, which leaves room for the error and the footer below
 * it. The field starts at 120 and stops growing at 240.
 */
const styles = StyleSheet.create({
  sheet: { paddingHorizontal: Spacing.three },
  scroll: { flexGrow: 0, flexShrink: 1 },
  fields: { gap: Spacing.two },
  field: { minHeight: 120, maxHeight: 240, textAlignVertical: 'top' },
});
