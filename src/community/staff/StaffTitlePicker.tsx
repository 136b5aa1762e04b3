/*
 * A controlled picker: the parent holds the pick, while only the typed text lives here. Without a
 * pick it shows a search field, and once enough is typed, matching titles and episodes are listed
 * below it. Pressing a row hands the parent an id with a finished label. The parent then passes
 * that pick back, and a chip takes the place of the field until it is given up with null.
 */
import { useState } from 'react';
import { View } from 'react-native';

import type { CatalogRef } from '../../core/catalogRefs';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { fetchCommunityMentions } from '../model/client/reads';
import type { CommunityMentionTitle } from '../model/records/findings';
import { COMMUNITY_MENTION_MIN_QUERY_CHARS } from '../model/records/limits';
import { COMMUNITY_MENTION_EPISODE_TYPE, communityMentionEpisodeLabel } from '../model/rules/mentionPicker';
import { StaffPickChip, STAFF_SEARCH_ROWS, StaffSearchRows, useStaffSearch } from './searchWhileTyping';
import { StaffField } from './staffForm';

export type StaffTitlePick = { publicId: CatalogRef; label: string };

/** Finds a title or an episode of the catalogue. */
export function StaffTitlePicker({
  locale,
  value,
  onChange,
  disabled,
}: {
  locale: LocaleCode;
  value: StaffTitlePick | null;
  onChange: (pick: StaffTitlePick | null) => void;
  disabled: boolean;
}) {
  const [text, setText] = useState('');
  const query = text.trim();
  // The trimmed length counts, so spaces alone never search. A pick also turns the search off,
  // because the hook below still runs while the chip is shown.
  const isSearching = value === null && query.length >= COMMUNITY_MENTION_MIN_QUERY_CHARS;
  const read = useStaffSearch(
    isSearching ? query : null,
    locale,
    async (asked, signal) =>
      (await fetchCommunityMentions(asked, STAFF_SEARCH_ROWS, { locale, signal })).titles,
    'the title search failed',
  );

  // This return has to stay below the hooks, which React needs in the same order on each render.
  // Picking does not clear the typed text, so giving the pick up brings the field back with it.
  if (value) {
    return (
      <StaffPickChip
        label={value.label}
        action={t(locale, 'community.staff.change')}
        onPress={() => onChange(null)}
        disabled={disabled}
      />
    );
  }
  return (
    <View>
      <StaffField
        label={t(locale, 'community.staff.titleLabel')}
        placeholder={t(locale, 'community.staff.titleSearch')}
        value={text}
        onChangeText={setText}
        editable={!disabled}
      />
      {isSearching && (
        <StaffSearchRows
          read={read}
          none={t(locale, 'community.staff.titleNone')}
          rowKey={({ publicId }) => publicId}
          labelOf={staffTitlePickLabel}
          onPick={(row) => onChange({ publicId: row.publicId, label: staffTitlePickLabel(row) })}
        />
      )}
    </View>
  );
}

export function staffTitlePickLabel(row: CommunityMentionTitle): string {
  if (row.type === COMMUNITY_MENTION_EPISODE_TYPE) return communityMentionEpisodeLabel(row);
  // A missing year leaves the bare title: "Dune" with 2021 gives "Dune (2021)", without a year
  // just "Dune".
  return row.year ? `${row.title} (${row.year})` : row.title;
}
