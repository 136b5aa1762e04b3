import { useState } from 'react';
import { StyleSheet, View, type NativeScrollEvent, type NativeSyntheticEvent } from 'react-native';

import { useScreenTitle } from '../chrome/header/ScreenHeader';
import { NotFoundCard } from '../chrome/screen/NotFoundCard';
import { useOwnPageHeading } from '../chrome/screen/screenRoles';
import { CollectionCard, collectionCardGrid, collectionPosterTile } from '../collections/CollectionCard';
import { CollectionGridGhost } from '../collections/CollectionGhosts';
import { fetchProfileCollections } from '../collections/collectionsApi';
import type { CollectionRecord } from '../collections/records';
import { ApiError, errorMessage } from '../core/errors';
import { MY_LIST_PATHS } from '../core/routes/myListPaths';
import type { ProfileTab } from '../core/routes/profilePaths';
import { communityThreadPath, localePath, ROUTES } from '../core/routes/routePaths';
import { useAuth } from '../core/session/authContext';
import { useRead } from '../core/state/useRead';
import { AsyncBoundary } from '../design/AsyncBoundary';
import { useContentWindowDimensions } from '../design/contentInsets';
import { designEl } from '../design/elementIds';
import { MEMBER_PAGE } from '../design/tables/surfaces';
import { useTheme } from '../design/theme/ThemeProvider';
import { Spacing } from '../design/theme/tokens';
import { useToast } from '../design/toast/ToastProvider';
import { SecondaryButton } from '../forms/buttons';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { fetchProfile, type MemberProfile } from '../library/profile/profileApi';
import { ProfileRepliesPane } from '../library/profile/ProfileRepliesPane';
import { useOwnPageChanges } from '../library/profile/ownPage';
import { CatalogList } from '../lists/CatalogList';
import { usePagedList } from '../lists/paged/pagedList';
import { noLines, usePaneRow } from '../lists/paged/PagedPaneScreen';
import { PaneMore } from '../lists/paged/PaneFooter';
import { appRouter } from '../navigation/routerBinding';
import { useItemStyle } from '../titles/cards/itemStyle';
import { ProfileCountCards } from './ProfileCountCards';
import { ProfileDetailsCard } from './ProfileDetailsCard';
import { ProfileHead } from './ProfileHead';
import { ProfilePostsPane } from './ProfilePostsPane';
import { ProfileScreenGhost } from './ProfileScreenGhost';
import { useRelationshipMenu } from './useRelationshipMenu';

const GUTTER = MEMBER_PAGE.mobile.paddingHorizontalPx;
const GAP = Spacing.two;

type PublicProfileScreenProps = {
  locale: LocaleCode;
  handle: string;
  topInset?: number;
  onScroll?: (event: NativeSyntheticEvent<NativeScrollEvent>) => void;
  pageSize?: number;
  /** Stand in for the member who is signed in. */
  viewerHandle?: string | null;
  viewerKnown?: boolean;
  onOpenThread?: (postId: string) => void;
};

/** A member's page: what they made and wrote. Its owner finds their own details there. */
export function PublicProfileScreen(props: PublicProfileScreenProps) {
  // Nothing of one member is left on the page of the next.
  return <ProfilePage key={props.handle} {...props} />;
}

