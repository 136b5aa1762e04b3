/*
 * Lets staff choose an outcome for a request, add what belongs to that outcome, and send it. All
 * that will be sent lives in one form held by `useLetter`, and each field changes it through
 * `change`. On every render the form is turned into a resolution, which both decides whether the
 * confirm button is enabled and is what gets sent. A change of outcome goes through `withOutcome`,
 * which drops the picks that no longer fit. The title and duplicate pickers keep only passing
 * state, such as the search text, to themselves.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';

import { errorMessage } from '../../core/errors';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Type } from '../../design/theme/tokens';
import { useLetter } from '../../forms/useLetter';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { searchCommunity } from '../model/client/reads';
import { resolveCommunityRequestAsStaff, type CommunityStaffResolveResult } from '../model/client/staffCalls';
import type { CommunitySearchHit } from '../model/records/findings';
import { COMMUNITY_STAFF_RESOLUTION_NOTE_MAX_LENGTH } from '../model/records/limits';
import { COMMUNITY_STAFF_RESOLUTION_STATES } from '../model/records/vocabulary';
import {
  COMMUNITY_RESOLVE_MAX_TITLES,
  communityResolutionNamesTitle,
  communityStaffNoteAfterOutcomeChange,
  communityStaffResolutionDefaultNoteKey,
  communityStaffResolutionStateLabelKey,
  communityStaffResolvedToast,
  isCommunityImdbTitleId,
  isCommunityStaffResolutionSubmittable,
  type CommunityStaffResolution,
} from '../model/rules/staffRequests';
import { CommunityTextButton } from '../screen/buttons';
import { StaffPickChip, STAFF_SEARCH_ROWS, StaffSearchRows, useStaffSearch } from './searchWhileTyping';
import { StaffField, StaffFieldLabel, StaffFormSheet, StaffRadios } from './staffForm';
import { StaffTitlePicker, type StaffTitlePick } from './StaffTitlePicker';

/**
 * The label is stored beside the id so that the chip can be shown without searching again.
 */
export type StaffDuplicatePick = { id: string; label: string };

type Form = {
  outcome: string | null;
  note: string;
  /** The note that came with the outcome, until somebody changes it. */
  defaultNote: string;
  /**
   * Kept as typed; spaces around it are removed only when it is checked or sent.
   */
  imdbText: string;
  titles: StaffTitlePick[];
  /**
   * Set only under the outcome `DUPLICATE`; any other outcome clears it.
   */
  olderRequest: StaffDuplicatePick | null;
};

const EMPTY: Form = {
  outcome: null,
  note: '',
  defaultNote: '',
  imdbText: '',
  titles: [],
  olderRequest: null,
};

