/*
 * Shows a member the decisions made about them as a paged list, with a sheet for appealing one. A
 * gate picks the page: ghost rows while membership is being checked, a sign-in button for guests,
 * the list for members. In the list, a row opens the appeal sheet, and a sent appeal comes back as
 * an id in a local set that marks its row. Errors of a first load appear in place of the rows,
 * later ones in the footer.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { MemberGate } from '../../chrome/screen/MemberGate';
import { useOwnPageHeading } from '../../chrome/screen/screenRoles';
import { useSheet } from '../../chrome/sheets/useSheet';
import { logger } from '../../core/logger';
import { AsyncBoundary } from '../../design/AsyncBoundary';
import { GhostRegion } from '../../design/ghosts';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, Spacing, Type } from '../../design/theme/tokens';
import { announce } from '../../device/accessibility';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { CatalogList } from '../../lists/CatalogList';
import { usePagedList } from '../../lists/paged/pagedList';
import { PaneMore } from '../../lists/paged/PaneFooter';
import { CommunitySignInButton } from '../screen/buttons';
import { useCommunitySignIn } from '../screen/signIn';
import { AppealSheet } from './AppealSheet';
import { statementKey } from './statementLabels';
import { StatementRow, StatementRowsGhost } from './StatementRow';
import {
  COMMUNITY_STATEMENTS_PAGE_SIZE,
  fetchCommunityStatements,
  type CommunityStatement,
} from './statementsApi';

type PageProps = { locale: LocaleCode; topInset?: number };

/** What was decided about the member and their posts, and how to object. */
export function CommunityStatementsScreen({ locale, topInset = 0 }: PageProps) {
  const page = { locale, topInset };
  return (
    <MemberGate
      checking={<StatementsGuest {...page} waiting />}
      guest={<StatementsGuest {...page} waiting={false} />}
    >
      <StatementsBody {...page} />
    </MemberGate>
  );
}

/**
 * One page for two moments, with the same intro in both, so that only the part below it changes
 * when the check ends and the visitor turns out to be a guest.
 */
export function StatementsGuest({ locale, topInset = 0, waiting }: PageProps & { waiting: boolean }) {
  const { colors } = useTheme();
  // The hook only returns its sheet, so the page has to draw it for the sign-in to show.
  const { requireSignIn, sheet } = useCommunitySignIn(locale);
  return (
    <ScrollView
      style={{ backgroundColor: colors.background }}
      contentContainerStyle={[styles.guest, { paddingTop: topInset + Spacing.three }]}
    >
      <Intro locale={locale} />
      {waiting ? (
        <GhostRegion locale={locale}>
          <StatementRowsGhost rows={3} />
        </GhostRegion>
      ) : (
        <View style={styles.signIn}>
          <CommunitySignInButton locale={locale} onPress={() => requireSignIn(undefined, '')} />
        </View>
      )}
      {sheet}
    </ScrollView>
  );
}

export function StatementsBody({ locale, topInset = 0 }: PageProps) {
  // Kept apart from the list's own `moreError`, because the two need different retries in the
  // footer.
  const [refreshError, setRefreshError] = useState<string | null>(null);
  // Lives only as long as this component: after a remount the set is empty again.
  const [appealed, setAppealed] = useState<ReadonlySet<CommunityStatement['id']>>(new Set());
  // `about` decides whether the sheet is rendered and `isOpen` whether it is visible, so a closed
  // sheet can stay mounted with its words.
  const appeal = useSheet<CommunityStatement>();
  const fetchPage = async (page: number, signal: AbortSignal) => {
    const answer = await fetchCommunityStatements(page, { locale, signal });
    // A list that has become shorter meanwhile may end before this page.
    return page < Math.max(1, answer.totalPages) ? answer : { ...answer, items: [] };
  };
  // The locale is the query key, so a change of language reads the list again, with the present
  // rows kept meanwhile.
  const list = usePagedList(fetchPage, {
    queryKey: locale,
    keepRowsOnQueryChange: true,
    pageSize: COMMUNITY_STATEMENTS_PAGE_SIZE,
    keyOf: statementKey,
    locale,
    onRefreshError: setRefreshError,
    // A failed further page is only a warning, since the rows already read remain. Any other
    // failed read is logged as an error that the member gets to see.
    logFailure(error, reading) {
      if (reading === 'more') logger.warn('CommunityStatements', 'next statements page failed', error);
      else logger.error('CommunityStatements', 'statements read failed', error, { userImpact: 'shown' });
    },
  });
  // The old error is cleared first, so the footer does not go on showing it while the new read
  // runs.
  const pull = () => {
    setRefreshError(null);
    list.refresh();
  };
  const noteAppeal = ({ id }: CommunityStatement) => {
    // Needs a new Set: React and the list's `extraData` compare by identity, so adding to the old
    // one would not redraw the row. Building on `now` keeps both ids when two appeals finish close
    // together.
    setAppealed((now) => new Set([...now, id]));
    announce(t(locale, 'community.statements.appeal.sent'));
  };

  // In the footer a refresh error goes before a paging error, and the retry follows the same
  // choice: `pull` after a failed refresh, `retryMore` otherwise. With neither error the footer is
  // false and draws nothing.
  return (
    <>
      <CatalogList
        testID="community-statements"
        locale={locale}
        data={list.items}
        keyExtractor={statementKey}
        renderItem={(statement) => (
          <StatementRow
            locale={locale}
            statement={statement}
            isAppealed={appealed.has(statement.id)}
            onAppeal={() => appeal.open(statement)}
          />
        )}
        divided
        extraData={appealed}
        topInset={topInset + Spacing.three}
        header={<Intro locale={locale} />}
        empty={
          <AsyncBoundary
            phase={list.phase}
            locale={locale}
            loading={<StatementRowsGhost rows={3} />}
            errorMessage={list.error}
            emptyMessage={t(locale, 'community.statements.none')}
            onRetry={list.reload}
          />
        }
        footer={
          (refreshError ?? list.moreError) !== null && (
            <PaneMore
              locale={locale}
              moreError={refreshError ?? list.moreError}
              onRetry={refreshError === null ? list.retryMore : pull}
              testID="community-statements-more"
            />
          )
        }
        footerGhost={<StatementRowsGhost rows={2} afterRows />}
        loadingMore={list.loadingMore}
        exhausted={list.exhausted}
        onEndReached={list.loadMore}
        refreshing={list.refreshing}
        onRefresh={pull}
      />
      {appeal.about && (
        <AppealSheet
          locale={locale}
          statement={appeal.about}
          visible={appeal.isOpen}
          onClose={appeal.close}
          onSent={noteAppeal}
        />
      )}
    </>
  );
}

function Intro({ locale }: { locale: LocaleCode }) {
  const { colors } = useTheme();
  // The title is drawn only where the page has to bring its own heading; the explaining text below
  // it is always there.
  const ownHeading = useOwnPageHeading();
  return (
    <View style={styles.intro}>
      {ownHeading && (
        <Text accessibilityRole="header" style={[styles.heading, { color: colors.text }]}>
          {t(locale, 'community.statements.title')}
        </Text>
      )}
      <Text style={[Type.small, { color: colors.textSecondary }]}>
        {t(locale, 'community.statements.intro')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  guest: { flexGrow: 1, paddingHorizontal: Spacing.three, paddingBottom: Spacing.four },
  // Its label begins where the text above does.
  signIn: { marginStart: -Spacing.two },
  intro: { gap: Spacing.one, paddingBottom: Spacing.three },
  heading: { fontFamily: FontFamily.bold, fontSize: FontSize.h3 },
});