function ProfilePage({
  locale,
  handle,
  topInset = 0,
  onScroll,
  pageSize = 12,
  viewerHandle,
  viewerKnown,
  onOpenThread,
}: PublicProfileScreenProps) {
  const { colors } = useTheme();
  const { user, status } = useAuth();
  const ownHeading = useOwnPageHeading();
  const viewer = viewerHandle === undefined ? (user?.username ?? null) : viewerHandle;
  const grid = useGrid();

  // An owner changes this page on those above it, the name that it is found by as well.
  const [ownerId, setOwnerId] = useState<string | null>(null);
  const [changes, setChanges] = useState(0);
  const name = (user?.userId === ownerId && user?.username) || handle;
  const read = useRead(name.toLowerCase(), (signal) => fetchProfile(name, { locale, signal }), {
    // Whoever signs in on this page may be its owner.
    again: [locale, user?.userId, user?.displayName, user?.avatarVersion, changes].join(),
    warning: { namespace: 'PublicProfileScreen', message: 'profile read failed' },
  });
  const profile = read.value;
  if (profile?.isOwner && user && user.userId !== ownerId) setOwnerId(user.userId);
  useOwnPageChanges(() => {
    if (profile?.isOwner) setChanges((count) => count + 1);
  });
  const absence = absenceOf(read.error);
  const isVisited = profile !== null && !profile.isOwner;

  const shownHandle = profile?.handle ?? name;
  useScreenTitle(shownHandle.trim() ? `@${shownHandle}` : null);
  const relationshipSheet = useRelationshipMenu(locale, absence ? null : profile);

  const [tab, setTab] = useState<ProfileTab>('collections');
  const pane = usePaneRow();
  const [endReachedSignal, setEndReached] = useState(0);
  const [refreshSignal, setRefresh] = useState(0);
  const collections = useCollections({ locale, handle, pageSize, enabled: isVisited });
  const showsCollections = tab === 'collections';

  if (absence) {
    return (
      <View style={[styles.fill, { backgroundColor: colors.background, paddingTop: topInset }]}>
        <NotFoundCard
          locale={locale}
          title={absence === 'suspended' ? null : t(locale, 'library.profile.notFoundTitle')}
          body={t(locale, `library.profile.${absence}`)}
        />
      </View>
    );
  }

  const openThread = (postId: string, replyId?: string) =>
    appRouter.push(localePath(locale, communityThreadPath(postId, replyId)));
  const signals = { endReachedSignal, refreshSignal };
  const renderPane = () =>
    tab === 'posts' ? (
      <ProfilePostsPane
        {...signals}
        locale={locale}
        handle={shownHandle}
        viewerHandle={viewer}
        viewerKnown={viewerKnown ?? status !== 'loading'}
        canReact={viewerHandle === undefined ? status === 'authenticated' : viewerHandle !== null}
        onOpenThread={onOpenThread ?? openThread}
      />
    ) : (
      <ProfileRepliesPane
        {...signals}
        locale={locale}
        handle={shownHandle}
        isOwner={false}
        onOpenReply={openThread}
      />
    );
  const cardGhost = (count: number) => (
    <CollectionGridGhost columns={grid.columns} count={count} columnGap={GAP} rowGap={GAP} mode={grid.mode} />
  );
  const rows = (): Row[] => {
    if (!isVisited) return [];
    return showsCollections ? collections.items : pane.rows;
  };

  return (
    <>
      <CatalogList<Row>
        testID="profile-list"
        linesOf={noLines}
        locale={locale}
        data={rows()}
        keyExtractor={profileRowKey}
        renderItem={(row) =>
          typeof row === 'string' ? (
            <View key={tab} onLayout={pane.onLayout} testID={designEl('memberTabPane')}>
              {renderPane()}
            </View>
          ) : (
            <CollectionCard
              collection={row}
              locale={locale}
              fill={grid.mode === 'card' && grid.columns > 1}
              coverWidth={grid.mode === 'poster' ? grid.tileWidth : undefined}
            />
          )
        }
        fullWidth={(row) => typeof row === 'string'}
        columns={grid.columns}
        columnGap={GAP}
        rowGap={GAP}
        gutter={GUTTER}
        topInset={topInset + Spacing.three}
        onScroll={onScroll}
        extraData={[tab, endReachedSignal, refreshSignal, viewer, status].join('|')}
        header={
          profile && (
            <View style={styles.header}>
              <ProfileHead locale={locale} profile={profile} />
              <View testID={designEl('memberTabs')}>
                <ProfileCountCards
                  locale={locale}
                  counts={countsOf(profile)}
                  current={profile.isOwner ? null : tab}
                  onPress={(key) =>
                    profile.isOwner ? appRouter.push(localePath(locale, MY_LIST_PATHS[key])) : setTab(key)
                  }
                />
              </View>
              {profile.isOwner && (
                <>
                  <SecondaryButton
                    label={t(locale, 'library.profile.editProfile')}
                    onPress={() => appRouter.push(localePath(locale, ROUTES.SETTINGS_PROFILE))}
                  />
                  <ProfileDetailsCard {...profile} locale={locale} user={user} />
                </>
              )}
            </View>
          )
        }
        empty={
          profile === null ? (
            <AsyncBoundary
              phase={read.phase}
              locale={locale}
              errorMessage={read.error === null ? null : errorMessage(read.error, locale)}
              onRetry={read.retry}
              loading={
                <ProfileScreenGhost
                  owner={viewer === name}
                  handleLine={ownHeading}
                  columns={grid.columns}
                  mode={grid.mode}
                />
              }
            />
          ) : (
            isVisited && (
              <AsyncBoundary
                phase={collections.phase}
                locale={locale}
                loading={cardGhost(2 * grid.columns)}
                errorMessage={collections.error}
                emptyMessage={t(locale, 'library.profile.collectionsEmpty')}
                onRetry={collections.reload}
              />
            )
          )
        }
        footer={
          showsCollections &&
          collections.moreError !== null && (
            <PaneMore
              locale={locale}
              moreError={collections.moreError}
              onRetry={collections.retryMore}
              testID="profile-collections-more"
            />
          )
        }
        footerGhost={cardGhost(grid.columns)}
        loadingMore={showsCollections && collections.loadingMore}
        exhausted={isVisited && showsCollections ? collections.exhausted : undefined}
        onEndReached={() => {
          if (showsCollections) collections.loadMore();
          else setEndReached((count) => count + 1);
        }}
        refreshing={read.isRefreshing || collections.refreshing}
        onRefresh={() => {
          read.pull();
          if (!isVisited) return;
          if (showsCollections) collections.refresh();
          else setRefresh((count) => count + 1);
        }}
      />
      {relationshipSheet}
    </>
  );
}

