import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import { fetchCollectionsContainingTitle } from '../../collections/collectionsApi';
import { fetchTitleDiscussion, toBareCommunityDiscussionRef } from '../../community/model/client/reads';
import { communityRetryAfterText } from '../../community/retryAfter';
import { useCommunityGuestAgeGate } from '../../community/screen/AgeGate';
import { toBareCatalogRef } from '../../core/catalogRefs';
import { AsyncBoundary } from '../../design/AsyncBoundary';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { type SideRead, useHeaderOverArt, useRecordTitle, useSideReads } from './head/recordHeader';
import { CatalogRemovedScreen, NotFoundCard } from '../../chrome/screen/NotFoundCard';
import type { CatalogRecordLoad, TitlePageKind } from './recordLoader';
import { RecordPage, type RecordPageProps } from './RecordPage';
import { containingSideReadKey, discussionSideReadKey } from './sideReads';
import { LoadingPage } from './skeleton/LoadingPage';

/** A title's page in every state of its read. */
export function CatalogRecordBody({
  record,
  topInset = 0,
  ...page
}: Omit<RecordPageProps, 'topInset'> & { topInset?: number; record: CatalogRecordLoad }) {
  const { kind, locale, recordRef, posture } = page;
  const { state } = record;
  useRecordTitle(kind, locale, recordRef, record, posture.headerTitleLines);
  const { state: ageGate } = useCommunityGuestAgeGate(posture.discussionAgeGate);
  const hasDiscussion = posture.discussionOn(kind) && ageGate === 'open';
  useSideReads(state.phase === 'loading' ? sideReads(kind, recordRef, hasDiscussion) : []);

  if (state.phase === 'loading')
    return <LoadingPage kind={kind} target={posture.target} topInset={topInset} />;
  if (state.phase === 'error') {
    return (
      <PlainPage topInset={topInset}>
        <FailedRead locale={locale} record={record} message={state.message} />
      </PlainPage>
    );
  }
  switch (state.result.kind) {
    case 'missing':
      return (
        <PlainPage topInset={topInset}>
          <NotFoundCard locale={locale} testID="record-not-found" />
        </PlainPage>
      );
    case 'gone':
      return (
        <PlainPage topInset={topInset}>
          <CatalogRemovedScreen locale={locale} title={state.result.title} />
        </PlainPage>
      );
    case 'ok':
      return (
        <RecordPage
          key={state.result.data.summary.card.id}
          {...page}
          topInset={topInset}
          data={state.result.data}
          isFallbackSynopsis={state.result.fieldFallback.synopsis === true}
        />
      );
  }
}

/** What the page's sections will ask for, whatever the record says. */
function sideReads(kind: TitlePageKind, recordRef: string, hasDiscussion: boolean): SideRead[] {
  const reads: SideRead[] = [];
  if (hasDiscussion) {
    const ref = toBareCommunityDiscussionRef(recordRef);
    reads.push({
      key: discussionSideReadKey('title', ref),
      start: (signal) => fetchTitleDiscussion(ref, undefined, { signal }),
    });
  }
  const ref = toBareCatalogRef(recordRef);
  if (kind !== 'episode' && ref !== null) {
    reads.push({
      key: containingSideReadKey(ref),
      start: (signal) => fetchCollectionsContainingTitle(ref, { signal }),
    });
  }
  return reads;
}

function PlainPage({ topInset, children }: { topInset: number; children: ReactNode }) {
  const { colors } = useTheme();
  useHeaderOverArt(false);
  return (
    <View style={[styles.fill, { paddingTop: topInset, backgroundColor: colors.background }]}>
      {children}
    </View>
  );
}

function FailedRead({
  locale,
  record: { rateLimit, retry },
  message,
}: {
  locale: LocaleCode;
  record: CatalogRecordLoad;
  message: string;
}) {
  const { colors } = useTheme();
  return (
    <>
      {rateLimit.isRateLimited && (
        <Text
          aria-live="polite"
          testID="record-rate-limited"
          style={[styles.rateLimit, { color: colors.textMuted }]}
        >
          {communityRetryAfterText(locale, rateLimit.retryAfter)}
        </Text>
      )}
      <AsyncBoundary
        phase="error"
        locale={locale}
        errorMessage={message}
        onRetry={retry}
        retryDisabled={rateLimit.isRateLimited}
      />
    </>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  rateLimit: { ...Type.small, textAlign: 'center', padding: Spacing.three },
});
