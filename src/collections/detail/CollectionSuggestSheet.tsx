import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, Text, View, type TextInput } from 'react-native';

import { AppSheet } from '../../chrome/sheets/AppSheet';
import type { CatalogRef } from '../../core/catalogRefs';
import { ApiError, errorMessage, isAbortError } from '../../core/errors';
import { logger } from '../../core/logger';
import { CHROME_TEXT } from '../../design/chromeText';
import { CheckIcon } from '../../design/icons';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Radius, Spacing, Type } from '../../design/theme/tokens';
import { announce } from '../../device/accessibility';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { libraryWriteMessage } from '../../titles/marks/libraryApi';
import { suggestTitleForCollection } from '../collectionsApi';
import { SearchField } from '../../forms/SearchField';
import { TitleHitRow } from '../picker/TitleHitRow';
import { titleHitMeta, useTitleSearch, type TitleHit } from '../picker/titleSearch';
import { useSheetToast } from '../sheetToast';
import { useIsLowWindow } from '../steps/lowWindow';

const SEARCH_MAX = 100;

type HitState = 'member' | 'sent' | 'busy' | 'idle';

/** What happened in this sheet since it was last opened. */
type Opening = {
  sent: ReadonlySet<CatalogRef>;
  busy: ReadonlySet<CatalogRef>;
  /** The backend takes no more suggestions for now. */
  limit: string | null;
};

const FRESH: Opening = { sent: new Set(), busy: new Set(), limit: null };

/** A visitor looks for titles that the collection lacks, and suggests each to its owner with one press. */
export function CollectionSuggestSheet({
  locale,
  collectionId,
  visible,
  memberIds,
  onClose,
}: {
  locale: LocaleCode;
  collectionId: string;
  visible: boolean;
  /** The titles that the page has loaded. */
  memberIds: readonly CatalogRef[];
  onClose: () => void;
}) {
  const { colors } = useTheme();
  const toast = useSheetToast();
  const search = useTitleSearch(locale);
  const field = useRef<TextInput>(null);
  const [{ sent, busy, limit }, setOpening] = useState(FRESH);
  /** Known at once, where the state is only seen by the next drawing. A closed sheet starts a new one. */
  const underWay = useRef(new Set<CatalogRef>());
  /** Titles of those that failed since the sheet closed: one toast takes the place of the last. */
  const failedLate = useRef<string[]>([]);

  const close = () => {
    underWay.current = new Set();
    failedLate.current = [];
    setOpening(FRESH);
    search.setQuery('');
    onClose();
  };

  const stateOf = (ref: CatalogRef): HitState => {
    if (memberIds.includes(ref)) return 'member';
    if (sent.has(ref)) return 'sent';
    return busy.has(ref) ? 'busy' : 'idle';
  };

  /** The sheet has closed since, and may be open once more: there, nothing else tells of it. */
  const tellLateFailure = (error: unknown, { title }: TitleHit) => {
    if (isAbortError(error)) return;
    if (error instanceof ApiError && error.errorCode === 'SUGGESTION_ALREADY_EXISTS') return;
    logger.warn('CollectionSuggestSheet', 'suggestion failed', error);
    failedLate.current.push(title);
    const told = { words: failedLate.current.join(', '), reason: libraryWriteMessage(error, locale) };
    toast.show(t(locale, 'common.notSent', told), { tone: 'error' });
  };

  const send = async (hit: TitleHit) => {
    const ref = hit.publicId;
    const opening = underWay.current;
    if (opening.has(ref) || limit !== null || stateOf(ref) !== 'idle') return;
    opening.add(ref);
    failedLate.current = failedLate.current.filter((title) => title !== hit.title);
    setOpening((now) => ({ ...now, busy: new Set(now.busy).add(ref) }));
    const settle = (change: (now: Opening) => Partial<Opening> = () => ({})) => {
      opening.delete(ref);
      setOpening((now) => ({ ...now, busy: without(now.busy, ref), ...change(now) }));
    };
    const markSent = () => settle((now) => ({ sent: new Set(now.sent).add(ref) }));
    try {
      await suggestTitleForCollection(collectionId, ref);
      if (opening !== underWay.current) return;
      markSent();
      toast.show(t(locale, 'library.collections.suggested'), { tone: 'success' });
    } catch (error) {
      if (opening !== underWay.current) return tellLateFailure(error, hit);
      const refusal = error instanceof ApiError ? error : null;
      const said = errorMessage(error, locale);
      if (isAbortError(error) || refusal?.isUnauthorized) return settle();
      if (refusal?.errorCode === 'SUGGESTION_ALREADY_EXISTS') {
        markSent();
        toast.show(said);
      } else if (refusal?.isRateLimited || refusal?.errorCode === 'SUGGESTIONS_DAILY_LIMIT_REACHED') {
        settle(() => ({ limit: said }));
        announce(said);
      } else {
        logger.warn('CollectionSuggestSheet', 'suggestion failed', error);
        settle();
        toast.show(libraryWriteMessage(error, locale), { tone: 'error' });
      }
    }
  };

  const isLow = useIsLowWindow();
  const hint = hintFor(locale, search);
  return (
    <AppSheet
      locale={locale}
      visible={visible}
      onClose={close}
      keyboard
      tall
      focusOnShow={field}
      scrimDismisses={false}
      header={{ kind: 'title', title: t(locale, 'library.collections.suggest') }}
      contentStyle={styles.sheet}
      testID="collection-suggest"
    >
      <ScrollView
        keyboardShouldPersistTaps="handled"
        style={styles.results}
        contentContainerStyle={[styles.content, !isLow && styles.results]}
      >
        <SearchField
          ref={field}
          label={t(locale, 'library.collections.suggestPlaceholder')}
          value={search.query}
          onChangeText={search.setQuery}
          maxLength={SEARCH_MAX}
        />
        {limit !== null && (
          <Text accessibilityLiveRegion="polite" style={[Type.small, { color: colors.danger }]}>
            {limit}
          </Text>
        )}
        <ScrollView nestedScrollEnabled keyboardShouldPersistTaps="handled" style={!isLow && styles.results}>
          {hint !== null ? (
            <Text style={[Type.small, { color: colors.textSecondary }]}>{hint}</Text>
          ) : (
            search.hits.map((hit, index) => (
              <SuggestRow
                key={hit.publicId}
                locale={locale}
                hit={hit}
                state={stateOf(hit.publicId)}
                isLimited={limit !== null}
                last={index === search.hits.length - 1}
                onPress={() => void send(hit)}
              />
            ))
          )}
        </ScrollView>
      </ScrollView>
      {toast.layer}
    </AppSheet>
  );
}

