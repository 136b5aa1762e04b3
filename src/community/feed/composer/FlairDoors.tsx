import { StyleSheet, Text, View } from 'react-native';

import { CHROME_TEXT } from '../../../design/chromeText';
import { Pressable } from '../../../design/Pressable';
import { withAlpha } from '../../../design/sharedStyles';
import { COMMUNITY_SURFACE } from '../../../design/tables/surfaces';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontFamily, MIN_TOUCH_TARGET, Spacing } from '../../../design/theme/tokens';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { communityFlairLabelKey } from '../../model/records/labels';
import { COMMUNITY_COMPOSABLE_FLAIRS, type CommunityComposableFlair } from '../../model/records/vocabulary';

/** At the top of both composers: each leads to the other. */
export function FlairDoors({
  locale,
  open,
  onOther,
  testIDs,
}: {
  locale: LocaleCode;
  open: CommunityComposableFlair;
  onOther: () => void;
  testIDs: Partial<Record<CommunityComposableFlair, string>>;
}) {
  const { colors } = useTheme();
  return (
    <View
      accessibilityRole="tablist"
      accessibilityLabel={t(locale, 'community.composer.flairLabel')}
      style={styles.row}
    >
      {COMMUNITY_COMPOSABLE_FLAIRS.map((flair) => {
        const selected = flair === open;
        const tint = flairTints[flair];
        return (
          <Pressable
            key={flair}
            accessibilityRole="tab"
            accessibilityState={{ selected }}
            onPress={selected ? undefined : onOther}
            style={[
              styles.segment,
              selected
                ? {
                    borderColor: withAlpha(tint, segmentOnBorderAlpha),
                    backgroundColor: withAlpha(tint, segmentOnBackgroundAlpha),
                  }
                : { borderColor: colors.border },
            ]}
            testID={testIDs[flair]}
          >
            <Text
              {...CHROME_TEXT}
              style={[styles.label, { color: selected ? colors.text : colors.textSecondary }]}
            >
              {t(locale, communityFlairLabelKey(flair))}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const {
  flair: flairTints,
  segmentPaddingXPx,
  segmentRadiusPx,
  segmentFontSizePx,
  segmentOnBackgroundAlpha,
  segmentOnBorderAlpha,
} = COMMUNITY_SURFACE;

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.two },
  segment: {
    minHeight: MIN_TOUCH_TARGET,
    justifyContent: 'center',
    paddingHorizontal: segmentPaddingXPx,
    borderWidth: 1,
    borderRadius: segmentRadiusPx,
  },
  label: { fontFamily: FontFamily.semibold, fontSize: segmentFontSizePx },
});