/** One row holds a whole pane; collections have one each. */
type Row = string | CollectionRecord;

export function profileRowKey(row: Row): string {
  return typeof row === 'string' ? row : row.id;
}

function absenceOf(error: unknown): 'notFound' | 'suspended' | null {
  if (!(error instanceof ApiError)) return null;
  if (error.errorCode === 'PROFILE_SUSPENDED') return 'suspended';
  return error.status === 404 || error.errorCode === 'PROFILE_NOT_FOUND' ? 'notFound' : null;
}

function countsOf({ counts }: MemberProfile): Record<ProfileTab, number> {
  const { collections = 0, posts = 0, replies = 0 } = counts;
  return { collections, posts, replies };
}

function useGrid() {
  const { width } = useContentWindowDimensions();
  const { itemStyle: mode } = useItemStyle();
  const { columns, tileWidth } =
    mode === 'poster' ? collectionPosterTile(width) : collectionCardGrid(width, width - 2 * GUTTER, GAP);
  return { columns, tileWidth, mode };
}

function useCollections({
  locale,
  handle,
  pageSize,
  enabled,
}: {
  locale: LocaleCode;
  handle: string;
  pageSize: number;
  enabled: boolean;
}) {
  const toast = useToast();
  return usePagedList(
    (page, signal) => fetchProfileCollections(handle, { page, size: pageSize }, { locale, signal }),
    {
      queryKey: `${handle}|${pageSize}`,
      pageSize,
      keyOf: ({ id }) => id,
      locale,
      enabled,
      onRefreshError: (message) => toast.show(message, { tone: 'error' }),
    },
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  header: { gap: Spacing.three, paddingBottom: Spacing.three },
});
