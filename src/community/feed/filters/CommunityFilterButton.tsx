/*
 * Draws the button for the feed's filters and the sheet behind it. The filters themselves are not
 * kept here: the controls show `state` as it was handed in, and a choice becomes visible when the
 * owner hands the new filters back. Each control names only the field it changes; that is laid
 * over `state`, normalised and passed to `onChange`. Which groups the sheet offers depends on
 * whether requests are enabled and shown, and on whether a staff member is looking.
 */
import { useEffect, useRef, useState, type Ref } from 'react';
import { ScrollView, StyleSheet, Text, useWindowDimensions, View } from 'react-native';

import { ChipFace, chipHitSlop } from '../../../chrome/controls/chips';
import { AppSwitch } from '../../../chrome/controls/tabsAndSwitch';
import { TuneIcon } from '../../../design/icons';
import { Pressable } from '../../../design/Pressable';
import { HAIRLINE } from '../../../design/sharedStyles';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing } from '../../../design/theme/tokens';
import { focusForScreenReader } from '../../../device/accessibility';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import {
  COMMUNITY_FEED_SORT_CHOICES,
  COMMUNITY_REQUEST_STATUS_FILTERS,
  COMMUNITY_WAITING_DAYS,
} from '../../model/records/vocabulary';
import {
  communityFeedFilterChips,
  communityFeedFilters,
  communityFilterLabelKey,
  communityRequestStatusFilterLabelKey,
  communitySortLabelKey,
  communityWaitingDaysLabel,
  DEFAULT_COMMUNITY_FEED_FILTERS,
  normalizeCommunityFeedFilters,
  type CommunityFeedFilters,
} from '../../model/rules/feedFilters';
import { COMMUNITY_STAFF_REQUEST_ONLY_LINKED_LABEL_KEY } from '../../model/rules/staffRequests';
import { CommunityTextButton } from '../../screen/buttons';
import { CommunitySheet } from '../../screen/CommunitySheet';
import { CheckList, GroupLabel, Segment } from './choices';

type Props = {
  locale: LocaleCode;
  /** As they apply. */
  state: CommunityFeedFilters;
  /**
   * Gets the complete, normalised filters each time, not just the field that was changed.
   */
  onChange: (filters: CommunityFeedFilters) => void;
  requestsEnabled: boolean;
  isStaff: boolean;
  disabled?: boolean;
  triggerRef?: Ref<View>;
};

/** Says how many filters apply and opens the sheet in which they are chosen. Each choice counts at once. */
export function CommunityFilterButton({ triggerRef, ...choice }: Props) {
  // `triggerRef` was taken out because it belongs to the button; the rest goes on to the sheet's
  // content as it is. `disabled` gets its default here and is handed on separately, since the
  // content requires it.
  const { locale, state, disabled = false } = choice;
  const [isOpen, setOpen] = useState(false);
  // The chips are the measure of what counts as a filter. The spoken label, the selected look and
  // the button that clears all follow this one number, so they cannot disagree: with two chips the
  // label ends in ', 2', with none it is the heading alone.
  const count = communityFeedFilterChips(state).length;
  const heading = t(locale, 'community.filter.heading');
  return (
    <>
      <Pressable
        ref={triggerRef}
        accessibilityRole="button"
        accessibilityLabel={count > 0 ? `${heading}, ${count}` : heading}
        accessibilityState={{ disabled }}
        disabled={disabled}
        hitSlop={chipHitSlop('md')}
        onPress={() => setOpen(true)}
        style={styles.trigger}
        testID="community-filter-trigger"
      >
        <ChipFace
          kind="assist"
          size="md"
          icon={TuneIcon}
          label={heading}
          count={count}
          selected={count > 0}
          testID="community-filter"
        />
      </Pressable>
      <CommunitySheet
        locale={locale}
        visible={isOpen}
        onClose={() => setOpen(false)}
        keyboard={false}
        header={{ kind: 'title', title: heading }}
        contentStyle={styles.sheet}
        testID="community-filter-sheet"
      >
        <FilterChoices {...choice} disabled={disabled} hasFilters={count > 0} />
      </CommunitySheet>
    </>
  );
}

