import { useSyncExternalStore } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { createFastStorage } from '../../core/state/fastStorage';
import { CloseIcon, WhatsAppMarkIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { openSocialLink, useSocialLinks } from './socialLinks';

const storage = createFastStorage('tavorin.follow-card', 'Socials');
const listeners = new Set<() => void>();
const isDone = () => storage.read('done') === '1';

function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** The card has been answered, on this phone and for good. */
export function markFollowCardDone(): void {
  storage.write('done', '1');
  for (const listener of [...listeners]) listener();
}

/** Invites to the app's channel until somebody joins or declines. */
export function FollowForumCard({ locale, app }: { locale: LocaleCode; app: string }) {
  const { colors } = useTheme();
  const channel = useSocialLinks(app)?.whatsapp;
  const done = useSyncExternalStore(subscribe, isDone, isDone);
  if (done || !channel) return null;
  return (
    <View style={[styles.card, { borderColor: colors.divider }]} testID="community-follow-card">
      <WhatsAppMarkIcon size={24} color={colors.text} />
      <Text numberOfLines={2} style={[Type.small, styles.words, { color: colors.text }]}>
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
        <Text numberOfLines={1} style={[styles.join, { color: colors.accent }]}>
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