/** Closes a request with an outcome, which everyone who asked is told. */
export function ResolveRequestSheet({
  locale,
  postId,
  onResolved,
  onClose,
}: {
  locale: LocaleCode;
  postId: string;
  onResolved: (result: CommunityStaffResolveResult) => void;
  onClose: () => void;
}) {
  const { colors } = useTheme();
  // The place contains the post's id, so what is written for one request doesn't turn up in the
  // sheet of another.
  const {
    words: form,
    change,
    discard,
    send,
    busy,
    error,
  } = useLetter({
    place: `resolve:${postId}`,
    start: EMPTY,
    isOpen: true,
    // `resolution` is declared further down. That works because this function reads it when
    // sending, not while the hook is being called.
    send: () => resolveCommunityRequestAsStaff(postId, resolution, { locale }),
    onSent: onResolved,
    sentText: t(locale, communityStaffResolvedToast(null).key),
    failureText: (failure) => errorMessage(failure, locale),
    warning: { namespace: 'CommunityStaff', message: 'the resolve failed' },
  });
  // Cancelling throws the words away before it closes, and is ignored while sending. Leaving by a
  // link closes without `discard`.
  const cancel = () => {
    if (busy) return;
    discard();
    onClose();
  };
  const { outcome, note, titles, olderRequest, imdbText } = form;
  const namesTitle = communityResolutionNamesTitle(outcome);
  const imdbId = imdbText.trim();
  // An empty field is fine, as the id is optional, so spaces alone raise no error. The field is
  // hidden under an outcome that names titles, and then leftover text isn't checked either.
  const isImdbIdWrong = !namesTitle && imdbId !== '' && !isCommunityImdbTitleId(imdbId);

  // Titles and the typed id exclude each other. Under an outcome that names titles, the ids go as
  // a list, empty if none is picked, and `imdbId` is null. Under others the list is null, and an
  // empty id becomes null as well.
  const resolution: CommunityStaffResolution = {
    state: outcome,
    note: note.trim(),
    duplicateOfPostId: olderRequest?.id ?? null,
    contentItemIds: namesTitle ? titles.map(({ publicId }) => publicId) : null,
    // An id typed under another outcome neither counts nor goes along.
    imdbId: namesTitle ? null : imdbId || null,
  };
  const isSubmittable = isCommunityStaffResolutionSubmittable(resolution);

  return (
    <StaffFormSheet
      locale={locale}
      visible
      onClose={cancel}
      onClosedByLink={() => {
        // While sending, the sheet stays even for a link, so that the result still has somewhere
        // to arrive.
        if (!busy) onClose();
      }}
      title={t(locale, 'community.staff.closeRequest')}
      error={error === null ? null : errorMessage(error, locale)}
      cancel={{ label: t(locale, 'common.cancel'), onPress: cancel, disabled: busy }}
      confirm={{
        label: t(locale, 'community.staff.closeRequest'),
        onPress: send,
        disabled: busy || !isSubmittable,
      }}
      testID="staff-resolve-sheet"
    >
      <StaffRadios
        label={t(locale, 'community.staff.resolve.stateLabel')}
        values={COMMUNITY_STAFF_RESOLUTION_STATES}
        labelOf={(state) => t(locale, communityStaffResolutionStateLabelKey(state))}
        chosen={outcome}
        onChoose={(state) => change(withOutcome(form, state, locale))}
        disabled={busy}
      />
      {namesTitle && (
        <Titles
          locale={locale}
          titles={titles}
          onChange={(next) => change({ titles: next })}
          disabled={busy}
        />
      )}
      {outcome === 'DUPLICATE' && (
        <OlderRequest
          locale={locale}
          postId={postId}
          value={olderRequest}
          onChange={(pick) => change({ olderRequest: pick })}
          disabled={busy}
        />
      )}
      {!namesTitle && (
        <View>
          <StaffField
            label={t(locale, 'community.staff.imdbIdLabel')}
            placeholder="tt0000000"
            value={imdbText}
            onChangeText={(text) => change({ imdbText: text })}
            autoCapitalize="none"
            autoCorrect={false}
            editable={!busy}
            invalid={isImdbIdWrong}
          />
          {isImdbIdWrong && (
            <Text accessibilityLiveRegion="polite" style={[Type.small, { color: colors.danger }]}>
              {t(locale, 'community.staff.imdbIdInvalid')}
            </Text>
          )}
        </View>
      )}
      <StaffField
        multiline
        label={t(locale, 'community.staff.resolve.noteLabel')}
        hint={t(locale, 'community.staff.resolve.noteHint')}
        value={note}
        onChangeText={(text) => change({ note: text })}
        maxLength={COMMUNITY_STAFF_RESOLUTION_NOTE_MAX_LENGTH}
        editable={!busy}
      />
    </StaffFormSheet>
  );
}

/** Keeps of the form what goes with the new outcome. */
function withOutcome(form: Form, outcome: string, locale: LocaleCode): Form {
  // The old default is passed along with the note, so that the rule can tell text that was merely
  // filled in from text that somebody wrote.
  const defaultNote = t(locale, communityStaffResolutionDefaultNoteKey(outcome));
  // Picks survive only where the new outcome uses them: titles stay between two outcomes that both
  // name titles, but going from `DUPLICATE` to another and back loses the older request.
  // `imdbText` is carried over untouched, so it is there again when its field returns.
  return {
    ...form,
    outcome,
    defaultNote,
    note: communityStaffNoteAfterOutcomeChange(form.note, form.defaultNote, defaultNote),
    olderRequest: outcome === 'DUPLICATE' ? form.olderRequest : null,
    titles: communityResolutionNamesTitle(outcome) ? form.titles : [],
  };
}

/**
 * Shows the picked titles as removable chips, followed by either a picker or a button that opens
 * one. At `COMMUNITY_RESOLVE_MAX_TITLES` neither is offered until a title is removed.
 */
