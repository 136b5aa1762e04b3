/*
 * Lets somebody search titles and gather them for a collection. The host owns the staged and
 * removed lists: a press builds a new list, hands it over through a callback, and shows only once
 * the host passes it back. The search hook supplies the hits, choiceOf works out from the three
 * lists what a press on a hit does, and the tray below shows the same lists with the same
 * handlers. Kept here are just the names of picked titles and the last known floor.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import type { CatalogRef } from '../../core/catalogRefs';
import { CheckIcon, MinusIcon, PlusIcon } from '../../design/icons';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { CatalogSuggestion } from '../../titles/discovery/discoveryTypes';
import { MAX_STAGED_TITLES } from '../limits';
import { isStagingFull, stageTitle, unstageTitle } from '../staging';
import { PickerTray } from './PickerTray';
import { SearchField } from '../../forms/SearchField';
import { TitleHitRow } from './TitleHitRow';
import { useTitleSearch, type TitleHit } from './titleSearch';

/**
 * Limits what can be typed; the search hook cuts the trimmed text to a limit of its own.
 */
const SEARCH_MAX = 100;
/**
 * Made once, so that renders without the prop share one empty list instead of building a new one.
 */
const NONE: readonly CatalogRef[] = [];
const NO_REMOVALS: ReadonlySet<CatalogRef> = new Set();

type PickerProps = {
  locale: LocaleCode;
  /** Picked here, in this order. */
  staged: readonly CatalogRef[];
  /**
   * Gets the whole new list, not only the title that changed.
   */
  onStagedChange: (staged: CatalogRef[]) => void;
  /** What the collection holds already. */
  held?: readonly CatalogRef[];
  /** Those of them that are to go. */
  removed?: ReadonlySet<CatalogRef>;
  /** Without it, what the collection holds can't be taken out here. */
  onRemovedChange?: (removed: Set<CatalogRef>) => void;
  /**
   * These names win over the ones remembered from picks; a title with neither shows its bare ref.
   */
  labels?: ReadonlyMap<CatalogRef, string>;
  /** Hears of a title before the staged list changes. */
  onSuggestionPicked?: (suggestion: CatalogSuggestion) => void;
  /** What the line above the tray counts. */
  size?: number;
  /**
   * Blocks the search field, the found rows and the tray's controls together.
   */
  disabled?: boolean;
  /** The fewest titles of a public collection; null while nobody knows. Left out, the last one given stays. */
  publicFloor?: number | null;
  /**
   * Changes only the wording of the count line here.
   */
  isPublic?: boolean;
  /** Only the search field stays in place; the rest scrolls in what room there is. */
  scrollsItsBody?: boolean;
};

