/*
 * Takes a report of a post or a reply through two steps, a reason and then a note, and swaps the
 * form for a receipt once it is sent. The words live in `useLetter` and not in the steps, so going
 * back and forth loses neither the reason nor the note. A failure is kept as the raw error and put
 * into words while rendering, with the backend's message about a field preferred over the general
 * one. Both the list of reasons and the receipt fall back on 'OTHER' when a reason cannot be
 * named.
 */
import { useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, Text, View, type TextInput as PlatformTextInput } from 'react-native';

import { confirmReportDiscard, ReportStepHead } from '../../chrome/controls/reportFlow';
import { ApiError, errorMessage, rateLimitWait } from '../../core/errors';
import { logger } from '../../core/logger';
import { oneOf } from '../../core/narrow';
import { CheckIcon } from '../../design/icons';
import { ListRow, selectedFill, selectedInk } from '../../design/rows';
import { focusSheetField } from '../../design/textInput';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Radius, Spacing, Type } from '../../design/theme/tokens';
import { useLastingError } from '../../forms/lasting';
import { useLetter } from '../../forms/useLetter';
import { useRateLimit } from '../../forms/useRateLimit';
import type { LocaleCode } from '../../i18n/locales';
import { hasTranslation, t } from '../../i18n/translate';
import { ReportBox } from '../../support/reports/reportParts';
import { reportCommunityContent } from '../model/client/writes';
import { communityReportReasonLabelKey } from '../model/records/labels';
import { COMMUNITY_REPORT_NOTE_MAX_LENGTH } from '../model/records/limits';
import type { CommunityReportReceipt } from '../model/records/members';
import {
  COMMUNITY_REPORT_REASONS,
  COMMUNITY_REPORT_RESPONSE_REASONS,
  type CommunityReportReason,
} from '../model/records/vocabulary';
import { isCommunityReportNoteRequired, isCommunityReportSubmittable } from '../model/rules/reports';
import { communityRetryAfterText } from '../retryAfter';
import { CommunitySheetFooter, CommunityTextButton } from '../screen/buttons';
import { CommunityLengthCounter } from '../screen/limitLines';

const NOTE_HEIGHT = 120;

/**
 * The cast widens the type of `reason`, which would otherwise be inferred as just null and refuse
 * a chosen reason later.
 */
const NO_WORDS = { reason: null as CommunityReportReason | null, note: '' };

type Target = { targetKind: 'POST' | 'REPLY'; targetId: string };

/** Only reasons that can be explained in the reader's language; the last one always fits. */
export function offeredReportReasons(locale: LocaleCode): CommunityReportReason[] {
  // A reason must be one that the receipt can name, and have both a label and a blurb in this
  // language. 'OTHER' skips these checks, so the list is not empty even where translations are
  // lacking.
  return COMMUNITY_REPORT_REASONS.filter(
    (reason) =>
      reason === 'OTHER' ||
      (COMMUNITY_REPORT_RESPONSE_REASONS.includes(reason) &&
        hasTranslation(locale, communityReportReasonLabelKey(reason)) &&
        hasTranslation(locale, blurbKey(reason))),
  );
}

/** Tells the team of a post or a reply: what is wrong, a note, and the receipt. */
export function CommunityReportSheet({
  locale,
  onClose,
  ...target
}: Target & { locale: LocaleCode; onClose: () => void }) {
  // Once set, it replaces the form for as long as the sheet is mounted; nothing sets it back to
  // null.
  const [receipt, setReceipt] = useState<CommunityReportReceipt | null>(null);
  // With 'handled', a tap on a button works while the keyboard is up; by default the first tap
  // would only close the keyboard.
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      style={styles.scroll}
      contentContainerStyle={styles.page}
      testID={receipt ? 'community-report-receipt' : 'community-report-form'}
    >
      {receipt ? (
        <Receipt locale={locale} receipt={receipt} onClose={onClose} />
      ) : (
        <Form {...target} locale={locale} onClose={onClose} onSent={setReceipt} />
      )}
    </ScrollView>
  );
}