function Titles({
  locale,
  titles,
  onChange,
  disabled,
}: {
  locale: LocaleCode;
  titles: StaffTitlePick[];
  /**
   * Gets the whole new list, not just the title added or removed.
   */
  onChange: (titles: StaffTitlePick[]) => void;
  disabled: boolean;
}) {
  const [wantsMore, setWantsMore] = useState(false);
  // With no title yet the picker is open without being asked for. After the first pick it gives
  // way to the button.
  const isPicking = wantsMore || titles.length === 0;
  // Closes the picker even when nothing was picked. A title whose `publicId` is already in the
  // list is not added twice, which also keeps the chips' keys unique. The picker is keyed by the
  // number of titles, so a longer or shorter list starts it afresh.
  const add = (pick: StaffTitlePick | null) => {
    setWantsMore(false);
    if (pick && !titles.some(({ publicId }) => publicId === pick.publicId)) onChange([...titles, pick]);
  };
  return (
    <>
      {titles.map((title) => (
        <StaffPickChip
          key={title.publicId}
          label={title.label}
          action={t(locale, 'common.remove')}
          onPress={() => onChange(titles.filter((other) => other !== title))}
          disabled={disabled}
        />
      ))}
      {titles.length < COMMUNITY_RESOLVE_MAX_TITLES &&
        (isPicking ? (
          <StaffTitlePicker
            key={titles.length}
            locale={locale}
            value={null}
            onChange={add}
            disabled={disabled}
          />
        ) : (
          <CommunityTextButton
            label={t(locale, 'community.staff.resolve.addTitle')}
            onPress={() => setWantsMore(true)}
            disabled={disabled}
          />
        ))}
    </>
  );
}

/** Finds the request that this one repeats. */
function OlderRequest({
  locale,
  postId,
  value,
  onChange,
  disabled,
}: {
  locale: LocaleCode;
  postId: string;
  value: StaffDuplicatePick | null;
  onChange: (pick: StaffDuplicatePick | null) => void;
  disabled: boolean;
}) {
  // Stays here and out of the form, so typing a search doesn't alter what would be sent.
  const [text, setText] = useState('');
  // A picked request empties the query and so rests the search. The text itself is kept, so
  // pressing Change brings back the field with the same words.
  const query = value ? '' : text.trim();
  const read = useStaffSearch(
    query || null,
    locale,
    async (q, signal) => {
      // The limit applies before this request is taken out, so if it is among the hits, one row
      // fewer is shown.
      const { hits } = await searchCommunity(
        { q, type: 'POST', size: STAFF_SEARCH_ROWS },
        { locale, signal },
      );
      // A request can't be picked as a duplicate of itself.
      return hits.filter(({ id }) => id !== postId);
    },
    'the duplicate search failed',
  );
  const label = t(locale, 'community.staff.resolve.duplicateLabel');
  // `||` also passes over blank text: a title of two spaces trims to nothing, and the snippet is
  // tried next.
  const labelOf = ({ title, snippet }: CommunitySearchHit) =>
    title?.trim() || snippet?.trim() || t(locale, 'community.search.untitled');

  // A pick replaces the search field altogether; clearing it with null is the way back.
  if (value) {
    return (
      <View>
        <StaffFieldLabel>{label}</StaffFieldLabel>
        <StaffPickChip
          label={value.label}
          action={t(locale, 'community.staff.change')}
          onPress={() => onChange(null)}
          disabled={disabled}
        />
      </View>
    );
  }
  // Rows appear only for a non-blank query, so an untouched field doesn't claim that nothing was
  // found. The label is worked out once, at the pick, and stored with the id.
  return (
    <View>
      <StaffField
        label={label}
        placeholder={t(locale, 'community.staff.resolve.duplicateSearch')}
        value={text}
        onChangeText={setText}
        editable={!disabled}
      />
      {query !== '' && (
        <StaffSearchRows
          read={read}
          none={t(locale, 'community.staff.resolve.duplicateNone')}
          rowKey={({ id }) => id}
          labelOf={labelOf}
          onPick={(hit) => onChange({ id: hit.id, label: labelOf(hit) })}
        />
      )}
    </View>
  );
}
