/*
 * Confirms that an account is due for deletion, as a card for use inside other pages and as a page
 * of its own with a way home. Both draw on the same scheduled record: its date and the days that
 * are left. The days decide whether the countdown and the sign-in button appear.
 */
import { useEffect } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Card, CardTitle, Meta } from '../../chrome/settings/cards';
import { formatDate } from '../../chrome/settings/times';
import { useNotice } from '../../chrome/sheets/notice';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing } from '../../design/theme/tokens';
import { announce } from '../../device/accessibility';
import { PrimaryButton } from '../../forms/buttons';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { GatePage } from './gateParts';
import { claimScheduledDeletionAnnouncement, type ScheduledDeletion } from './scheduledDeletion';
import { HomeButton } from './SessionGate';

type Props = { locale: LocaleCode; scheduled: ScheduledDeletion };

/** Says when an account goes, and how long signing in still saves it. */
export function DeletionScheduledState({
  locale,
  scheduled,
  signingOut = false,
}: Props & { signingOut?: boolean }) {
  const { colors } = useTheme();
  const { openSignIn } = useNotice();
  const title = t(locale, 'settings.deleteAccount.success.title');
  const date = formatDate(locale, scheduled.scheduledFor);
  const { days } = scheduled;
  // Built even when no days are left, but shown only above zero. The same sentence goes along to
  // the sign-in sheet, so the member reads the same terms there.
  const gracePeriod = t(locale, 'settings.deleteAccount.warning.gracePeriod', { days });
  // The effect runs again when the title changes, as with a new language, and on each mount. The
  // claim decides whether this run may speak, which keeps the card and the page from each
  // announcing it unasked.
  useEffect(() => {
    if (claimScheduledDeletionAnnouncement()) announce(title);
  }, [title]);

  // An empty date hides its block, label included. With 0 days the title and the date remain, but
  // the countdown and the button go. With 5 days and signingOut set, the countdown stays and the
  // sign-out note takes the button's place, so sign-in can't be opened while the session is still
  // ending.
  return (
    <Card testID="delete-success">
      <View accessibilityLiveRegion="polite" style={styles.body} testID="deletion-scheduled-body">
        <CardTitle header>{title}</CardTitle>
        {date !== '' && (
          <View accessible style={styles.date} testID="deletion-scheduled-date">
            <Meta>{t(locale, 'forcedAction.deletionStatus.scheduledFor')}</Meta>
            <Text style={[styles.day, { color: colors.text }]}>{date}</Text>
          </View>
        )}
        {days > 0 && (
          <>
            <Meta>{t(locale, 'forcedAction.deletionStatus.daysRemaining', { count: days })}</Meta>
            <Meta>{gracePeriod}</Meta>
          </>
        )}
        {signingOut && <Meta>{t(locale, 'settings.deleteAccount.success.loggingOut')}</Meta>}
        {!signingOut && days > 0 && (
          <PrimaryButton
            label={t(locale, 'nav.signIn')}
            onPress={() => openSignIn(gracePeriod)}
            testID="deletion-scheduled-sign-in"
          />
        )}
      </View>
    </Card>
  );
}

/**
 * Leaves signingOut at false, since it is meant for someone who is already signed out; the sign-in
 * button therefore shows as long as days remain.
 */
export function DeletionScheduledPage({ locale, scheduled }: Props) {
  return (
    <GatePage>
      <DeletionScheduledState locale={locale} scheduled={scheduled} />
      <HomeButton locale={locale} />
    </GatePage>
  );
}

const styles = StyleSheet.create({
  body: { gap: Spacing.two },
  date: { gap: Spacing.half },
  day: { fontFamily: FontFamily.semibold, fontSize: FontSize.body },
});
