/*
 * Draws one row of the member's hub: icon, title, an optional count and a chevron. The row holds
 * no state and does no reading; the count comes in with the item and is worded here for the app's
 * locale. The same formatted count goes into the accessibility label, so what is seen and what is
 * read out agree.
 */
import { StyleSheet, Text, View } from 'react-native';

import { CHROME_TEXT } from '../../design/chromeText';
import { HUB_ICON_SIZE } from '../../design/ghosts';
import { ChevronForwardIcon, type NamedIcon } from '../../design/icons';
import { ListRow } from '../../design/rows';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Radius } from '../../design/theme/tokens';
import { useAppLocale } from '../../i18n/LocaleProvider';
import { formatCount } from '../../i18n/numbers';

export type HubRow = {
  /**
   * Also part of the row's testID: 'settings' gives 'mylist-row-settings'.
   */
  key: string;
  title: string;
  Icon: NamedIcon;
  count?: number | null;
  /** The count waits for the member: it stands out unless it is 0. */
  calls?: boolean;
  onPress: () => void;
  /** Leaves the app. */
  external?: boolean;
};

export type HubRowProps = {
  item: HubRow;
  /** Given by the group around the row. */
  last?: boolean;
};

/** One way on from the member's hub, with how much waits there. */
export function HubRowView({ item, last }: HubRowProps) {
  const { key, title, Icon, onPress, external = false, calls = false } = item;
  const { colors } = useTheme();
  const locale = useAppLocale();
  // 0 is a count and is shown; null and undefined mean that it isn't known or doesn't exist, and
  // leave the title alone in the label.
  const count = typeof item.count === 'number' ? formatCount(locale, item.count) : null;
  const testID = `mylist-row-${key}`;
  // With calls, 3 is drawn in a pill and 0 as plain text; without calls, 3 is plain text too. Both
  // forms share the '-count' testID, and the pill adds one of its own.
  const isPill = calls && (item.count ?? 0) > 0;
  return (
    <ListRow
      title={title}
      leading={<Icon size={HUB_ICON_SIZE} color={colors.text} />}
      accessory={
        <View style={styles.end}>
          {count !== null && isPill && (
            <View style={[styles.pill, { backgroundColor: colors.accent }]} testID={`${testID}-count-pill`}>
              <Text
                {...CHROME_TEXT}
                style={[styles.count, { color: colors.background }]}
                testID={`${testID}-count`}
              >
                {count}
              </Text>
            </View>
          )}
          {count !== null && !isPill && (
            <Text style={[styles.count, { color: colors.textSecondary }]} testID={`${testID}-count`}>
              {count}
            </Text>
          )}
          {!external && <ChevronForwardIcon size={20} color={colors.textMuted} />}
        </View>
      }
      onPress={onPress}
      accessibilityRole={external ? 'link' : 'button'}
      accessibilityLabel={count === null ? title : `${title}, ${count}`}
      last={last}
      testID={testID}
    />
  );
}

/**
 * The pill has a least width equal to its least height, so a single digit sits in a circle and
 * longer counts stretch it sideways.
 */
const styles = StyleSheet.create({
  end: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  pill: {
    minWidth: 22,
    minHeight: 22,
    paddingHorizontal: 6,
    borderRadius: Radius.full,
    alignItems: 'center',
    justifyContent: 'center',
  },
  count: { fontFamily: FontFamily.medium, fontSize: FontSize.small },
});
