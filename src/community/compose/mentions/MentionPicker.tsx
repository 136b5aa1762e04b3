/*
 * Draws the panel of mention suggestions: a row of scope tabs, then the matches of one scope or a
 * note on why there are none. It holds no state of its own; search, chosen scope and picks belong
 * to the caller. The search result becomes rows per scope, the rows become counts, and the counts
 * together with the reader's choice decide which scope is shown. Tabs and list read the same
 * counts, so a tab's number agrees with the rows below it.
 */
import type { ReactNode } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { CHROME_TEXT } from '../../../design/chromeText';
import { Pressable } from '../../../design/Pressable';
import { selectedFill, selectedInk } from '../../../design/rows';
import { MENTION_PICKER } from '../../../design/tables/surfaces';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../../design/theme/tokens';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import { COMMUNITY_MENTION_MIN_QUERY_CHARS } from '../../model/records/limits';
import {
  COMMUNITY_MENTION_SCOPES,
  communityMentionScopeLabelKey,
  pickMentionScope,
  type CommunityMentionScope,
} from '../../model/rules/mentionPicker';
import { MentionRowArt } from './MentionRowArt';
import { mentionRows, type MentionPickerRow, type MentionRows } from './pickerRows';
import type { MentionSearch } from './useMentionSearch';

/**
 * Stands in until there is a result, so that counting works without a check and comes to 0 for
 * every scope.
 */
const NO_ROWS: MentionRows = { TITLES: [], EPISODES: [], PEOPLE: [], COLLECTIONS: [] };

/** What can be mentioned for the letters after an at sign. */
export function MentionPicker({
  locale,
  search,
  isSearchable,
  scopes,
  chosenScope,
  onChooseScope,
  belowFloor,
  onPick,
}: {
  locale: LocaleCode;
  search: MentionSearch;
  /** Enough was typed to look something up. */
  isSearchable: boolean;
  /** What may be mentioned here. */
  scopes: readonly CommunityMentionScope[];
  /**
   * The reader's wish, or null before any choice. It is only an input to `pickMentionScope`; the
   * tab marked as selected is the one that function returns.
   */
  chosenScope: CommunityMentionScope | null;
  onChooseScope: (scope: CommunityMentionScope) => void;
  /**
   * Adds the note about withheld members above the results; it filters nothing here, as `scopes`
   * alone decides what is offered.
   */
  belowFloor: boolean;
  onPick: (row: MentionPickerRow) => void;
}) {
  const { colors } = useTheme();
  // Three cases matter below: undefined while there is no answer yet, null after a failure,
  // otherwise the result. Too short a query is treated as undefined, so an earlier result is not
  // shown for it.
  const found = isSearchable ? search.found : undefined;
  const rows = found ? mentionRows(found, locale) : NO_ROWS;
  // A scope that isn't allowed here counts as 0 even if the search found something. With 3 people
  // found but PEOPLE missing from `scopes`, the count is 0 and those rows are never listed.
  const countOf = (scope: CommunityMentionScope) => (scopes.includes(scope) ? rows[scope].length : 0);
  const counts = Object.fromEntries(
    COMMUNITY_MENTION_SCOPES.map((scope) => [scope, countOf(scope)]),
  ) as Record<CommunityMentionScope, number>;
  const shown = pickMentionScope(counts, chosenScope);
  // An incomplete search matters only to someone looking at titles or episodes, so the warning
  // stays away from the other scopes.
  const mayMissTitles = found?.degraded === true && (shown === 'TITLES' || shown === 'EPISODES');

  // The order of the checks matters: undefined and null must be dealt with before `found.query` is
  // read. The search note is quiet, so the screen reader isn't interrupted while letters are
  // typed.
  const results = () => {
    if (found === undefined) return <Note quiet>{t(locale, 'community.mention.searching')}</Note>;
    if (found === null) return <FailedSearch locale={locale} search={search} />;
    // Names the query the result belongs to, which comes with the result itself.
    if (counts[shown] === 0)
      return <Note>{t(locale, 'community.mention.empty', { query: found.query })}</Note>;
    return rows[shown].map((row) => (
      <PickerRow key={row.key} locale={locale} row={row} onPress={() => onPick(row)} />
    ));
  };

  // `keyboardShouldPersistTaps` lets the first tap pick a row while the keyboard is up; otherwise
  // it would only close the keyboard. `nestedScrollEnabled` lets the list scroll inside another
  // scroll view on Android.
  return (
    <View
      accessibilityLabel={t(locale, 'community.mention.label')}
      style={[styles.panel, { backgroundColor: colors.surfaceElevated, borderColor: colors.border }]}
      testID="community-mention-picker"
    >
      <View accessibilityRole="tablist" style={styles.tabs}>
        {scopes.map((scope) => (
          <ScopeTab
            key={scope}
            label={t(locale, communityMentionScopeLabelKey(scope))}
            count={counts[scope]}
            selected={scope === shown}
            onPress={() => onChooseScope(scope)}
          />
        ))}
      </View>
      {belowFloor && <Note>{t(locale, 'community.mention.membersWithheld')}</Note>}
      {isSearchable ? (
        <ScrollView
          accessibilityRole="menu"
          keyboardShouldPersistTaps="always"
          nestedScrollEnabled
          style={styles.list}
        >
          {results()}
        </ScrollView>
      ) : (
        <Note>{t(locale, 'community.mention.keepTyping', { count: COMMUNITY_MENTION_MIN_QUERY_CHARS })}</Note>
      )}
      {mayMissTitles && <Note>{t(locale, 'community.mention.degraded')}</Note>}
    </View>
  );
}

