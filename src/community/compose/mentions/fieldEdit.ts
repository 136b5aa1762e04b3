import {
  applyMentionEdit,
  communityMentionRanges,
  expandMentionSelection,
  type CommunityMentionChip,
  type CommunityMentionRange,
} from '../../model/rules/mentions';

type Edit = { start: number; end: number; text: string };

export type SettledEdit = {
  value: string;
  caret: number;
  chips: readonly CommunityMentionChip[];
  /** The text is not what the field shows now. */
  corrected: boolean;
};

/** A field only tells its new text. A mention that the edit cut into goes as a whole. */
export function settleMentionEdit(
  before: string,
  typed: string,
  chips: readonly CommunityMentionChip[],
): SettledEdit {
  const ranges = communityMentionRanges(before, chips);
  const edit = besideMentions(editBetween(before, typed), before, typed, ranges);
  const whole = expandMentionSelection(ranges, edit.start, edit.end, 'replace');
  if (!whole.changed) return { value: typed, caret: edit.start + edit.text.length, chips, corrected: false };
  return { ...applyMentionEdit(before, chips, whole.start, whole.end, edit.text), corrected: true };
}

function editBetween(before: string, after: string): Edit {
  const shorter = Math.min(before.length, after.length);
  let start = 0;
  while (start < shorter && before[start] === after[start]) start += 1;
  let kept = 0;
  while (kept < shorter - start && before.at(-1 - kept) === after.at(-1 - kept)) kept += 1;
  return { start, end: before.length - kept, text: after.slice(start, after.length - kept) };
}

/**
 * Where equal characters stand in a row, the same new text comes from an edit at each of them: "@" before "@Alien" may
 * just as well have been typed after the first "@". Of these edits, the nearest that leaves all mentions alone is meant.
 */
function besideMentions(
  edit: Edit,
  before: string,
  after: string,
  ranges: readonly CommunityMentionRange[],
): Edit {
  const touches = ({ start, end }: Edit) => expandMentionSelection(ranges, start, end, 'replace').changed;
  const isPure = edit.text === '' || edit.start === edit.end;
  if (!isPure || !touches(edit)) return edit;

  const length = Math.abs(after.length - before.length);
  const longer = after.length > before.length ? after : before;
  for (let start = edit.start - 1; start >= 0 && longer[start] === longer[start + length]; start -= 1) {
    const moved =
      longer === after
        ? { start, end: start, text: after.slice(start, start + length) }
        : { start, end: start + length, text: '' };
    if (!touches(moved)) return moved;
  }
  return edit;
}
