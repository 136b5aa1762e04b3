import { useImperativeHandle, useLayoutEffect, useRef, useState, type ReactNode, type Ref } from 'react';
import type { TextInput as PlatformTextInput, TextInputProps } from 'react-native';

import { TextInput } from '../../../design/textInput';
import { useTheme } from '../../../design/theme/ThemeProvider';
import { styledFieldText } from '../../../device/textField';
import type { LocaleCode } from '../../../i18n/locales';
import { COMMUNITY_MENTION_MIN_QUERY_CHARS } from '../../model/records/limits';
import {
  COMMUNITY_MENTION_SCOPES,
  findMentionFragment,
  insertMentionText,
  isCommunityMentionScopeOffered,
  type CommunityMentionScope,
} from '../../model/rules/mentionPicker';
import { communityMentionRanges, type CommunityMentionChip } from '../../model/rules/mentions';
import { settleMentionEdit } from './fieldEdit';
import { MentionPicker } from './MentionPicker';
import { communityMentionRuns } from './mentionRuns';
import type { MentionPickerRow } from './pickerRows';
import { useMentionSearch } from './useMentionSearch';

export type CommunityMentionFieldProps = Omit<
  TextInputProps,
  'value' | 'onChangeText' | 'selection' | 'onSelectionChange' | 'children'
> & {
  locale: LocaleCode;
  value: string;
  onValueChange: (value: string) => void;
  /** What the mentions in the text point to; whoever sends the text makes links of them. */
  chips: CommunityMentionChip[];
  onChipsChange: (chips: CommunityMentionChip[]) => void;
  /** New accounts can't mention members. */
  belowFloor?: boolean;
  /** What can be mentioned here; without it, everything. */
  scopes?: readonly CommunityMentionScope[];
  inputRef?: Ref<PlatformTextInput>;
  /** Each new key moves the caret behind the text. */
  caretAtEndKey?: string | null;
};

/** An at sign and the letters after it, for which something is looked up. */
type Fragment = { start: number; caret: number; query: string };

/**
 * A text field in which an at sign offers titles, members and collections. The picker comes apart from the field, for
 * the screen to place.
 */
export function useCommunityMentionField({
  locale,
  value,
  onValueChange,
  chips,
  onChipsChange,
  belowFloor = false,
  scopes,
  inputRef,
  caretAtEndKey = null,
  ...passedOn
}: CommunityMentionFieldProps): { field: ReactNode; picker: ReactNode } {
  const { colors } = useTheme();
  const [lastFragment, setFragment] = useState<Fragment | null>(null);
  // Whoever owns the text may have emptied it meanwhile.
  const fragment =
    lastFragment && value.startsWith(`@${lastFragment.query}`, lastFragment.start) ? lastFragment : null;
  const [chosenScope, setChosenScope] = useState<CommunityMentionScope | null>(null);
  const [pickedMembers, setPickedMembers] = useState<readonly string[]>([]);
  /** Where the caret has to go; the field moves it once. */
  const [pendingCaret, setPendingCaret] = useState<{ start: number; end: number } | null>(null);
  const moveCaret = (to: number) => setPendingCaret({ start: to, end: to });

  const [lastCaretKey, setLastCaretKey] = useState<string | null>(null);
  if (caretAtEndKey !== null && caretAtEndKey !== lastCaretKey) {
    setLastCaretKey(caretAtEndKey);
    moveCaret(value.length);
  }

  const field = useRef<PlatformTextInput>(null);
  useImperativeHandle(inputRef, () => field.current as PlatformTextInput);
  // Letters can follow each other faster than the field is drawn.
  const latest = useRef(value);
  useLayoutEffect(() => {
    latest.current = value;
  }, [value]);

  const query = fragment?.query.trim() ?? '';
  const isSearchable = query.length >= COMMUNITY_MENTION_MIN_QUERY_CHARS;
  const search = useMentionSearch(isSearchable ? query : null, locale);

  const lookAt = (text: string, caret: number, itsChips: readonly CommunityMentionChip[] = chips) => {
    const found = findMentionFragment(text.slice(0, caret));
    // Whatever was picked is not looked up again together with the words that follow it.
    const isPicked =
      communityMentionRanges(text, itsChips).some(({ start }) => start === found?.start) ||
      pickedMembers.some((member) => found && text.startsWith(`${member} `, found.start));
    setFragment(found && !isPicked ? { ...found, caret } : null);
  };

  const change = (typed: string) => {
    const settled = settleMentionEdit(latest.current, typed, chips);
    latest.current = settled.value;
    onValueChange(settled.value);
    if (settled.chips.length !== chips.length) onChipsChange([...settled.chips]);
    if (settled.corrected) moveCaret(settled.caret);
    lookAt(settled.value, settled.caret, settled.chips);
  };

  const pick = ({ scope, targetId, insert, alreadyAvailable, primary }: MentionPickerRow) => {
    if (!fragment) return;
    const { value: text, caret } = insertMentionText(value, fragment.start, fragment.caret, insert);
    latest.current = text;
    onValueChange(text);
    if (scope === 'PEOPLE') {
      setPickedMembers([...pickedMembers, insert]);
    } else {
      const available = alreadyAvailable && { alreadyAvailable: true as const, title: primary };
      onChipsChange([...chips, { scope, targetId, rawText: insert, ...available }]);
    }
    moveCaret(caret);
    setFragment(null);
    search.forget();
    // A browser gives the focus to whatever is pressed.
    field.current?.focus();
  };

  const ranges = communityMentionRanges(value, chips);
  const runColors = { text: colors.text, accent: colors.accent, muted: colors.textMuted };
  const shown =
    ranges.length > 0 ? styledFieldText(value, communityMentionRuns(value, ranges, runColors)) : { value };

  const input = (
    <TextInput
      {...passedOn}
      {...shown}
      ref={field}
      selection={pendingCaret ?? undefined}
      onChangeText={change}
      onSelectionChange={({ nativeEvent: { selection } }) => {
        setPendingCaret(null);
        lookAt(latest.current, selection.end);
      }}
    />
  );
  const picker = fragment && (
    <MentionPicker
      locale={locale}
      search={search}
      isSearchable={isSearchable}
      scopes={COMMUNITY_MENTION_SCOPES.filter((scope) =>
        isCommunityMentionScopeOffered(scope, scopes, belowFloor),
      )}
      chosenScope={chosenScope}
      onChooseScope={setChosenScope}
      belowFloor={belowFloor}
      onPick={pick}
    />
  );
  return { field: input, picker };
}

/** The field with its picker below it. */
export function CommunityMentionInput({
  ref,
  ...field
}: Omit<CommunityMentionFieldProps, 'inputRef'> & { ref?: Ref<PlatformTextInput> }) {
  const { field: input, picker } = useCommunityMentionField({ ...field, inputRef: ref });
  return (
    <>
      {input}
      {picker}
    </>
  );
}
