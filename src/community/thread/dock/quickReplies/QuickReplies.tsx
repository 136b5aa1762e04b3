import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { AppSheet } from '../../../../chrome/sheets/AppSheet';
import { useAfterModalDismiss } from '../../../../chrome/sheets/dismissal';
import { errorMessage } from '../../../../core/errors';
import { CHROME_TEXT } from '../../../../design/chromeText';
import { Pressable } from '../../../../design/Pressable';
import { useTheme } from '../../../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../../../design/theme/tokens';
import { ToastProvider } from '../../../../design/toast/ToastProvider';
import { useWrite } from '../../../../forms/useWrite';
import type { LocaleCode } from '../../../../i18n/locales';
import { t } from '../../../../i18n/translate';
import type { CommunityQuickReplyContext } from '../../../model/records/vocabulary';
import { communityQuickReplySlots } from '../../../model/rules/quickReplies';
import { usePolicyInterrupting } from '../../../policies/policyInterrupt';
import { CommunityTextButton } from '../../../screen/buttons';
import { CommunityQuickReplyManager } from './QuickReplyManager';
import { renderCommunityQuickReply } from './quickRepliesApi';
import { useQuickReplyList } from './useQuickReplyList';

const PILL_HEIGHT = 32;
const PILL_REACH = (MIN_TOUCH_TARGET - PILL_HEIGHT) / 2;

export type CommunityQuickRepliesProps = {
  locale: LocaleCode;
  context: CommunityQuickReplyContext;
  /** To whom staff answer, and who answers. */
  memberName: string | null;
  agentName: string | null;
  onInsert: (text: string) => void;
  disabled?: boolean;
};

/** What staff have ready for the questions that come again and again. */
export function CommunityQuickReplies({
  locale,
  context,
  memberName,
  agentName,
  onInsert,
  disabled = false,
}: CommunityQuickRepliesProps) {
  const { colors } = useTheme();
  const isInterrupted = usePolicyInterrupting();
  const { runAfterDismiss } = useAfterModalDismiss();
  const [open, setOpen] = useState<'menu' | 'manager' | null>(null);
  const [readings, setReadings] = useState(0);
  const { list, error } = useQuickReplyList(locale, context, open === 'menu', readings);

  /** Counts the openings: a text that comes after its menu has closed isn't wanted any more. */
  const opening = useRef(0);
  const render = useWrite(
    null,
    (macroId: string, _opening: number) =>
      renderCommunityQuickReply(
        macroId,
        { locale, ...communityQuickReplySlots({ memberName, agentName }) },
        { locale },
      ),
    {
      warning: { namespace: 'CommunityQuickReplies', message: 'a quick reply did not render' },
      onDone({ body }, _, wantedAt) {
        if (wantedAt !== opening.current) return;
        onInsert(body);
        setOpen(null);
      },
    },
  );
  const closeMenu = () => {
    opening.current += 1;
    setOpen(null);
  };
  const closeManager = () => {
    setOpen(null);
    setReadings((now) => now + 1);
  };

  const danger = [Type.small, { color: colors.danger }];
  const muted = [Type.small, { color: colors.textMuted }];
  return (
    <>
      <Pressable
        accessibilityRole="button"
        accessibilityState={{ disabled, expanded: open === 'menu' }}
        disabled={disabled}
        hitSlop={{ top: PILL_REACH, bottom: PILL_REACH }}
        onPress={() => {
          render.clearError();
          if (open === 'menu') closeMenu();
          else setOpen('menu');
        }}
        style={[styles.pill, { borderColor: colors.border }]}
      >
        <Text
          {...CHROME_TEXT}
          style={[Type.smallSemibold, { color: disabled ? colors.textMuted : colors.text }]}
        >
          {t(locale, 'community.quickReply.trigger')}
        </Text>
      </Pressable>
      <AppSheet
        locale={locale}
        visible={open === 'menu' && !isInterrupted}
        onClose={closeMenu}
        header={{
          kind: 'title',
          title: t(locale, 'community.quickReply.manageTitle'),
          body: t(locale, 'community.quickReply.menuHint'),
        }}
        contentStyle={styles.menu}
        testID="community-quick-replies"
      >
        <ScrollView style={styles.list}>
          {error !== null && <Text style={danger}>{error}</Text>}
          {!list && error === null && <Text style={muted}>{t(locale, 'common.loading')}</Text>}
          {list?.macros.length === 0 && <Text style={muted}>{t(locale, 'community.quickReply.none')}</Text>}
          {list?.macros.map(({ macroId, title, preview }) => (
            <Pressable
              key={macroId}
              accessibilityRole="button"
              accessibilityState={{ disabled: render.busy }}
              disabled={render.busy}
              onPress={() => render.run(macroId, opening.current)}
              style={styles.row}
            >
              <Text style={[Type.smallSemibold, { color: colors.text }]}>{title}</Text>
              <Text numberOfLines={1} style={muted}>
                {preview}
              </Text>
            </Pressable>
          ))}
        </ScrollView>
        {render.error !== null && (
          <Text accessibilityRole="alert" style={[danger, styles.failure]}>
            {errorMessage(render.error, locale)}
          </Text>
        )}
        <CommunityTextButton
          label={t(locale, 'community.quickReply.manage')}
          disabled={render.busy}
          onPress={() => {
            closeMenu();
            runAfterDismiss(() => setOpen('manager'));
          }}
        />
      </AppSheet>
      <AppSheet
        keyboard
        tall
        locale={locale}
        visible={open === 'manager' && !isInterrupted}
        onClose={closeManager}
        contentStyle={styles.manager}
        testID="community-quick-reply-manager"
      >
        <ToastProvider>
          <View style={styles.fill}>
            {open === 'manager' && <CommunityQuickReplyManager locale={locale} onClose={closeManager} />}
          </View>
        </ToastProvider>
      </AppSheet>
    </>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  pill: {
    alignSelf: 'flex-start',
    minHeight: PILL_HEIGHT,
    justifyContent: 'center',
    paddingHorizontal: Spacing.three,
    borderWidth: 1,
    borderRadius: Radius.full,
  },
  // The sheet's header and buttons keep clear of the edge by as much again.
  menu: { paddingHorizontal: Spacing.two },
  manager: { paddingHorizontal: Spacing.three },
  list: { maxHeight: 320, paddingHorizontal: Spacing.two },
  failure: { paddingHorizontal: Spacing.two },
  row: { minHeight: MIN_TOUCH_TARGET, justifyContent: 'center', paddingVertical: Spacing.two },
});
