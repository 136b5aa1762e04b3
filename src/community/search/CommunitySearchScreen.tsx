import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Keyboard, StyleSheet, Text, View, type TextInput } from 'react-native';

import { useFocusOnArrival } from '../../chrome/screen/arrivalFocus';
import { useOwnPageHeading } from '../../chrome/screen/screenRoles';
import { ApiError } from '../../core/errors';
import { logger } from '../../core/logger';
import { AsyncBoundary } from '../../design/AsyncBoundary';
import { Pressable } from '../../design/Pressable';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing, Type } from '../../design/theme/tokens';
import { announce } from '../../device/accessibility';
import { SearchField } from '../../forms/SearchField';
import { useRateLimit, type RateLimit } from '../../forms/useRateLimit';
import { useCommunityNow } from '../../i18n/communityClock';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { CatalogList, LIST_GUTTER } from '../../lists/CatalogList';
import { usePagedList } from '../../lists/paged/pagedList';
import { PaneMore } from '../../lists/paged/PaneFooter';
import { useCommunityStaffShell } from '../CommunityStaffShellProvider';
import { hasMoreCommunitySearchResults } from '../model/client/paging';
import { searchCommunity } from '../model/client/reads';
import type { CommunitySearchHit } from '../model/records/findings';
import { communitySearchFilterLabelKey } from '../model/records/labels';
import { COMMUNITY_SEARCH_FILTER_TYPES, type CommunitySearchFilterType } from '../model/records/vocabulary';
import { usePostChanges } from '../postChanges';
import { communityRetryAfterText } from '../retryAfter';
import { CommunityScopeTabs } from '../screen/ScopeTabs';
import { CommunityFeedSkeleton } from '../screen/skeletons';
import { CommunitySearchHitRow } from './CommunitySearchHitRow';

export const COMMUNITY_SEARCH_DEBOUNCE_MS = 450;

const PAGE_SIZE = 20;
const EVERYTHING = 'ALL';

type CommunitySearchScreenProps = {
  locale: LocaleCode;
  topInset?: number;
  onOpenThread?: (postId: string) => void;
  viewerHandle?: string | null;
  initialQuery?: string;
};

/** Finds what members wrote and collected, while one types. */
export function CommunitySearchScreen({
  locale,
  topInset = 0,
  onOpenThread,
  viewerHandle = null,
  initialQuery = '',
}: CommunitySearchScreenProps) {
  const { colors } = useTheme();
  const ownHeading = useOwnPageHeading();
  const now = useCommunityNow();
  const limit = useRateLimit();
  const field = useRef<TextInput>(null);
  useFocusOnArrival(field, initialQuery.trim() === '');

  const [text, setText] = useState(initialQuery);
  const [query, setQuery] = useState('');
  const [type, setType] = useState<CommunitySearchFilterType | typeof EVERYTHING>(EVERYTHING);
  const { list, suggestions } = useSearchResults({ locale, query, type, limit });

  const search = (next: string) => {
    setText(next);
    if (next.trim() === '') setQuery(next);
    else if (limit.isRateLimited) return;
    else if (next === query) list.reload();
    else setQuery(next);
  };
  const searchTyped = useEffectEvent(() => setQuery(text));
  const isTyped = text.trim() !== query.trim();
  useEffect(() => {
    if (!isTyped || limit.isRateLimited) return;
    const pause = setTimeout(() => searchTyped(), COMMUNITY_SEARCH_DEBOUNCE_MS);
    return () => clearTimeout(pause);
  }, [isTyped, text, type, limit.isRateLimited]);

  const isAsked = query.trim() !== '';
  const willAsk = text.trim() !== '' && !limit.isRateLimited;

  return (
    <View style={[styles.fill, { backgroundColor: colors.background }]}>
      <View style={[styles.top, { paddingTop: topInset + Spacing.two }]}>
        {ownHeading && (
          <Text accessibilityRole="header" style={[styles.heading, { color: colors.text }]}>
            {t(locale, 'community.search.heading')}
          </Text>
        )}
        <SearchField
          ref={field}
          label={t(locale, 'community.search.label')}
          placeholder={t(locale, 'community.search.placeholder')}
          value={text}
          onChangeText={setText}
          onSubmitEditing={() => search(text)}
          clear={{
            label: t(locale, 'catalog.search.clear'),
            onPress() {
              search('');
              field.current?.focus();
            },
          }}
          testID="community-search-field"
        />
        <TypeTabs
          locale={locale}
          value={type}
          disabled={limit.isRateLimited}
          onChange={(next) => {
            setType(next);
            if (!isAsked && text.trim() === '') field.current?.focus();
          }}
        />
        {limit.isRateLimited && (
          <Text style={[Type.caption, { color: colors.textMuted }]}>
            {communityRetryAfterText(locale, limit.retryAfter)}
          </Text>
        )}
      </View>
      {isAsked || willAsk ? (
        <CatalogList
          // Each search begins at its top.
          key={`${type}|${query}`}
          testID="community-search-list"
          locale={locale}
          data={list.items}
          keyExtractor={hitKey}
          renderItem={(hit) => (
            <CommunitySearchHitRow
              locale={locale}
              item={hit}
              query={query}
              viewerHandle={viewerHandle}
              onOpenThread={onOpenThread}
              now={now}
            />
          )}
          onScrollBeginDrag={Keyboard.dismiss}
          header={
            list.items.length > 0 && (
              <Text style={[styles.total, { color: colors.textMuted }]}>
                {t(locale, 'community.search.total', { count: list.totalElements })}
              </Text>
            )
          }
          empty={
            <>
              <AsyncBoundary
                phase={isAsked ? list.phase : 'loading'}
                locale={locale}
                loading={<CommunityFeedSkeleton kind="hit" rows={3} total />}
                errorMessage={list.error}
                emptyMessage={t(locale, 'community.search.noResults')}
                retryDisabled={limit.isRateLimited}
                onRetry={list.reload}
              />
              {list.phase === 'empty' &&
                suggestions.map((suggestion) => (
                  <Pressable
                    key={suggestion}
                    accessibilityRole="button"
                    onPress={() => search(suggestion)}
                    style={styles.suggestion}
                  >
                    <Text style={[Type.sub, { color: colors.accentText }]}>{suggestion}</Text>
                  </Pressable>
                ))}
            </>
          }
          footer={
            list.moreError !== null && (
              <PaneMore
                locale={locale}
                moreError={list.moreError}
                onRetry={() => {
                  if (!limit.isRateLimited) list.retryMore();
                }}
                testID="community-search-more"
              />
            )
          }
          footerGhost={<CommunityFeedSkeleton kind="hit" rows={2} />}
          loadingMore={list.loadingMore}
          exhausted={list.exhausted}
          end={
            <Text style={[styles.total, { color: colors.textMuted }]}>
              {t(locale, 'community.search.showingOf', {
                shown: list.items.length,
                total: list.totalElements,
              })}
            </Text>
          }
          onEndReached={list.loadMore}
        />
      ) : null}
    </View>
  );
}