function Form({
  locale,
  targetKind,
  targetId,
  onClose,
  onSent,
}: Target & {
  locale: LocaleCode;
  onClose: () => void;
  onSent: (receipt: CommunityReportReceipt) => void;
}) {
  const { colors } = useTheme();
  const [step, setStep] = useState<'reason' | 'details'>('reason');
  const [failure, setFailure] = useState<unknown>(null);
  const problem = useLastingError(failure);
  const { isRateLimited, retryAfter, setRateLimited } = useRateLimit();

  // Used for the text in the form and as the letter's `failureText`, so both word a failure alike.
  const problemOf = (error: unknown) => fieldProblem(error) ?? errorMessage(error, locale);
  // The place names both kind and id, so a post and a reply that share an id keep separate words:
  // `report:POST:7` is not `report:REPLY:7`.
  const report = useLetter({
    place: `report:${targetKind}:${targetId}`,
    start: NO_WORDS,
    isOpen: true,
    // The note goes out trimmed, and one of spaces alone is sent as null. The empty reason only
    // satisfies the type, since `submit` stops before sending without one.
    send: ({ reason, note }) =>
      reportCommunityContent(
        { targetKind, targetId, reason: reason ?? '', note: note.trim() || null },
        { locale },
      ),
    onSent,
    onFailed(error) {
      logger.error('CommunityReport', 'report failed', error, { userImpact: 'shown' });
      const wait = rateLimitWait(error);
      // Compared with null and not for truth, so a wait of 0 is passed on too. The error is still
      // set as the failure, so the message and the wait can appear together.
      if (wait !== null) setRateLimited(wait);
      setFailure(error);
    },
    sentText: t(locale, 'catalog.report.successTitle'),
    failureText: problemOf,
  });
  const { reason, note } = report.words;

  const inDetails = step === 'details';
  // Also true on the first step, where the button is already visible: a report can only be sent
  // from the step that shows the note and any problem.
  const held = !inDetails || !isCommunityReportSubmittable(reason, note) || report.busy || isRateLimited;
  const submit = () => {
    if (held || !reason) return;
    // Takes the last failure back before the new attempt, so that an old message is not taken for
    // its result.
    setFailure(null);
    report.send();
  };
  const cancel = async () => {
    // Only a typed note is worth a question; a chosen reason alone is dropped without one. If the
    // member decides to stay, the words and the sheet are left as they are.
    if (note.trim() && !(await confirmReportDiscard(locale))) return;
    report.discard();
    onClose();
  };

  // The head gets `onBack` only on the second step. Cancelling is held while a report is being
  // sent, so the words are not discarded under a running request.
  return (
    <>
      <ReportStepHead
        locale={locale}
        step={inDetails ? 2 : 1}
        total={2}
        title={t(locale, `catalog.report.flow.${step}Title`)}
        subject={t(locale, `community.report.title.${targetKind}`)}
        onBack={inDetails ? () => setStep('reason') : undefined}
        testID="community-report-step"
      />
      {inDetails ? (
        <>
          <NoteField
            locale={locale}
            reason={reason}
            note={note}
            onChange={(typed) => report.change({ note: typed })}
          />
          {problem !== null && (
            <Text accessibilityLiveRegion="polite" style={[Type.small, { color: colors.danger }]}>
              {problemOf(problem)}
            </Text>
          )}
          {isRateLimited && (
            <Text style={[Type.small, { color: colors.textMuted }]}>
              {communityRetryAfterText(locale, retryAfter)}
            </Text>
          )}
        </>
      ) : (
        <ReasonChoice
          locale={locale}
          chosen={reason}
          onChoose={(next) => {
            // `change` is given only what is new, so a note typed earlier survives the choice of
            // another reason. Choosing leads straight on, even when the same reason is tapped
            // again.
            report.change({ reason: next });
            setStep('details');
          }}
        />
      )}
      <CommunitySheetFooter
        cancelLabel={t(locale, 'common.cancel')}
        onCancel={() => void cancel()}
        cancelHeld={report.busy}
        cancelTestID="community-report-cancel"
        primaryLabel={t(locale, 'community.report.submit')}
        onPrimary={submit}
        held={held}
        primaryTestID="community-report-submit"
      />
    </>
  );
}

function ReasonChoice({
  locale,
  chosen,
  onChoose,
}: {
  locale: LocaleCode;
  chosen: CommunityReportReason | null;
  onChoose: (reason: CommunityReportReason) => void;
}) {
  const { colors } = useTheme();
  // Depends on the language, so a reason chosen earlier may no longer be offered; then no row is
  // marked, though the letter still holds it.
  const reasons = offeredReportReasons(locale);
  return (
    <>
      <Text style={[Type.small, { color: colors.textSecondary }]}>{t(locale, 'community.report.intro')}</Text>
      <View accessibilityRole="radiogroup" accessibilityLabel={t(locale, 'community.report.reasonLabel')}>
        {reasons.map((reason) => {
          const isChosen = reason === chosen;
          return (
            <ListRow
              key={reason}
              title={t(locale, communityReportReasonLabelKey(reason))}
              supporting={t(locale, blurbKey(reason))}
              supportingLines={3}
              accessory={isChosen && <CheckIcon size={20} color={selectedInk(colors)} />}
              accessibilityRole="radio"
              onPress={() => onChoose(reason)}
              bodyProps={{
                'aria-checked': isChosen,
                haptic: 'tap',
                testID: `community-report-reason-${reason}`,
              }}
              divider={false}
              style={[styles.reason, isChosen && { backgroundColor: selectedFill(colors) }]}
            />
          );
        })}
      </View>
    </>
  );
}

