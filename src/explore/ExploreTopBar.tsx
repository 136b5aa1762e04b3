import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { Chip, type ChipProps } from '../chrome/controls/chips';
import { FILTER_BAR_CHIP_SIZE } from '../chrome/controls/FilterBar';
import { designEl } from '../design/elementIds';
import { BookmarksIcon, ClapperIcon, SparklesIcon } from '../design/icons';
import type { DesignElement } from '../design/tables/elements';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily, Spacing, Type } from '../design/theme/tokens';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { LIST_GUTTER } from '../lists/CatalogList';
import { TopBarRow } from '../lists/TopBarRow';
import { appRouter } from '../navigation/routerBinding';

export type ExploreShortcuts = { trailers: boolean; collections: boolean; surprise: boolean };

type ExploreTopBarProps = {
  locale: LocaleCode;
  isPhone: boolean;
  /** Names the page in place of the shortcuts. */
  heading: string | null;
  shortcuts: ExploreShortcuts;
  drawing: boolean;
  onSurprise: () => void;
  accountGuest: 'icon' | 'pill';
};

export function ExploreTopBar({
  locale,
  isPhone,
  heading,
  shortcuts,
  drawing,
  onSurprise,
  accountGuest,
}: ExploreTopBarProps) {
  const { colors } = useTheme();
  if (heading !== null) {
    return (
      <TopBarRow
        testID="explore-top-bar"
        guest={accountGuest}
        replacement={
          <Text
            accessibilityRole="header"
            numberOfLines={2}
            testID="explore-context-heading"
            style={[styles.context, { color: colors.text }]}
          >
            {heading}
          </Text>
        }
      />
    );
  }
  const open = (path: string) => appRouter.push(`/${locale}${path}`);
  return (
    <>
      {!isPhone && (
        <View style={styles.head}>
          <Text
            accessibilityRole="header"
            testID="explore-heading"
            style={[styles.heading, { color: colors.text }]}
          >
            {t(locale, 'catalog.explore.heading')}
          </Text>
          <Text testID="explore-lead" style={[Type.body, { color: colors.textSecondary }]}>
            {t(locale, 'catalog.explore.subheading')}
          </Text>
        </View>
      )}
      <TopBarRow
        testID={designEl('exploreHeader')}
        guest={accountGuest}
        chipSize={FILTER_BAR_CHIP_SIZE}
        scrollerTestID="explore-shortcuts"
        scrollerLabel={t(locale, 'catalog.explore.actions.label')}
        scrollerRole="toolbar"
        lead={
          isPhone && (
            <Text accessibilityRole="header" testID="explore-heading" style={styles.unseen}>
              {t(locale, 'catalog.explore.heading')}
            </Text>
          )
        }
      >
        {shortcuts.trailers && (
          <Shortcut
            element="reelEntry"
            icon={ClapperIcon}
            label={t(locale, 'catalog.explore.action.trailers')}
            onPress={() => open('/reel')}
            testID="explore-action-trailers"
          />
        )}
        {shortcuts.collections && (
          <Shortcut
            element="collectionsEntry"
            icon={BookmarksIcon}
            label={t(locale, 'catalog.explore.action.collections')}
            onPress={() => open('/collections')}
            testID="explore-action-collections"
          />
        )}
        {shortcuts.surprise && (
          <Shortcut
            element="surpriseEntry"
            icon={SparklesIcon}
            label={t(locale, 'catalog.explore.action.surprise')}
            onPress={onSurprise}
            busy={drawing}
            testID="explore-action-surprise"
          />
        )}
      </TopBarRow>
    </>
  );
}

function Shortcut({ element, ...chip }: ChipProps & { element: DesignElement }): ReactNode {
  return (
    <View testID={designEl(element)}>
      <Chip kind="assist" tone="soft" {...chip} />
    </View>
  );
}

const styles = StyleSheet.create({
  context: { flex: 1, fontFamily: FontFamily.bold, fontSize: 20 },
  head: { paddingHorizontal: LIST_GUTTER, paddingTop: Spacing.three, gap: Spacing.one },
  heading: { fontFamily: FontFamily.bold, fontSize: 26 },
  unseen: { position: 'absolute', width: 1, height: 1, opacity: 0, overflow: 'hidden' },
});
