/*
 * Runs the screen on which staff maintain quick replies: it reads them, lists them in order and
 * sends the writes. Two lists are read, one for requests and one for reports, and merged into the
 * rows that are shown. The form's text lives in `letter`, which creates or updates; moving and
 * retiring go through `write`. Each of the two raises `readings` when it is done, which makes both
 * lists load again, so the rows come from the backend and aren't patched locally.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { confirmDestructive } from '../../../../chrome/sheets/confirm';
import { errorMessage } from '../../../../core/errors';
import { useTheme } from '../../../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing, Type } from '../../../../design/theme/tokens';
import { useToast } from '../../../../design/toast/ToastProvider';
import { useLetter } from '../../../../forms/useLetter';
import { useWrite } from '../../../../forms/useWrite';
import type { LocaleCode } from '../../../../i18n/locales';
import { t } from '../../../../i18n/translate';
import {
  communityQuickReplyOrderAfterMove,
  isCommunityQuickReplyDeskFull,
  mergeCommunityQuickReplyLists,
  type CommunityQuickReply,
} from '../../../model/rules/quickReplies';
import { CommunityTextButton } from '../../../screen/buttons';
import { formOf, NEW_QUICK_REPLY, QuickReplyForm, saveOf, type QuickReplyFormState } from './QuickReplyForm';
import { QuickReplyRow } from './QuickReplyRow';
import {
  createCommunityQuickReply,
  listCommunityQuickReplies,
  retireCommunityQuickReply,
  updateCommunityQuickReply,
} from './quickRepliesApi';
import { useQuickReplyList } from './useQuickReplyList';

const WRITE_FAILED = { namespace: 'CommunityQuickReplies', message: 'a quick reply write failed' };

/** Staff add, edit, sort and retire the quick replies of the whole desk. */
export function CommunityQuickReplyManager({ locale, onClose }: { locale: LocaleCode; onClose: () => void }) {
  const { colors } = useTheme();
  const toast = useToast();
  // A counter whose value means nothing by itself. A step from 0 to 1 changes the key in both list
  // hooks and so starts a new read.
  const [readings, setReadings] = useState(0);
  const requests = useQuickReplyList(locale, 'REQUEST', true, readings);
  const reports = useQuickReplyList(locale, 'REPORT', true, readings);

  // Both lists have to be there before a row appears. With one of them alone, the positions that
  // `move` works with would leave out the entries of the other.
  const rows =
    requests.list && reports.list
      ? mergeCommunityQuickReplyLists(requests.list.macros, reports.list.macros)
      : [];
  // Holds the form across renders and sends it. The same `letter.change` serves typing, the start
  // of an edit and the return to an empty form.
  const letter = useLetter({
    place: 'quick-reply',
    start: NEW_QUICK_REPLY,
    staysWritten: true,
    isOpen: true,
    async send(written, { once }) {
      // Built once and used for both ways of saving, so an update and a creation trim and split
      // the text alike.
      const body = saveOf(written, locale);
      // An update names its target, so repeating it writes the same values to the same entry. It
      // therefore goes out without `once`, which a creation needs to avoid a second copy.
      if (written.id !== null) {
        await updateCommunityQuickReply(written.id, body, { locale });
        return say('saved');
      }
      // If an earlier attempt may have arrived without an answer, `find` looks for its result on
      // the desk. An empty object stands for a creation that is there, undefined for one that
      // isn't. The empty object that the send returns is of the same kind, as nobody needs the
      // created entry itself.
      await once(
        body,
        async () => {
          await createCommunityQuickReply(body, { locale });
          return {};
        },
        // An older one with the same words serves as well.
        { find: async () => ((await isThere(written, locale)) ? {} : undefined), tell: () => undefined },
      );
      say('added');
    },
    onSent: () => setReadings((now) => now + 1),
    failureText: (error) => errorMessage(error, locale),
    warning: WRITE_FAILED,
  });
  const form = letter.words;
  // Fullness counts against new entries alone. At 20 of 20 the empty form is locked, but once an
  // entry is picked for editing its id is set and the form opens again. While the list is still
  // loading, nothing counts as full.
  const isFull = requests.list !== null && isCommunityQuickReplyDeskFull(requests.list) && form.id === null;

  // Moving and retiring share this writer. Each run passes two functions: the request, and what to
  // do after it. The sender ignores the second, which `onDone` gets as its third argument.
  const write = useWrite(
    t(locale, 'community.quickReply.manage'),
    (send: () => Promise<unknown>, _then: () => void) => send(),
    {
      warning: WRITE_FAILED,
      // The follow-up comes first, so a retired entry has left the form before the lists are read
      // again.
      onDone(_, __, then) {
        then();
        setReadings((now) => now + 1);
      },
    },
  );
  // Declared after the callbacks that use it, which works because they run on a press, when the
  // render has long finished. The three words are also the ends of translation keys.
  const say = (what: 'added' | 'retired' | 'saved') =>
    toast.show(t(locale, `community.quickReply.${what}`), { tone: 'success' });

  // Sends a patch with a new `manualOrder` for each entry the order rule returns. When the rule
  // returns nothing, no request goes out.
  const move = (index: number, delta: -1 | 1) => {
    const order = communityQuickReplyOrderAfterMove(
      rows.map(({ macroId }) => macroId),
      index,
      delta,
    );
    if (!order) return;
    // The patches go out together, and the write succeeds when all of them have. The lists are
    // read again after that, not between two patches. No toast follows, as the new order is
    // visible.
    write.run(
      () =>
        Promise.all(
          order.map(({ macroId, manualOrder }) =>
            updateCommunityQuickReply(macroId, { manualOrder }, { locale }),
          ),
        ),
      () => {},
    );
  };
  const retire = async ({ macroId, title }: CommunityQuickReply) => {
    const isSure = await confirmDestructive(locale, 'community.quickReply.confirmRetire', {
      confirmKey: 'community.quickReply.retire',
      values: { name: title },
    });
    // A declined question ends here, before anything is sent or changed.
    if (!isSure) return;
    write.run(
      () => retireCommunityQuickReply(macroId, { locale }),
      () => {
        // What is retired can't be saved any more.
        if (letter.words.id === macroId) letter.change(NEW_QUICK_REPLY);
        say('retired');
      },
    );
  };
  // One flag for both writers, so the rows and the form are held while either of them works.
  const busy = letter.busy || write.busy;
  // There is room for one message; a failure of the form goes before one of a move or a
  // retirement.
  const error = letter.error ?? write.error;
  const muted = [Type.small, { color: colors.textMuted }];
  const danger = [Type.small, { color: colors.danger }];
  const listError = requests.error ?? reports.error;
  return (
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
      <View style={styles.head}>
        <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
          {t(locale, 'community.quickReply.manageTitle')}
        </Text>
        <CommunityTextButton
          label={t(locale, 'common.close')}
          onPress={() => {
            // Closing drops an unsent draft. While a send is running the draft is left alone,
            // since that send still works with it.
            if (!letter.busy) letter.discard();
            onClose();
          }}
        />
      </View>
      <Text style={muted}>{t(locale, 'community.quickReply.manageSub')}</Text>
      {requests.list && Number.isFinite(requests.list.limit) && (
        <Text style={muted}>
          {t(locale, 'community.quickReply.count', {
            count: requests.list.activeCount,
            limit: requests.list.limit,
          })}
        </Text>
      )}
      {listError !== null && <Text style={danger}>{listError}</Text>}
      {error !== null && (
        <Text accessibilityRole="alert" style={danger}>
          {errorMessage(error, locale)}
        </Text>
      )}
      {rows.map((quickReply, index) => (
        <QuickReplyRow
          key={quickReply.macroId}
          locale={locale}
          quickReply={quickReply}
          isFirst={index === 0}
          isLast={index === rows.length - 1}
          busy={busy}
          onMove={(delta) => move(index, delta)}
          onEdit={() => letter.change(formOf(quickReply))}
          onRetire={() => void retire(quickReply)}
        />
      ))}
      <QuickReplyForm
        locale={locale}
        form={form}
        onChange={letter.change}
        isFull={isFull}
        busy={busy}
        onSave={letter.send}
        onCancel={() => letter.change(NEW_QUICK_REPLY)}
      />
    </ScrollView>
  );
}

/**
 * Compares what would be saved, not what was typed: both the title and the lines have been through
 * `saveOf`. Lines are joined because two arrays with the same content aren't equal under `===`.
 * The order of the lines counts, so "A", "B" doesn't match "B", "A". A failed read rejects and
 * isn't taken for "not there".
 */
async function isThere(form: QuickReplyFormState, locale: LocaleCode): Promise<boolean> {
  const { macros } = await listCommunityQuickReplies(form.context, { locale });
  const written = saveOf(form, locale);
  return macros.some(
    ({ title, phrasings }) =>
      title === written.title && phrasings.join('\n') === written.phrasings[locale]?.join('\n'),
  );
}

const styles = StyleSheet.create({
  page: { gap: Spacing.two, paddingBottom: Spacing.four },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { flexShrink: 1, fontFamily: FontFamily.semibold, fontSize: FontSize.body },
});