/** The hits of one question, page after page. */
function useSearchResults({
  locale,
  query,
  type,
  limit,
}: {
  locale: LocaleCode;
  query: string;
  type: CommunitySearchFilterType | typeof EVERYTHING;
  limit: RateLimit;
}) {
  const [suggestions, setSuggestions] = useState<string[]>([]);

  const fetchPage = async (page: number, signal: AbortSignal) => {
    const offset = page * PAGE_SIZE;
    const asked = { q: query, type: type === EVERYTHING ? null : type, offset, size: PAGE_SIZE };
    const answer = await searchCommunity(asked, { signal }).catch(limit.heed);
    // Whatever it found, the best of it may be missing.
    if (answer.degraded) throw new IncompleteSearch({ message: t(locale, 'community.search.degraded') });
    if (!signal.aborted && page === 0) setSuggestions(answer.suggestions);
    const { hits: items, total: totalElements } = answer;
    const hasMore = hasMoreCommunitySearchResults(offset, PAGE_SIZE, totalElements);
    return { items, page, totalPages: page + (hasMore ? 2 : 1), totalElements };
  };
  const isAsked = query.trim() !== '';
  const list = usePagedList(fetchPage, {
    queryKey: `${type}|${query}`,
    enabled: isAsked,
    pageSize: PAGE_SIZE,
    keyOf: hitKey,
    locale,
    logFailure(error) {
      if (error instanceof IncompleteSearch) return;
      logger.error('CommunitySearch', 'search failed', error, { userImpact: 'shown' });
    },
  });

  usePostChanges((change) => {
    for (const { id, author, flair } of list.items) {
      const [post] = change([{ id, author, flair: flair ?? '' }]);
      if (!post || post.removed) list.remove(id);
    }
  }, list.check);

  const news = {
    loading: t(locale, 'common.loading'),
    error: list.error,
    ready: t(locale, 'community.search.total', { count: list.totalElements }),
  }[list.phase === 'empty' ? 'ready' : list.phase];
  useEffect(() => {
    if (isAsked && news) announce(news);
  }, [isAsked, news]);
  return { list, suggestions };
}

/** The search is in trouble; that is known where it runs. */
class IncompleteSearch extends ApiError {}

function TypeTabs({
  locale,
  value,
  disabled,
  onChange,
}: {
  locale: LocaleCode;
  value: CommunitySearchFilterType | typeof EVERYTHING;
  disabled: boolean;
  onChange: (value: CommunitySearchFilterType | typeof EVERYTHING) => void;
}) {
  const { requestsEnabled } = useCommunityStaffShell();
  const types = COMMUNITY_SEARCH_FILTER_TYPES.filter((type) => type !== 'REQUEST' || requestsEnabled);
  return (
    <CommunityScopeTabs
      accessibilityLabel={t(locale, 'community.search.typeLabel')}
      tabs={[
        {
          value: EVERYTHING,
          label: t(locale, 'community.search.typeAll'),
          testID: 'community-search-type-all',
        },
        ...types.map((type) => ({
          value: type,
          label: t(locale, communitySearchFilterLabelKey(type)),
          testID: `community-search-type-${type}`,
        })),
      ]}
      value={value}
      disabled={disabled}
      onChange={onChange}
    />
  );
}

function hitKey({ id }: CommunitySearchHit): string {
  return id;
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  top: { gap: Spacing.two, paddingHorizontal: LIST_GUTTER },
  heading: { fontFamily: FontFamily.bold, fontSize: FontSize.h3 },
  total: { ...Type.caption, paddingTop: Spacing.three },
  suggestion: { minHeight: MIN_TOUCH_TARGET, alignItems: 'center', justifyContent: 'center' },
});
