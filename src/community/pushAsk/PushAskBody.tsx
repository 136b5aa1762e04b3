/*
 * Lays out the content of the sheet that asks a member to turn on notifications: a bell, a
 * heading, a promise, a list of benefits and two buttons. It decides nothing itself; each button
 * calls the handler it was given, and closing the sheet or remembering the answer is left to the
 * caller. The copy scrolls, while the buttons stand outside the scrolling part and stay in reach
 * on a short screen or with large text.
 */
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { SHEET_ACTIONS_MAX_WIDTH } from '../../chrome/sheets/sheetChrome';
import { CHROME_TEXT } from '../../design/chromeText';
import { BellRingingIcon, ChatBubbleIcon, CheckIcon, PlayIcon, type NamedIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { actionFill, actionLabel, withAlpha } from '../../design/sharedStyles';
import { NOTICE_SHEET } from '../../design/tables/surfaces';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import { FittedText } from '../../device/FittedText';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';

/**
 * Shown in this order. `id` serves as the React key of a row and must be unique; `key` is looked
 * up in the translations, so a new row needs its text there as well.
 */
export const PUSH_ASK_BENEFITS: readonly { id: string; key: string; Icon: NamedIcon }[] = [
  { id: 'available', key: 'community.pushAsk.benefitAvailable', Icon: CheckIcon },
  { id: 'episodes', key: 'community.pushAsk.benefitEpisodes', Icon: PlayIcon },
  { id: 'community', key: 'community.pushAsk.benefitCommunity', Icon: ChatBubbleIcon },
];

/**
 * `iconPx` is the width of the disc behind the bell, not of the bell, which is drawn at half of
 * it. A value of 64 would give a bell of 32 and a corner radius of 32, which makes the disc round.
 */
const { iconPx, iconAlpha, titlePx, bodyPx, actionGapPx } = NOTICE_SHEET.gate;
/**
 * The icons inside are drawn at 18, which leaves (32 - 18) / 2 = 7 on each side.
 */
const ROW_DISC_PX = 32;
/**
 * The least scale to which a long button label may shrink to fit: text of size 16 would go no
 * lower than 13.6.
 */
const SMALLEST_LABEL = 0.85;

export function PushAskBody({
  locale,
  onTurnOn,
  onNotNow,
}: {
  locale: LocaleCode;
  onTurnOn: () => void;
  onNotNow: () => void;
}) {
  const { colors } = useTheme();
  // Worked out while rendering and not in the style sheet below, because the accent colour comes
  // from the current theme. The bell and the benefit discs share it.
  const tint = { backgroundColor: withAlpha(colors.accent, iconAlpha) };
  // A fragment, so that the scrolling copy and the buttons become direct children of the sheet.
  // Each benefit row is `accessible`, which makes a screen reader treat it as a single element.
  // Only the first button has a fill, which also follows the press; the second stays plain.
  return (
    <>
      <ScrollView contentContainerStyle={styles.copy}>
        <View style={[styles.bell, tint]}>
          <BellRingingIcon size={iconPx / 2} color={colors.accent} />
        </View>
        <Text accessibilityRole="header" style={[styles.heading, { color: colors.text }]}>
          {t(locale, 'community.pushAsk.heading')}
        </Text>
        <Text style={[styles.promise, { color: colors.textSecondary }]}>
          {t(locale, 'community.pushAsk.promise')}
        </Text>
        <View accessibilityRole="list" style={styles.benefits}>
          {PUSH_ASK_BENEFITS.map(({ id, key, Icon }) => (
            <View key={id} accessible style={styles.benefit}>
              <View style={[styles.benefitDisc, tint]}>
                <Icon size={18} color={colors.accent} />
              </View>
              <Text style={[styles.benefitText, { color: colors.text }]}>{t(locale, key)}</Text>
            </View>
          ))}
        </View>
      </ScrollView>
      <View style={styles.actions}>
        <Pressable
          accessibilityRole="button"
          onPress={onTurnOn}
          testID="community-push-ask-turn-on"
          style={({ pressed }) => [styles.action, actionFill(colors, pressed)]}
        >
          <FittedText
            {...CHROME_TEXT}
            minimumFontScale={SMALLEST_LABEL}
            style={[styles.actionLabel, actionLabel(colors)]}
          >
            {t(locale, 'community.pushAsk.turnOnNotifications')}
          </FittedText>
        </Pressable>
        <Pressable
          accessibilityRole="button"
          onPress={onNotNow}
          testID="community-push-ask-not-now"
          style={styles.action}
        >
          <FittedText
            {...CHROME_TEXT}
            minimumFontScale={SMALLEST_LABEL}
            style={[styles.actionLabel, { color: colors.textSecondary }]}
          >
            {t(locale, 'common.notNow')}
          </FittedText>
        </Pressable>
      </View>
    </>
  );
}

/**
 * `copy` centres its children, so `benefits` has to stretch itself to get the full width, and
 * `benefitText` takes what the disc leaves so that long text wraps inside the row. `actions` needs
 * both widths: centred without `width`, it would shrink to its labels, and without `maxWidth` it
 * would run across the whole of a wide screen.
 */
const styles = StyleSheet.create({
  copy: { alignItems: 'center', gap: Spacing.two, padding: Spacing.four },
  bell: {
    width: iconPx,
    height: iconPx,
    borderRadius: iconPx / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  heading: { fontFamily: FontFamily.semibold, fontSize: titlePx, textAlign: 'center' },
  promise: { fontFamily: FontFamily.regular, fontSize: bodyPx, textAlign: 'center' },
  benefits: { alignSelf: 'stretch', gap: Spacing.three, marginTop: Spacing.two },
  benefit: { flexDirection: 'row', alignItems: 'center', gap: Spacing.three },
  benefitDisc: {
    width: ROW_DISC_PX,
    height: ROW_DISC_PX,
    borderRadius: ROW_DISC_PX / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  benefitText: { ...Type.small, flex: 1 },
  actions: {
    alignSelf: 'center',
    width: '100%',
    maxWidth: SHEET_ACTIONS_MAX_WIDTH,
    gap: actionGapPx,
    paddingBottom: Spacing.three,
  },
  action: {
    minHeight: MIN_TOUCH_TARGET,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: Spacing.three,
    borderRadius: Radius.md,
  },
  actionLabel: { fontFamily: FontFamily.semibold, fontSize: FontSize.sub },
});
