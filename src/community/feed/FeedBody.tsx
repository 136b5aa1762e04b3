import {
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
  useSyncExternalStore,
  type ReactNode,
} from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { StatusBarBacking } from '../../chrome/header/AppBar';
import { useInTabStack } from '../../chrome/screen/screenRoles';
import { AsyncBoundary } from '../../design/AsyncBoundary';
import { useReduceMotion } from '../../design/deviceSignals';
import { designEl } from '../../design/elementIds';
import { RAIL_GEOMETRY } from '../../design/tables/metrics';
import { MEMBER_PAGE } from '../../design/tables/surfaces';
import { useTheme } from '../../design/theme/ThemeProvider';
import { Spacing } from '../../design/theme/tokens';
import { ANIMATION_THREAD } from '../../device/animationThread';
import { useCommunityClock } from '../../i18n/communityClock';
import type { LocaleCode } from '../../i18n/locales';
import { ABOVE_FAB, BACK_TO_TOP_SIZE, BACK_TO_TOP_ZONE, BackToTopFab } from '../../lists/paged/BackToTop';
import { glideToTop } from '../../lists/paged/glideToTop';
import { ScrollToTopOnTabPress } from '../../lists/ScrollToTopOnTabPress';
import type { MenuForPost } from '../menu/CommunityPostMenuHost';
import type { CommunityPost } from '../model/records/posts';
import { CommunityFeedSkeleton } from '../screen/skeletons';
import { FeedRowContext } from './FeedPostRow';
import { FeedPosts, type FeedListHandle } from './FeedPosts';
import { createFeedScroll, type FeedScrollFlagStore, type ScrollEvent } from './feedScroll';
import type { useFeedList } from './useFeedList';
import { useScrollAwayChrome } from './useScrollAwayChrome';

const BAR_AT_TOP = { nativeEvent: { contentOffset: { x: 0, y: 0 } } } as ScrollEvent;

/** The posts, with the chrome that slides away above them and the buttons that float over them. */
export function FeedBody({
  locale,
  topInset,
  feed,
  flags,
  renderPost,
  menuForPost,
  hasComposer,
  hasOwnBar,
  revealKey,
  onBarScroll,
  chrome: head,
  children,
}: {
  locale: LocaleCode;
  topInset: number;
  feed: ReturnType<typeof useFeedList>;
  flags: FeedScrollFlagStore;
  renderPost: (post: CommunityPost) => ReactNode;
  menuForPost: MenuForPost;
  /** Room is kept for the button that opens it. */
  hasComposer: boolean;
  /** No app bar stands above. */
  hasOwnBar: boolean;
  revealKey?: unknown;
  onBarScroll?: (event: ScrollEvent) => void;
  chrome: ReactNode;
  /** What lies over the posts. */
  children?: ReactNode;
}) {
  const { colors } = useTheme();
  const reduceMotion = useReduceMotion();
  const inTabStack = useInTabStack();
  const posts = useRef<FeedListHandle>(null);
  const { list, phase, lastPage } = feed;

  const { now, touch } = useCommunityClock();
  useEffect(touch, [touch, lastPage]);
  const rows = useMemo(() => ({ now, menuForPost }), [now, menuForPost]);

  const [scroll] = useState(() => createFeedScroll(flags));
  useLayoutEffect(() => flags.set({ showTop: false, fabExtended: true }), [flags, phase]);
  const chrome = useScrollAwayChrome({
    resetKey: phase === 'ready' ? 'list' : phase,
    revealKey,
    nativeDriver: ANIMATION_THREAD,
    listener: scroll.listener,
  });
  const { overlay } = chrome;
  useEffect(() => {
    scroll.alsoMove((overlay && onBarScroll) || null);
    if (!overlay) onBarScroll?.(BAR_AT_TOP);
  }, [scroll, overlay, onBarScroll]);

  return (
    <FeedRowContext value={rows}>
      <View
        style={[styles.fill, { backgroundColor: colors.background }, !overlay && { paddingTop: topInset }]}
        testID="community-feed-root"
      >
        <Animated.View
          onLayout={chrome.onLayout}
          style={[
            overlay && [styles.overlay, { paddingTop: topInset }],
            { backgroundColor: colors.background, transform: [{ translateY: chrome.translateY }] },
          ]}
          testID="community-feed-chrome"
        >
          {head}
        </Animated.View>
        <View style={[styles.fill, phase !== 'ready' && overlay && { paddingTop: chrome.height }]}>
          <AsyncBoundary
            fill
            locale={locale}
            phase={phase}
            errorMessage={feed.error}
            onRetry={list.retry}
            loading={
              <View style={styles.column} testID="community-feed-skeleton-column">
                <CommunityFeedSkeleton />
              </View>
            }
          >
            <FeedPosts
              locale={locale}
              feed={feed}
              chrome={chrome}
              endSpace={
                hasComposer ? COMPOSER_CLEARANCE + BACK_TO_TOP_SIZE + Spacing.three : BACK_TO_TOP_ZONE
              }
              handle={posts}
              renderPost={renderPost}
            />
            {inTabStack && (
              <ScrollToTopOnTabPress
                scrollTo={(target, animated) => {
                  if (animated) glideToTop(posts.current, { ...scroll.place(), target, reduceMotion });
                  else posts.current?.scrollToOffset({ offset: target, animated });
                }}
              />
            )}
          </AsyncBoundary>
        </View>
        <FeedBackToTop
          flags={flags}
          locale={locale}
          onPress={() => glideToTop(posts.current, { ...scroll.place(), reduceMotion })}
          {...(hasComposer && ABOVE_FAB)}
        />
        {children}
        {hasOwnBar && <StatusBarBacking />}
      </View>
    </FeedRowContext>
  );
}

export function FeedBackToTop({
  flags,
  locale,
  onPress,
  bottomInset,
  endInset,
}: {
  flags: FeedScrollFlagStore;
  locale: LocaleCode;
  onPress: () => void;
  bottomInset?: number;
  endInset?: number;
}) {
  const { showTop, topMounted } = useSyncExternalStore(flags.subscribe, flags.get, flags.get);
  if (!topMounted) return null;
  return (
    <BackToTopFab
      locale={locale}
      visible={showTop}
      onPress={onPress}
      bottomInset={bottomInset}
      endInset={endInset}
      testID={designEl('backToTop')}
      anchorTestID="community-back-to-top-anchor"
    />
  );
}

const { heightPx, bottomInsetNativePx } = RAIL_GEOMETRY.fab;
const COMPOSER_CLEARANCE = bottomInsetNativePx + heightPx + Spacing.two;

const styles = StyleSheet.create({
  fill: { flex: 1 },
  column: { width: '100%', maxWidth: MEMBER_PAGE.maxWidthPx, alignSelf: 'center' },
  overlay: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 9 },
});
