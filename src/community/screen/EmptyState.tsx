/*
 * Stands in for a list that has no posts, as a bordered panel or as a slim row. The variant
 * decides the frame, the icon's size and whether a title may appear; the message is shown in both.
 * Its key is settled by the rules from the backend's proposal and the surface, so callers don't
 * have to bring one.
 */
import { StyleSheet, Text, View } from 'react-native';

import { ChatBubbleIcon } from '../../design/icons';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { COMMUNITY_EMPTY_COMPACT_GLYPH_PX, COMMUNITY_EMPTY_COMPACT_PAD_PX } from '../emptyRowMeasures';
import type { Maybe } from '../model/records/posts';
import type { CommunitySurface } from '../model/records/vocabulary';
import { resolveCommunityEmptyKey } from '../model/rules/feedPosts';

/** In place of a list without posts. */
export function CommunityEmpty({
  locale,
  surface,
  messageKey,
  titleKey,
  variant = 'panel',
}: {
  locale: LocaleCode;
  surface: CommunitySurface;
  /** What the backend proposes. */
  messageKey?: Maybe<string>;
  /**
   * Shown in the panel only; the compact row leaves it out even when it is given.
   */
  titleKey?: string;
  variant?: 'panel' | 'compact';
}) {
  const { colors } = useTheme();
  // The one switch for all differences in looks, so a third variant would fall to the compact side
  // until it is handled here.
  const isPanel = variant === 'panel';
  return (
    <View
      style={
        isPanel
          ? [styles.panel, { borderColor: colors.border, backgroundColor: colors.surface }]
          : styles.compact
      }
      testID="community-empty"
    >
      <ChatBubbleIcon size={isPanel ? 30 : COMMUNITY_EMPTY_COMPACT_GLYPH_PX} color={colors.textMuted} />
      {isPanel && titleKey && (
        <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
          {t(locale, titleKey)}
        </Text>
      )}
      <Text style={[styles.message, isPanel && styles.centred, { color: colors.textMuted }]}>
        {t(locale, resolveCommunityEmptyKey(messageKey, surface))}
      </Text>
    </View>
  );
}

/**
 * The compact padding and glyph size come from emptyRowMeasures, so change the row's height there
 * and not here. In that row flexShrink lets a long message wrap beside the icon instead of running
 * past the edge.
 */
const styles = StyleSheet.create({
  panel: {
    alignItems: 'center',
    gap: Spacing.two,
    padding: Spacing.four,
    borderWidth: 1,
    borderRadius: Radius.lg,
  },
  compact: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.two,
    paddingVertical: COMMUNITY_EMPTY_COMPACT_PAD_PX,
  },
  title: { fontFamily: FontFamily.semibold, fontSize: FontSize.body, textAlign: 'center' },
  message: { ...Type.small, lineHeight: 20, flexShrink: 1 },
  centred: { textAlign: 'center' },
});