/** What stands in place of results. */
function hintFor(locale: LocaleCode, search: ReturnType<typeof useTitleSearch>): string | null {
  if (!search.searchable) return t(locale, 'library.collections.suggestSheetHint');
  if (search.degraded) return t(locale, 'library.collections.picker.degraded');
  if (search.pending) return t(locale, 'library.collections.picker.searching');
  return search.hits.length === 0 ? t(locale, 'library.collections.picker.noMatches') : null;
}

function SuggestRow({
  locale,
  hit,
  state,
  isLimited,
  last,
  onPress,
}: {
  locale: LocaleCode;
  hit: TitleHit;
  state: HitState;
  isLimited: boolean;
  last: boolean;
  onPress: () => void;
}) {
  const { colors } = useTheme();
  const row = { hit, meta: titleHitMeta(locale, hit), titleLines: 2, last };
  const suggest = t(locale, 'library.collections.suggestRowAction');
  if (state === 'member' || state === 'sent') {
    const isSent = state === 'sent';
    const words = t(locale, `library.collections.${isSent ? 'suggestRowSent' : 'suggestRowMember'}`);
    const ink = isSent ? colors.success : colors.textSecondary;
    return (
      <TitleHitRow
        {...row}
        disabled
        dimmed={false}
        selected={isSent}
        statusLabel={words}
        trailing={
          <View style={styles.end}>
            {isSent && <CheckIcon size={18} color={ink} />}
            <Text {...CHROME_TEXT} style={[Type.small, styles.shrinks, { color: ink }]}>
              {words}
            </Text>
          </View>
        }
      />
    );
  }
  const isBusy = state === 'busy';
  return (
    <TitleHitRow
      {...row}
      onPress={onPress}
      disabled={isBusy || isLimited}
      dimmed={!isBusy && isLimited}
      busy={isBusy}
      accessibilityHint={suggest}
      trailing={
        <View style={[styles.end, styles.pill, { borderColor: colors.border }, isBusy && styles.dimmed]}>
          <Text {...CHROME_TEXT} style={[Type.smallSemibold, { color: colors.text }]}>
            {suggest}
          </Text>
        </View>
      }
    />
  );
}

function without(refs: ReadonlySet<CatalogRef>, gone: CatalogRef): ReadonlySet<CatalogRef> {
  return new Set([...refs].filter((ref) => ref !== gone));
}

const styles = StyleSheet.create({
  content: { gap: Spacing.three },
  sheet: { paddingHorizontal: Spacing.three },
  results: { flex: 1 },
  end: { flexDirection: 'row', alignItems: 'center', gap: Spacing.one, maxWidth: '45%' },
  pill: {
    minHeight: 36,
    paddingHorizontal: Spacing.three,
    borderWidth: 1,
    borderRadius: Radius.full,
  },
  shrinks: { flexShrink: 1 },
  dimmed: { opacity: 0.5 },
});