/** Searches titles for a collection and gathers them, for its host to save. */
export function CollectionTitlePicker({
  locale,
  staged,
  onStagedChange,
  held = NONE,
  removed = NO_REMOVALS,
  onRemovedChange,
  labels,
  onSuggestionPicked,
  size = staged.length,
  disabled = false,
  publicFloor,
  isPublic = false,
  scrollsItsBody = false,
}: PickerProps) {
  const { colors } = useTheme();
  const search = useTitleSearch(locale);
  // A staged ref carries no title, and its hit is gone with the next search, so the name is kept
  // for the tray. It is lost on unmount; after that only `labels` can supply it.
  const [pickedNames, setPickedNames] = useState<ReadonlyMap<CatalogRef, string>>(new Map());
  const [floor, setFloor] = useState(publicFloor ?? null);
  // Set while rendering, so React renders again at once with the new floor; the comparison keeps
  // that from looping. With 5, then undefined, then null, the floor goes 5, 5, null.
  if (publicFloor !== undefined && publicFloor !== floor) setFloor(publicFloor);

  // What stays of the old titles after the save: 12 held with 3 marked count as 9. Never below
  // zero, even if more are marked than held.
  const heldCount = Math.max(0, held.length - removed.size);
  const isFull = isStagingFull(staged, heldCount);

  // The host hears of the suggestion first, so it can know the title by the time its ref turns up
  // in the list. The staged list is copied because it belongs to the host and is read-only here.
  const pick = ({ publicId, title, suggestion }: TitleHit) => {
    setPickedNames(new Map(pickedNames).set(publicId, title));
    onSuggestionPicked?.(suggestion);
    onStagedChange(stageTitle([...staged], publicId, heldCount));
  };
  const unstage = (ref: CatalogRef) => onStagedChange(unstageTitle([...staged], ref));
  // Undefined when the host takes no removals; found rows then can't be pressed for a held title,
  // and the tray leaves out its cross.
  const mark = onRemovedChange && ((ref: CatalogRef) => onRemovedChange(new Set(removed).add(ref)));
  const restore = (ref: CatalogRef) =>
    onRemovedChange?.(new Set([...removed].filter((other) => other !== ref)));

  /** What a press on a found title does, and how its row shows that. */
  const choiceOf = (hit: TitleHit) => {
    const ref = hit.publicId;
    // Must come before the check of `held`: a marked title is normally in both, and would
    // otherwise show as in and be marked again instead of restored.
    if (removed.has(ref)) return { state: 'leaving', act: () => restore(ref), hint: 'restore' } as const;
    if (held.includes(ref)) return { state: 'in', act: mark && (() => mark(ref)), hint: 'remove' } as const;
    if (staged.includes(ref)) return { state: 'in', act: () => unstage(ref), hint: 'remove' } as const;
    // Reached only by a title that is in none of the three lists, so a press can't stage one
    // twice.
    return { state: 'out', act: () => pick(hit), hint: 'add' } as const;
  };

  // A polite live region has screen readers announce the text when it changes, without cutting off
  // what they are saying.
  const note = (text: string, color = colors.textSecondary) => (
    <Text accessibilityLiveRegion="polite" style={[Type.small, { color }]}>
      {text}
    </Text>
  );
  const picker = (key: string) => t(locale, `library.collections.picker.${key}`);
  const { hits } = search;
  // Built once for both layouts below. A degraded search shows neither hits nor the line for no
  // matches, since a failure doesn't prove that nothing exists; while an answer is pending, only
  // the searching line stands there.
  const body = (
    <>
      {search.degraded && note(picker('degraded'), colors.warning)}
      {isFull &&
        note(t(locale, 'library.collections.picker.full', { max: MAX_STAGED_TITLES }), colors.warning)}
      {search.searchable && search.pending && note(picker('searching'))}
      {search.searchable &&
        !search.pending &&
        !search.degraded &&
        hits.length === 0 &&
        note(picker('noMatches'))}
      {search.searchable && !search.degraded && hits.length > 0 && (
        <View>
          {hits.map((hit, index) => {
            // When staging is full, only titles that are out get disabled, so a staged one can
            // still be pressed to make room.
            const { state, act, hint } = choiceOf(hit);
            return (
              <TitleHitRow
                key={hit.publicId}
                hit={hit}
                meta={hit.year === null ? null : String(hit.year)}
                trailing={<StateDisc state={state} />}
                onPress={act}
                disabled={disabled || (state === 'out' && isFull)}
                selected={state === 'in'}
                accessibilityHint={act && picker(hint)}
                last={index === hits.length - 1}
              />
            );
          })}
        </View>
      )}
      <Text style={[Type.smallSemibold, { color: colors.text }]}>
        {countLine(locale, size, isPublic, floor)}
      </Text>
      <PickerTray
        locale={locale}
        held={held}
        removed={removed}
        staged={staged}
        nameOf={(ref) => labels?.get(ref) ?? pickedNames.get(ref) ?? ref}
        disabled={disabled}
        onUnstage={unstage}
        onMark={mark}
        onRestore={restore}
      />
    </>
  );

  // The outer view has to be allowed to shrink, which React Native views don't do by default, or
  // the scrolling part would get no limited height. Taps are handled while the keyboard is open,
  // so one tap on a hit picks it instead of just closing the keyboard.
  return (
    <View style={[styles.picker, scrollsItsBody && styles.shrinks]}>
      <Text style={[Type.smallSemibold, { color: colors.text }]}>{picker('search')}</Text>
      <SearchField
        label={picker('searchPlaceholder')}
        value={search.query}
        onChangeText={search.setQuery}
        maxLength={SEARCH_MAX}
        editable={!disabled}
      />
      {scrollsItsBody ? (
        <ScrollView
          keyboardShouldPersistTaps="handled"
          style={styles.shrinks}
          contentContainerStyle={styles.picker}
        >
          {body}
        </ScrollView>
      ) : (
        body
      )}
    </View>
  );
}

/**
 * Public goes first, even with a known floor. Otherwise 3 titles with a floor of 5 read as 3 of 5
 * required, and with a null floor as 3 of the staging maximum. A floor of 0 counts as known.
 */
function countLine(locale: LocaleCode, count: number, isPublic: boolean, floor: number | null): string {
  if (isPublic) return t(locale, 'library.collections.pickerHintHeld', { count });
  if (floor !== null) return t(locale, 'library.collections.titlesSelected', { count, required: floor });
  return t(locale, 'library.collections.picker.selected', { count, max: MAX_STAGED_TITLES });
}

/**
 * Only a picture of the state: the press belongs to the row around it. A new state needs its entry
 * in `looks`, or the lookup fails the type check.
 */
function StateDisc({ state }: { state: 'in' | 'out' | 'leaving' }) {
  const { colors } = useTheme();
  const looks = {
    in: { Glyph: CheckIcon, ink: colors.background, edge: colors.success, fill: colors.success },
    out: { Glyph: PlusIcon, ink: colors.text, edge: colors.border, fill: undefined },
    leaving: { Glyph: MinusIcon, ink: colors.danger, edge: colors.danger, fill: undefined },
  };
  const { Glyph, ink, edge, fill } = looks[state];
  return (
    <View style={[styles.disc, { borderColor: edge, backgroundColor: fill }]}>
      <Glyph size={18} color={ink} />
    </View>
  );
}

/**
 * `picker` serves the outer view and the scrolled content, so the gaps are equal in both layouts.
 * The disc is round because its radius is half its side.
 */
const styles = StyleSheet.create({
  picker: { gap: Spacing.two },
  shrinks: { flexShrink: 1 },
  disc: {
    width: 32,
    height: 32,
    borderRadius: 16,
    borderWidth: 1,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
