/*
 * Decides which version of a community text a view shows when a translation exists, and builds the
 * badge that switches between the two. Both content hooks keep the reader's choice in one boolean,
 * where false means the translation, and hand that boolean and its toggle to the badge. A press on
 * the badge flips it, so the text, the `translated` flag and the badge's label change together.
 * The mark is only a label and switches nothing.
 */
import { useRecyclingState } from '@shopify/flash-list';
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { CommunityTextTranslation } from '../model/records/posts';
import {
  COMMUNITY_TRANSLATION_KEYS,
  communityLanguageName,
  communityTranslatedContent,
  type CommunityTranslatedContent,
} from '../model/rules/translation';

const { badge, showOriginal, showTranslation, mark } = COMMUNITY_TRANSLATION_KEYS;

/** Below a translated text: its language, and the way to what was really written. */
export function CommunityTranslatedBadge({
  locale,
  sourceLanguage,
  showingOriginal,
  onToggle,
}: {
  locale: LocaleCode;
  sourceLanguage: string;
  showingOriginal: boolean;
  onToggle: () => void;
}) {
  const { colors } = useTheme();
  return (
    <View style={styles.badge} testID="community-translated-badge">
      <Text style={[Type.caption, { color: colors.textMuted }]}>
        {t(locale, badge, { language: communityLanguageName(sourceLanguage, locale) })}
      </Text>
      <Pressable
        accessibilityRole="button"
        onPress={onToggle}
        style={styles.toggle}
        testID="community-translated-toggle"
      >
        <Text style={[styles.toggleLabel, { color: colors.text }]}>
          {t(locale, showingOriginal ? showTranslation : showOriginal)}
        </Text>
      </Pressable>
    </View>
  );
}

/** Follows the last word of a snippet that was translated. */
export function CommunityTranslatedMark({ locale }: { locale: LocaleCode }) {
  const { colors } = useTheme();
  return (
    <Text
      {...CHROME_TEXT}
      style={[Type.caption, { color: colors.textMuted }]}
      testID="community-translated-mark"
    >
      {`  ${t(locale, mark)}`}
    </Text>
  );
}

/**
 * `translated` is true only while the translation itself is on show. `badge` is null when there is
 * no translation, so it can be rendered without a check.
 */
type Shown<Content> = Content & { translated: boolean; badge: ReactNode };

/** The texts of a list's row. The reader's choice stays with the item: a reused row starts translated. */
export function useCommunityTranslatedContent(
  item: Parameters<typeof communityTranslatedContent>[0],
  locale: LocaleCode,
  rowKey: string,
): Shown<Omit<CommunityTranslatedContent, 'translation'>> {
  const [original, toggle] = useOriginalChoice(rowKey);
  // `translation` is split off because it is not passed on: callers get only the flag and the
  // finished badge made from it.
  const { translation, ...content } = communityTranslatedContent(item, original);
  return { ...content, ...withBadge(translation, original, toggle, locale) };
}

/**
 * Does the same for a single text. Pass `rowKey` where a list reuses its views; without it the
 * choice lasts as long as the component stays mounted.
 */
export function useCommunityTextTranslation(
  text: string | null | undefined,
  translation: CommunityTextTranslation | null | undefined,
  locale: LocaleCode,
  rowKey?: string,
): Shown<{ text: string | null | undefined }> {
  const [original, toggle] = useOriginalChoice(rowKey);
  // A blank translation counts as none: '  ' trims to '', so the written text is shown,
  // `translated` is false and no badge appears.
  const usable = translation?.text?.trim() ? translation : null;
  return {
    text: original || !usable ? text : usable.text,
    ...withBadge(usable, original, toggle, locale),
  };
}

function useOriginalChoice(rowKey: string | undefined) {
  // FlashList gives a mounted row to another item, and plain state would carry the choice along. A
  // changed `rowKey` puts it back to false.
  const [original, setOriginal] = useRecyclingState(false, [rowKey]);
  return [original, () => setOriginal((shown) => !shown)] as const;
}

function withBadge(
  translation: { sourceLanguage: string } | null,
  original: boolean,
  toggle: () => void,
  locale: LocaleCode,
) {
  // The badge depends on the translation alone, not on the choice. With the original on show
  // `translated` is false, yet the badge stays, as it is the way back.
  return {
    translated: translation !== null && !original,
    badge: translation && (
      <CommunityTranslatedBadge
        locale={locale}
        sourceLanguage={translation.sourceLanguage}
        showingOriginal={original}
        onToggle={toggle}
      />
    ),
  };
}

const styles = StyleSheet.create({
  badge: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: Spacing.two },
  // As tall as a finger, without pushing its neighbours away.
  toggle: { minHeight: MIN_TOUCH_TARGET, marginVertical: -Spacing.two, justifyContent: 'center' },
  toggleLabel: { fontFamily: FontFamily.medium, fontSize: FontSize.caption },
});
