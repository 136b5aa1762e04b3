import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { confirmDestructive } from '../../../../chrome/sheets/confirm';
import { errorMessage } from '../../../../core/errors';
import { useWrite } from '../../../../core/state/useWrite';
import { useTheme } from '../../../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing, Type } from '../../../../design/theme/tokens';
import { useToast } from '../../../../design/toast/ToastProvider';
import type { LocaleCode } from '../../../../i18n/locales';
import { t } from '../../../../i18n/translate';
import {
  communityQuickReplyOrderAfterMove,
  isCommunityQuickReplyDeskFull,
  mergeCommunityQuickReplyLists,
  type CommunityQuickReply,
} from '../../../model/rules/quickReplies';
import { CommunityTextButton } from '../../../screen/buttons';
import { formOf, NEW_QUICK_REPLY, QuickReplyForm, saveOf } from './QuickReplyForm';
import { QuickReplyRow } from './QuickReplyRow';
import {
  createCommunityQuickReply,
  retireCommunityQuickReply,
  updateCommunityQuickReply,
} from './quickRepliesApi';
import { useQuickReplyList } from './useQuickReplyList';

/** Staff add, edit, sort and retire the quick replies of the whole desk. */
export function CommunityQuickReplyManager({ locale, onClose }: { locale: LocaleCode; onClose: () => void }) {
  const { colors } = useTheme();
  const toast = useToast();
  const [refresh, setRefresh] = useState(0);
  const requests = useQuickReplyList(locale, 'REQUEST', true, refresh);
  const reports = useQuickReplyList(locale, 'REPORT', true, refresh);
  const [form, setForm] = useState(NEW_QUICK_REPLY);

  const rows =
    requests.list && reports.list
      ? mergeCommunityQuickReplyLists(requests.list.macros, reports.list.macros)
      : [];
  const isFull = requests.list !== null && isCommunityQuickReplyDeskFull(requests.list) && form.id === null;

  const write = useWrite((send: () => Promise<unknown>, _then: () => void) => send(), {
    warning: { namespace: 'CommunityQuickReplies', message: 'a quick reply write failed' },
    onDone(_, __, then) {
      then();
      setRefresh((now) => now + 1);
    },
  });
  const say = (what: 'added' | 'retired' | 'saved') =>
    toast.show(t(locale, `community.quickReply.${what}`), { tone: 'success' });

  const move = (index: number, delta: -1 | 1) => {
    const order = communityQuickReplyOrderAfterMove(
      rows.map(({ macroId }) => macroId),
      index,
      delta,
    );
    if (!order) return;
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
    if (!isSure) return;
    write.run(
      () => retireCommunityQuickReply(macroId, { locale }),
      () => {
        // What is retired can't be saved any more.
        setForm((now) => (now.id === macroId ? NEW_QUICK_REPLY : now));
        say('retired');
      },
    );
  };
  const save = () => {
    const { id } = form;
    const body = saveOf(form, locale);
    write.run(
      () =>
        id === null
          ? createCommunityQuickReply(body, { locale })
          : updateCommunityQuickReply(id, body, { locale }),
      () => {
        setForm(NEW_QUICK_REPLY);
        say(id === null ? 'added' : 'saved');
      },
    );
  };

  const muted = [Type.small, { color: colors.textMuted }];
  const danger = [Type.small, { color: colors.danger }];
  const listError = requests.error ?? reports.error;
  return (
    <ScrollView keyboardShouldPersistTaps="handled" contentContainerStyle={styles.page}>
      <View style={styles.head}>
        <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
          {t(locale, 'community.quickReply.manageTitle')}
        </Text>
        <CommunityTextButton label={t(locale, 'common.close')} onPress={onClose} />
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
      {write.error !== null && (
        <Text accessibilityRole="alert" style={danger}>
          {errorMessage(write.error, locale)}
        </Text>
      )}
      {rows.map((quickReply, index) => (
        <QuickReplyRow
          key={quickReply.macroId}
          locale={locale}
          quickReply={quickReply}
          isFirst={index === 0}
          isLast={index === rows.length - 1}
          busy={write.busy}
          onMove={(delta) => move(index, delta)}
          onEdit={() => setForm(formOf(quickReply))}
          onRetire={() => void retire(quickReply)}
        />
      ))}
      <QuickReplyForm
        locale={locale}
        form={form}
        onChange={(change) => setForm((now) => ({ ...now, ...change }))}
        isFull={isFull}
        busy={write.busy}
        onSave={save}
        onCancel={() => setForm(NEW_QUICK_REPLY)}
      />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { gap: Spacing.two, paddingBottom: Spacing.four },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  title: { flexShrink: 1, fontFamily: FontFamily.semibold, fontSize: FontSize.body },
});
