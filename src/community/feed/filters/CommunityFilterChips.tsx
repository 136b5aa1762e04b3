import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { CHIP_GAP, ChipFace, chipHitSlop } from '../../../chrome/controls/chips';
import { Pressable } from '../../../design/Pressable';
import { Radius, Spacing } from '../../../design/theme/tokens';
import { focusForScreenReader } from '../../../device/accessibility';
import type { LocaleCode } from '../../../i18n/locales';
import { t } from '../../../i18n/translate';
import {
  clearCommunityFeedFilter,
  communityFeedFilterChips,
  DEFAULT_COMMUNITY_FEED_FILTERS,
  type CommunityFeedFilters,
} from '../../model/rules/feedFilters';
import { CommunityTextButton } from '../../screen/buttons';

type Field = keyof CommunityFeedFilters;

/** Names the filters that apply; a press takes one away. */
export function CommunityFilterChips({
  locale,
  state,
  onChange,
  onEmptied,
  disabled = false,
}: {
  locale: LocaleCode;
  /** As they apply. */
  state: CommunityFeedFilters;
  onChange: (filters: CommunityFeedFilters) => void;
  /** The last one has gone, and the screen reader's place with it. */
  onEmptied?: () => void;
  disabled?: boolean;
}) {
  const drawn = useRef(new Map<Field, View>());
  const nextFocus = useRef<Field | null>(null);
  // The neighbour may only come with the answer to the new filters.
  useEffect(() => {
    const chip = nextFocus.current && drawn.current.get(nextFocus.current);
    if (!chip) return;
    nextFocus.current = null;
    focusForScreenReader(chip);
  });

  const chips = communityFeedFilterChips(state);
  if (chips.length === 0) return null;

  const remove = (field: Field, place: number) => {
    const next = clearCommunityFeedFilter(state, field);
    const left = communityFeedFilterChips(next);
    onChange(next);
    const neighbour = left[Math.min(place, left.length - 1)];
    if (neighbour) nextFocus.current = neighbour.field;
    else onEmptied?.();
  };
  return (
    <View style={styles.row} testID="community-filter-chips">
      {chips.map(({ field, labelKey, params }, place) => {
        const label = t(locale, labelKey, params);
        return (
          <Pressable
            key={field}
            ref={(chip) => {
              if (chip) drawn.current.set(field, chip);
              return () => void drawn.current.delete(field);
            }}
            accessibilityRole="button"
            accessibilityLabel={t(locale, 'community.filters.remove', { label })}
            accessibilityState={{ disabled }}
            disabled={disabled}
            hitSlop={chipHitSlop('sm')}
            onPress={() => remove(field, place)}
            style={styles.chip}
            testID={`community-filter-chip-${field}`}
          >
            <ChipFace kind="active" size="sm" label={label} testID={`community-filter-chip-${field}-face`} />
          </Pressable>
        );
      })}
      <CommunityTextButton
        label={t(locale, 'community.filters.clearAll')}
        disabled={disabled}
        onPress={() => {
          onChange({ ...DEFAULT_COMMUNITY_FEED_FILTERS });
          onEmptied?.();
        }}
        testID="community-filter-chips-clear"
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: CHIP_GAP,
    paddingHorizontal: Spacing.three,
    paddingBottom: Spacing.two,
  },
  chip: { borderRadius: Radius.full },
});
