import { useSyncExternalStore } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { logger } from '../../core/logger';
import { createEvent } from '../../core/state/event';
import { phoneStore } from '../../core/state/phoneStores';
import { CHROME_TEXT } from '../../design/chromeText';
import { CloseIcon, WhatsAppMarkIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { openSocialLink, useSocialLinks } from './socialLinks';

const LOG = 'Socials';
const KEY = 'done';
const SET = '1';

const store = phoneStore('tavorin.follow-card');
/** Also where the phone can't keep it. */
let isDoneForNow = false;
const answered = createEvent();

function isDone(): boolean {
  if (isDoneForNow) return true;
  try {
    return store()?.getString(KEY) === SET;
  } catch (error) {
    logger.warn(LOG, 'could not read the follow card flag', error);
    return false;
  }
}

/** The card has been answered, on this phone and for good. */
export function markFollowCardDone(): void {
  isDoneForNow = true;
  try {
    store()?.set(KEY, SET);
  } catch (error) {
    logger.warn(LOG, 'could not persist the follow card flag', error);
  }
  answered.tell();
}

/** Invites to the app's channel until somebody joins or declines. */
export function FollowForumCard({ locale, app }: { locale: LocaleCode; app: string }) {
  const { colors } = useTheme();
  const channel = useSocialLinks(app)?.whatsapp;
  const done = useSyncExternalStore(answered.listen, isDone, isDone);
  if (done || !channel) return null;
  return (
    <View style={[styles.card, { borderColor: colors.divider }]} testID="community-follow-card">
      <WhatsAppMarkIcon size={24} color={colors.text} />
      <Text {...CHROME_TEXT} numberOfLines={2} style={[Type.small, styles.words, { color: colors.text }]}>
        {t(locale, 'community.followCard.body')}
      </Text>
      <Pressable
        accessibilityRole="link"
        onPress={() => {
          markFollowCardDone();
          openSocialLink(channel);
        }}
        style={styles.button}
        testID="community-follow-card-join"
      >
        <Text {...CHROME_TEXT} numberOfLines={1} style={[styles.join, { color: colors.accent }]}>
          {t(locale, 'community.followCard.join')}
        </Text>
      </Pressable>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={t(locale, 'common.dismiss')}
        ripple="borderless"
        onPress={markFollowCardDone}
        style={styles.button}
        testID="community-follow-card-dismiss"
      >
        <CloseIcon size={20} color={colors.textSecondary} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.two,
    minHeight: MIN_TOUCH_TARGET,
    marginHorizontal: Spacing.three,
    marginBottom: Spacing.two,
    borderTopWidth: 1,
    borderBottomWidth: 1,
  },
  words: { flex: 1, minWidth: 0 },
  button: {
    minWidth: MIN_TOUCH_TARGET,
    minHeight: MIN_TOUCH_TARGET,
    alignItems: 'center',
    justifyContent: 'center',
  },
  join: { fontFamily: FontFamily.bold, fontSize: FontSize.small },
});
