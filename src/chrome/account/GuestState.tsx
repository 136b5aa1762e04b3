/*
 * Shows an invitation to sign in where content needs an account: a disc, a reason, a line of body
 * text and a button, with an optional footer below. GuestState reads the auth status and returns
 * either a blank page or the invitation. Any status but 'loading' leads to the invitation, so the
 * caller has to mount this for guests only. The reason key is translated once and serves twice, as
 * the heading and as the text handed to openSignIn, so the sheet gets the same words the guest
 * just read.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { useAuth } from '../../core/session/authContext';
import { useUncoveredSideInsets } from '../../design/contentInsets';
import { NOTICE_SHEET } from '../../design/tables/surfaces';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, Spacing } from '../../design/theme/tokens';
import { PrimaryButton } from '../../forms/buttons';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useNotice } from '../sheets/notice';
import { SignInDisc } from './SignInDisc';

const { gate } = NOTICE_SHEET;

/**
 * 'center' grows into the free height and centers the block there, which pushes a footer to the
 * bottom; 'top' keeps the block's own height, so the footer follows right after it.
 */
export type GuestPlacement = 'center' | 'top';

/** Asks a guest to sign in, and says what for. */
export function GuestState({
  locale,
  reasonKey,
  testID = 'guest-state',
  topInset = 0,
  footer,
  placement = 'center',
}: {
  locale: LocaleCode;
  reasonKey: string;
  testID?: string;
  topInset?: number;
  footer?: ReactNode;
  placement?: GuestPlacement;
}) {
  const { colors } = useTheme();
  const { status } = useAuth();
  const page = { flex: 1, backgroundColor: colors.background };

  // Until the status is known, a blank page in the same background holds the place, so a member
  // doesn't see the invitation flash past.
  if (status === 'loading') {
    return <View style={[page, { paddingTop: topInset }]} testID={`${testID}-loading`} />;
  }
  return (
    <ScrollView style={page} contentContainerStyle={[styles.page, { paddingTop: topInset }]} testID={testID}>
      <Invitation locale={locale} reasonKey={reasonKey} testID={testID} placement={placement} />
      {footer}
    </ScrollView>
  );
}

function Invitation({
  locale,
  reasonKey,
  testID,
  placement,
}: {
  locale: LocaleCode;
  reasonKey: string;
  testID: string;
  placement: GuestPlacement;
}) {
  const { colors } = useTheme();
  const { openSignIn } = useNotice();
  // Added to the base padding, not used in its place, so the text keeps its margin where an inset
  // is zero.
  const sides = useUncoveredSideInsets();
  const reason = t(locale, reasonKey);
  return (
    <View
      style={[
        styles.block,
        placement === 'top' ? styles.top : styles.center,
        { paddingStart: Spacing.five + sides.start, paddingEnd: Spacing.five + sides.end },
      ]}
    >
      <SignInDisc />
      <Text accessibilityRole="header" style={[styles.reason, { color: colors.text }]}>
        {reason}
      </Text>
      <Text style={[styles.body, { color: colors.textMuted }]}>{t(locale, 'library.guest.body')}</Text>
      <View style={styles.action} testID={`${testID}-action`}>
        <PrimaryButton
          label={t(locale, 'nav.signIn')}
          onPress={() => openSignIn(reason)}
          testID={`${testID}-sign-in`}
        />
      </View>
    </View>
  );
}

/**
 * The flexGrow on page stretches short content to the height of the scroll view; without it,
 * center would have no free height to share.
 */
const styles = StyleSheet.create({
  page: { flexGrow: 1 },
  block: { alignItems: 'center', gap: Spacing.three },
  center: { flexGrow: 1, justifyContent: 'center' },
  top: { paddingTop: Spacing.five, paddingBottom: Spacing.four },
  reason: { fontFamily: FontFamily.bold, fontSize: gate.titlePx, textAlign: 'center' },
  body: {
    fontFamily: FontFamily.regular,
    fontSize: gate.bodyPx,
    lineHeight: 19,
    textAlign: 'center',
    maxWidth: gate.bodyMaxWidthPx,
  },
  action: { alignSelf: 'center', width: '100%', maxWidth: 320, marginTop: Spacing.one },
});