function NoteField({
  locale,
  reason,
  note,
  onChange,
}: {
  locale: LocaleCode;
  reason: CommunityReportReason | null;
  note: string;
  onChange: (note: string) => void;
}) {
  const { colors } = useTheme();
  const field = useRef<PlatformTextInput>(null);
  // Runs once for each mount, which means each time the second step is entered. Whatever
  // `focusSheetField` returns is handed to React as the effect's cleanup, so the short arrow form
  // matters.
  useEffect(() => focusSheetField(field.current), []);
  const isRequired = isCommunityReportNoteRequired(reason);
  const label = t(locale, isRequired ? 'community.report.noteRequired' : 'community.report.noteOptional');
  // One value drives both the screen reader's hint and the line under the field; undefined leaves
  // out both when the note is optional.
  const hint = isRequired ? t(locale, 'community.report.noteMinHint') : undefined;
  // The counter and the limit take the note as typed, whereas sending trims it: 'spam ' counts as
  // 5 but goes out as 4 characters.
  return (
    <>
      <ReportBox
        ref={field}
        multiline
        minHeight={NOTE_HEIGHT}
        value={note}
        onChangeText={onChange}
        maxLength={COMMUNITY_REPORT_NOTE_MAX_LENGTH}
        placeholder={label}
        accessibilityLabel={label}
        accessibilityHint={hint}
      />
      <CommunityLengthCounter
        locale={locale}
        count={note.length}
        max={COMMUNITY_REPORT_NOTE_MAX_LENGTH}
        capped
        testID="community-report-note-counter"
      />
      {hint !== undefined && (
        <Text style={[Type.small, { color: colors.textMuted }]} testID="community-report-note-min">
          {hint}
        </Text>
      )}
    </>
  );
}

function Receipt({
  locale,
  receipt: { collapsed = false, ticketReference, reason },
  onClose,
}: {
  locale: LocaleCode;
  receipt: CommunityReportReceipt;
  onClose: () => void;
}) {
  const { colors } = useTheme();
  // The reason comes from the backend's answer and may differ from the chosen one. A value that is
  // not on the list is shown as 'OTHER'.
  const filed = oneOf<string>(COMMUNITY_REPORT_RESPONSE_REASONS, reason);
  const filedKey = communityReportReasonLabelKey(filed ?? 'OTHER');
  // A second fallback, for a reason that is known but has no label in this language; without it
  // the sentence below would have no proper name to show.
  const labelKey = hasTranslation(locale, filedKey) ? filedKey : communityReportReasonLabelKey('OTHER');
  // Each line is also its own React key below, so no two of them may read the same. A report
  // without a reference yet gets a sentence saying so in its place.
  const lines = [
    t(locale, collapsed ? 'community.report.collapsed' : 'community.report.opened'),
    ticketReference
      ? t(locale, 'community.report.reference', { reference: ticketReference })
      : t(locale, 'community.report.referencePending'),
    t(locale, 'community.report.classified', { reason: t(locale, labelKey) }),
  ];
  return (
    <>
      <View accessibilityLiveRegion="polite" style={styles.lines}>
        <Text accessibilityRole="header" style={[Type.h3, { color: colors.text }]}>
          {t(locale, 'community.report.thanksTitle')}
        </Text>
        {lines.map((line) => (
          <Text key={line} style={[Type.sub, { color: colors.textSecondary }]}>
            {line}
          </Text>
        ))}
      </View>
      <View style={styles.end}>
        <CommunityTextButton
          label={t(locale, 'common.close')}
          onPress={onClose}
          testID="community-report-close"
        />
      </View>
    </>
  );
}

/**
 * Builds the key without checking that a text exists; `offeredReportReasons` does that for every
 * reason but 'OTHER', whose blurb must therefore exist in each language.
 */
function blurbKey(reason: string): string {
  return `community.report.blurb.${reason}`;
}

/** What the backend says about the note, or about the content itself. */
function fieldProblem(error: unknown): string | null {
  // Null hands over to `errorMessage` in `problemOf`, so failures without a field message, such as
  // a lost connection, still get a text. If both fields have one, the note's wins, as the member
  // can change that here.
  if (!(error instanceof ApiError)) return null;
  return error.getFieldError('note') ?? error.getFieldError('targetId');
}

/**
 * `scroll` does not grow, so a short step keeps the sheet low, but it may shrink, which makes long
 * content scroll. In `reason` the negative margin and the equal padding cancel out: the fill of
 * the chosen row reaches further out while its text stays in line with the rest.
 */
const styles = StyleSheet.create({
  scroll: { flexGrow: 0, flexShrink: 1 },
  page: { gap: Spacing.two, paddingHorizontal: Spacing.four },
  reason: { marginHorizontal: -Spacing.two, paddingHorizontal: Spacing.two, borderRadius: Radius.lg },
  lines: { gap: Spacing.two },
  end: { flexDirection: 'row', justifyContent: 'flex-end' },
});
