import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { confirmChoice } from '../../chrome/sheets/confirm';
import { useNotice } from '../../chrome/sheets/notice';
import { ApiError, errorMessage, isAbortError, rateLimitWait } from '../../core/errors';
import { logger } from '../../core/logger';
import { CHROME_TEXT } from '../../design/chromeText';
import { CheckIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing, Type } from '../../design/theme/tokens';
import { useToast } from '../../design/toast/ToastProvider';
import { useProblemText } from '../../forms/lasting';
import { useRateLimit } from '../../forms/useRateLimit';
import { useWrite } from '../../forms/useWrite';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { CountdownLine, footerStyles } from '../cards/footerControls';
import { joinCommunityRequest, leaveCommunityRequest } from '../model/client/writes';
import { CommunityTextButton } from '../screen/buttons';

const LOG = 'CommunityRequest';

/** Somebody has asked for the title before: the member can back their request, too. */
export function DuplicateRequest({
  locale,
  postId,
  onOpenThread,
  onClose,
}: {
  locale: LocaleCode;
  postId: string;
  onOpenThread?: (postId: string) => void;
  onClose: () => void;
}) {
  const { colors } = useTheme();
  const { parkAction } = useNotice();
  const toast = useToast();
  const rateLimit = useRateLimit();
  const [isJoined, setJoined] = useState(false);
  const [note, setNote] = useState<string | null>(null);
  const [error, setError] = useState<unknown>(null);
  const errorText = useProblemText(error);

  const write = (join: boolean) => (join ? joinCommunityRequest(postId) : leaveCommunityRequest(postId));
  const noteAfter = (join: boolean, { joined = join, changed = false }) => {
    if (!join) return joined ? null : t(locale, 'community.request.left');
    return joined && changed ? t(locale, 'community.request.joinedToast') : null;
  };
  /** After the member has signed in again; the sheet has closed by then. */
  const writeLater = async (join: boolean) => {
    try {
      const said = noteAfter(join, await write(join));
      if (said) toast.show(said, { tone: 'success' });
    } catch (failure) {
      if (isAbortError(failure)) return;
      logger.error(LOG, 'duplicate me-too failed', failure, { userImpact: 'shown' });
      toast.show(errorMessage(failure, locale), { tone: 'error' });
    }
  };
  const backing = useWrite(t(locale, 'community.request.join'), write, {
    onDone(answer, join) {
      setJoined(answer.joined ?? join);
      setNote(noteAfter(join, answer));
    },
    onFailed(failure, join) {
      if (failure instanceof ApiError && failure.isUnauthorized) {
        logger.warn(LOG, 'duplicate me-too met a 401; parked for replay after sign-in');
        onClose();
        parkAction(() => void writeLater(join));
        return;
      }
      const wait = rateLimitWait(failure);
      if (wait !== null) rateLimit.setRateLimited(wait);
      logger.error(LOG, 'duplicate me-too failed', failure, { userImpact: 'shown' });
      setError(failure);
    },
  });

  const isHeld = backing.busy || rateLimit.isRateLimited;
  const press = async () => {
    if (isHeld) return;
    if (isJoined) {
      const answer = await confirmChoice(locale, {
        title: t(locale, 'community.request.leaveConfirmTitle'),
        body: t(locale, 'community.request.leaveConfirmBody'),
        confirmLabel: t(locale, 'community.request.leaveConfirm'),
      });
      if (answer !== 'confirm') return;
    }
    setNote(null);
    setError(null);
    backing.run(!isJoined);
  };

  const color = isHeld ? colors.textMuted : colors.text;
  return (
    <View style={styles.column}>
      <View style={styles.offer}>
        <Text accessibilityLiveRegion="polite" style={[Type.smallSemibold, { color: colors.text }]}>
          {t(locale, 'community.request.sentToast')}
        </Text>
        <Text style={[Type.small, { color: colors.textSecondary }]}>
          {t(locale, 'community.request.duplicateOffer')}
        </Text>
        <View style={styles.actions}>
          {onOpenThread && (
            <CommunityTextButton
              label={t(locale, 'community.request.duplicateOpen')}
              onPress={() => onOpenThread(postId)}
            />
          )}
          <Pressable
            haptic="tap"
            accessibilityRole="button"
            accessibilityState={{ selected: isJoined, disabled: isHeld }}
            onPress={() => void press()}
            style={[footerStyles.control, styles.join]}
          >
            {isJoined && <CheckIcon size={14} color={color} />}
            <Text {...CHROME_TEXT} style={[Type.smallSemibold, { color }]}>
              {t(locale, isJoined ? 'community.request.joined' : 'community.request.join')}
            </Text>
          </Pressable>
        </View>
        <CountdownLine locale={locale} rateLimit={rateLimit} />
        {note !== null && (
          <Text accessibilityLiveRegion="polite" style={[Type.small, { color: colors.textSecondary }]}>
            {note}
          </Text>
        )}
        {errorText !== null && (
          <Text accessibilityRole="alert" style={[Type.small, { color: colors.danger }]}>
            {errorText}
          </Text>
        )}
      </View>
      <CommunityTextButton label={t(locale, 'common.close')} onPress={onClose} />
    </View>
  );
}

const styles = StyleSheet.create({
  column: { gap: Spacing.two },
  offer: { gap: Spacing.two },
  actions: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: Spacing.two },
  join: { paddingHorizontal: Spacing.two },
});