function FilterChoices({
  locale,
  state,
  onChange,
  requestsEnabled,
  isStaff,
  disabled,
  hasFilters,
}: Omit<Props, 'triggerRef'> & { disabled: boolean; hasFilters: boolean }) {
  // The choices take up at most 70 percent of the window's height, 560 of 800 for instance, and
  // scroll within it. The button that clears all stands outside the scrolling part and stays in
  // reach.
  const { height } = useWindowDimensions();
  // Handed to the first list as its `checkedRef`. That list is drawn whatever the filters are, so
  // there is a place for the focus once the clearing button has gone.
  const shown = useRef<View>(null);
  // A count and not a flag, so that a second clearing changes the value again and the effect runs
  // once more.
  const [clearings, setClearings] = useState(0);
  // The button that clears all goes with the last filter, and the screen reader would be left nowhere.
  useEffect(() => {
    // At 0 nothing has been cleared yet, and opening the sheet must not move the focus.
    if (clearings > 0) focusForScreenReader(shown.current);
  }, [clearings]);

  // Single choices and the clearing of all both pass through here. A merged set can hold a pair
  // that the sheet does not offer, such as the sort `WANTED` after `show` has moved away from
  // requests, so nothing reaches `onChange` without being normalised.
  const change = (next: CommunityFeedFilters) =>
    onChange(normalizeCommunityFeedFilters(next, { requestsEnabled, isStaff }));
  // Lays the changed fields over the filters that apply now; `{ sort }` alone leaves `show`,
  // `status` and the others as they are.
  const choose = (choice: Partial<CommunityFeedFilters>) => change({ ...state, ...choice });
  // Both are needed: if `state` says `REQUESTS` while requests are not enabled, the status list,
  // the sort `WANTED` and the staff's choices all stay away.
  const showsRequests = requestsEnabled && state.show === 'REQUESTS';
  return (
    <>
      {hasFilters && (
        <View style={styles.clear}>
          <CommunityTextButton
            label={t(locale, 'community.filters.clearAll')}
            disabled={disabled}
            onPress={() => {
              // Hands over a copy, so that a receiver who sets a field does not change the shared
              // defaults.
              change({ ...DEFAULT_COMMUNITY_FEED_FILTERS });
              setClearings((count) => count + 1);
            }}
            testID="community-filter-clear"
          />
        </View>
      )}
      <ScrollView nestedScrollEnabled style={{ maxHeight: height * 0.7 }} testID="community-filter-scroll">
        <CheckList
          label={t(locale, 'community.filter.showLabel')}
          options={communityFeedFilters(requestsEnabled)}
          value={state.show}
          labelFor={(show) => t(locale, communityFilterLabelKey(show))}
          onSelect={(show) => choose({ show })}
          disabled={disabled}
          checkedRef={shown}
          testID="community-filter-show"
        />
        {showsRequests && (
          <>
            <Divider />
            <CheckList
              label={t(locale, 'community.filters.statusLabel')}
              options={COMMUNITY_REQUEST_STATUS_FILTERS}
              value={state.status}
              labelFor={(status) => t(locale, communityRequestStatusFilterLabelKey(status))}
              onSelect={(status) => choose({ status })}
              disabled={disabled}
              testID="community-filter-status"
            />
          </>
        )}
        <Divider />
        <Segment
          label={t(locale, 'community.filter.sortLabel')}
          options={COMMUNITY_FEED_SORT_CHOICES.filter((sort) => showsRequests || sort !== 'WANTED')}
          value={state.sort}
          labelFor={(sort) => t(locale, communitySortLabelKey(sort))}
          onSelect={(sort) => choose({ sort })}
          disabled={disabled}
          testID="community-sort"
        />
        {isStaff && showsRequests && (
          <StaffChoices locale={locale} state={state} choose={choose} disabled={disabled} />
        )}
      </ScrollView>
    </>
  );
}

/** What helps the team to find the requests that have to be answered. */
function StaffChoices({
  locale,
  state,
  choose,
  disabled,
}: {
  locale: LocaleCode;
  state: CommunityFeedFilters;
  /**
   * Takes only the fields that change; the parent adds the others and normalises the whole.
   */
  choose: (choice: Partial<CommunityFeedFilters>) => void;
  disabled: boolean;
}) {
  const { colors } = useTheme();
  // Used for the visible text and for the switch's spoken label, so that both say the same.
  const onlyLinked = t(locale, COMMUNITY_STAFF_REQUEST_ONLY_LINKED_LABEL_KEY);
  return (
    <View testID="community-filter-staff">
      <Divider />
      <GroupLabel>{t(locale, 'community.filters.staffLabel')}</GroupLabel>
      <Segment
        label={t(locale, 'community.staff.requests.ageLabel')}
        options={[null, ...COMMUNITY_WAITING_DAYS]}
        value={state.olderThanDays}
        labelFor={(days) => {
          // `null` is the first of the options and gets its label in the same way as the numbers,
          // so `communityWaitingDaysLabel` has to answer for it as well.
          const { key, params } = communityWaitingDaysLabel(days);
          return t(locale, key, params);
        }}
        onSelect={(olderThanDays) => choose({ olderThanDays })}
        disabled={disabled}
        testID="community-filter-waiting"
      />
      <View style={styles.linked}>
        <Text style={[styles.linkedLabel, { color: colors.text }]}>{onlyLinked}</Text>
        <AppSwitch
          value={state.linkedTitleOnly}
          disabled={disabled}
          onValueChange={(linkedTitleOnly) => choose({ linkedTitleOnly })}
          accessibilityLabel={onlyLinked}
          testID="community-filter-linked"
        />
      </View>
    </View>
  );
}

function Divider() {
  const { colors } = useTheme();
  return <View style={[styles.divider, { backgroundColor: colors.divider }]} />;
}

/**
 * Made once, when the module is loaded. What depends on the theme or the window, such as the
 * colours and the 70 percent height, is therefore added while drawing and does not belong here.
 */
const styles = StyleSheet.create({
  trigger: { alignSelf: 'center', borderRadius: Radius.full },
  sheet: { paddingHorizontal: Spacing.four },
  clear: { flexDirection: 'row', justifyContent: 'flex-end' },
  divider: { height: HAIRLINE, marginVertical: Spacing.two },
  linked: { flexDirection: 'row', alignItems: 'center', gap: Spacing.two, minHeight: MIN_TOUCH_TARGET },
  linkedLabel: { flex: 1, fontFamily: FontFamily.regular, fontSize: FontSize.sub },
});