/**
 * A tab without matches can't be pressed and shows its label alone; with 4 matches the number
 * follows the label. The muted colour of an empty tab wins over the selected one.
 */
function ScopeTab({
  label,
  count,
  selected,
  onPress,
}: {
  label: string;
  count: number;
  selected: boolean;
  onPress: () => void;
}) {
  const { colors } = useTheme();
  const disabled = count === 0;
  return (
    <Pressable
      accessibilityRole="tab"
      accessibilityState={{ selected, disabled }}
      disabled={disabled}
      hitSlop={TAB_SLOP}
      onPress={onPress}
      style={[styles.tab, selected && { backgroundColor: selectedFill(colors) }]}
    >
      <Text
        {...CHROME_TEXT}
        numberOfLines={1}
        style={[
          styles.tabLabel,
          { color: disabled ? colors.textMuted : selected ? selectedInk(colors) : colors.textSecondary },
        ]}
      >
        {count > 0 ? `${label} ${count}` : label}
      </Text>
    </Pressable>
  );
}

/**
 * One suggestion. The staff label sits inside the same one-line text as the name, so a long name
 * can push it out of sight.
 */
function PickerRow({
  locale,
  row: { primary, secondary, staff, art },
  onPress,
}: {
  locale: LocaleCode;
  row: MentionPickerRow;
  onPress: () => void;
}) {
  const { colors } = useTheme();
  return (
    <Pressable accessibilityRole="menuitem" onPress={onPress} style={styles.row}>
      <MentionRowArt art={art} />
      <View style={styles.words}>
        <Text numberOfLines={1} style={[styles.primary, { color: colors.text }]}>
          {primary}
          {staff && (
            <Text style={{ color: colors.accent }}>{`  ${t(locale, 'community.author.staff')}`}</Text>
          )}
        </Text>
        {secondary && (
          <Text numberOfLines={1} style={[Type.caption, { color: colors.textMuted }]}>
            {secondary}
          </Text>
        )}
      </View>
    </Pressable>
  );
}

/**
 * Takes the place of the rows after a failure. While a retry runs, the button is dimmed, locked
 * and relabelled, so a second press can't start another.
 */
function FailedSearch({ locale, search }: { locale: LocaleCode; search: MentionSearch }) {
  const { colors } = useTheme();
  const { isRetrying, retry } = search;
  return (
    <View style={styles.failure}>
      <Note>{t(locale, 'library.common.loadFailed')}</Note>
      <Pressable
        accessibilityRole="button"
        accessibilityState={{ disabled: isRetrying, busy: isRetrying }}
        disabled={isRetrying}
        onPress={retry}
        style={[styles.retry, isRetrying && styles.busy]}
      >
        <Text style={[styles.primary, { color: colors.accentText }]}>
          {t(locale, isRetrying ? 'community.mention.searching' : 'common.retry')}
        </Text>
      </Pressable>
    </View>
  );
}

/** The screen reader reads a note as it comes, unless it is quiet. */
function Note({ quiet = false, children }: { quiet?: boolean; children: ReactNode }) {
  const { colors } = useTheme();
  return (
    <Text
      accessibilityLiveRegion={quiet ? 'none' : 'polite'}
      style={[styles.note, { color: colors.textMuted }]}
    >
      {children}
    </Text>
  );
}

const {
  scopeTabHeightMobilePx,
  scopeGapPx,
  scopeBarPaddingXPx,
  scopeBarPaddingYPx,
  listMaxHeightPx,
  rowArt,
} = MENTION_PICKER;
/**
 * Half of what a tab lacks in height to be a full touch target, added above and below. Rounding up
 * keeps the sum from falling short: if 13 were missing, each side would get 7, not 6.5.
 */
const TAB_REACH = Math.ceil((MIN_TOUCH_TARGET - scopeTabHeightMobilePx) / 2);
/**
 * Only upwards and downwards: the tabs stand side by side, and a wider reach would overlap the
 * neighbours.
 */
const TAB_SLOP = { top: TAB_REACH, bottom: TAB_REACH } as const;

/**
 * `overflow: 'hidden'` cuts the list off at the panel's rounded corners. The list grows with its
 * rows up to `maxHeight` and scrolls from there.
 */
const styles = StyleSheet.create({
  panel: { borderWidth: 1, borderRadius: Radius.lg, overflow: 'hidden' },
  tabs: {
    flexDirection: 'row',
    gap: scopeGapPx,
    paddingHorizontal: scopeBarPaddingXPx,
    paddingVertical: scopeBarPaddingYPx,
  },
  tab: {
    flex: 1,
    minWidth: 0,
    height: scopeTabHeightMobilePx,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: Radius.md,
  },
  tabLabel: { fontFamily: FontFamily.medium, fontSize: FontSize.small },
  list: { maxHeight: listMaxHeightPx },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: rowArt.gapPx,
    minHeight: MIN_TOUCH_TARGET,
    paddingHorizontal: scopeBarPaddingXPx,
    paddingVertical: Spacing.one,
  },
  words: { flex: 1, minWidth: 0 },
  primary: { fontFamily: FontFamily.medium, fontSize: FontSize.small },
  note: { ...Type.small, paddingHorizontal: scopeBarPaddingXPx, paddingVertical: Spacing.two },
  failure: { alignItems: 'flex-start' },
  retry: {
    minHeight: MIN_TOUCH_TARGET,
    justifyContent: 'center',
    paddingHorizontal: scopeBarPaddingXPx,
  },
  busy: { opacity: 0.5 },
});
