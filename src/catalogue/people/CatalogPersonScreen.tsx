/*
 * Reads one person's record by its ref and draws it as a scrolling page; until the record is
 * there, a skeleton, an error with a retry or a not-found card stands in its place. The page holds
 * one filter, which both the rail and the list of credits read, so a choice on the rail redraws
 * the list. The rail is a single element that stands either in its slot among the scrolled content
 * or in an overlay above it, never in both. Each scroll event goes to the caller first and then to
 * the code that decides between those two places.
 */
import { useEffect, useEffectEvent, useRef, useState, type ReactNode, type RefObject } from 'react';
import {
  ScrollView,
  StyleSheet,
  Text,
  View,
  type LayoutChangeEvent,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
} from 'react-native';

import { QuickReturnBlock, scrollOffsetY, useQuickReturn } from '../../chrome/header/quickReturn';
import { useScreenTitle } from '../../chrome/header/ScreenHeader';
import { useOwnPageHeading } from '../../chrome/screen/screenRoles';
import { errorMessage } from '../../core/errors';
import { logger } from '../../core/logger';
import { AsyncBoundary } from '../../design/AsyncBoundary';
import { textLineHeight } from '../../design/bones';
import { useContentWindowDimensions } from '../../design/contentInsets';
import { factLine } from '../../design/factLine';
import { ShareIcon } from '../../design/icons';
import { AppImage } from '../../design/images/AppImage';
import { ArtPlaceholder } from '../../design/images/ArtPlaceholder';
import { Pressable } from '../../design/Pressable';
import { sizeForWidth } from '../../design/tables/metrics';
import { RECORD_HERO } from '../../design/tables/surfaces';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing } from '../../design/theme/tokens';
import { useToast } from '../../design/toast/ToastProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { personViewEvent, useRecordActivity } from '../../library/activity/events';
import { appRouter } from '../../navigation/routerBinding';
import { personShareUrl, shareLink } from '../../navigation/shareLinks';
import { goForward } from '../../navigation/verbs';
import { catalogKnownForLabelKey } from '../../titles/listings';
import type { CatalogPersonRecord } from '../../titles/types';
import { SynopsisClamp } from '../record/head/Synopsis';
import { NotFoundCard } from '../../chrome/screen/NotFoundCard';
import { useRecordRead } from '../record/recordLoader';
import { RECORD_RHYTHM } from '../record/rhythm';
import { FactRow } from '../record/sections/RecordDetails';
import { RecordSkeleton } from '../record/skeleton/RecordSkeleton';
import { type FilmographyFilter, useFilmographyFilter } from './filmographyFilter';
import { FilmographyFilterRail, PersonFilmography } from './PersonFilmography';

const BIOGRAPHY_LINES = 4;
const LINK_LINE_PX = 20;
/**
 * Half of what the line lacks to a full touch target goes on each side. With a minimum of 44, for
 * example, that is (44 - 20) / 2 = 12. The floor of 0 keeps the slop from turning negative if the
 * line outgrows the minimum.
 */
const LINK_HIT_SLOP = Math.max(0, (MIN_TOUCH_TARGET - LINK_LINE_PX) / 2);
/**
 * About one event per frame at 60 Hz. The rail's pinning is decided from these events, so a longer
 * gap would let its slot slide out of view before the overlay takes over.
 */
const SCROLL_THROTTLE_MS = 16;

type ScrollHandler = (event: NativeSyntheticEvent<NativeScrollEvent>) => void;

/** One person of the catalogue: who they are, and what they worked on. */
export function CatalogPersonScreen({
  locale,
  personRef,
  topInset = 0,
  onScroll,
  recordActivity = false,
}: {
  locale: LocaleCode;
  personRef: string;
  topInset?: number;
  onScroll?: ScrollHandler;
  recordActivity?: boolean;
}) {
  const read = useRecordRead('person', personRef, locale);
  // A read can be ready and still bring no record, when the answer's kind isn't `ok`. `person` is
  // then null, and the not-found card below is drawn.
  const person = read.phase === 'ready' && read.value.kind === 'ok' ? read.value.data : null;
  const card = person?.summary.card;
  useScreenTitle(card?.primaryName ?? null);
  // Null as long as the caller hasn't asked for recording or the record isn't there, so a failed
  // read brings no view event. Both hooks stand above the early return because hooks must run in
  // the same order on every drawing.
  useRecordActivity(recordActivity && card ? personViewEvent(card.id, card.primaryName) : null);

  // Past this line a ready read can only mean an answer without a record; loading and failure go
  // to the boundary.
  if (person) return <PersonPage {...{ locale, person, topInset, onScroll }} />;
  return (
    <View style={[styles.fill, { paddingTop: topInset }]}>
      {read.phase === 'ready' ? (
        <NotFoundCard locale={locale} />
      ) : (
        <AsyncBoundary
          fill
          phase={read.phase}
          locale={locale}
          errorMessage={read.phase === 'error' ? errorMessage(read.error, locale) : null}
          onRetry={read.retry}
          loading={<RecordSkeleton shape="person" />}
        />
      )}
    </View>
  );
}

function PersonPage({
  locale,
  person,
  topInset,
  onScroll,
}: {
  locale: LocaleCode;
  person: CatalogPersonRecord;
  topInset: number;
  onScroll?: ScrollHandler;
}) {
  const { colors } = useTheme();
  const ownHeading = useOwnPageHeading();
  const { width } = useContentWindowDimensions();
  const { id, primaryName } = person.summary.card;
  const { biography, filmographyCount, filmographyPreview } = person;
  // Held here and not in the list, because the rail, the pinning and the list must all see the
  // same choice.
  const filter = useFilmographyFilter(filmographyPreview);
  // The chips show their counts only when the preview holds the whole filmography. With 30 of 80
  // credits in the preview they would count just those 30, so they are left out.
  const isComplete = filmographyCount === filmographyPreview.length;
  const rail = <FilmographyFilterRail pinned locale={locale} filter={filter} complete={isComplete} />;
  const scroll = useRef<ScrollView>(null);
  const pinning = usePinnedRail(scroll, filter, rail);

  const openFilmography = () => {
    // Id and name are encoded because a slash, `?` or `&` in them would otherwise change the
    // route. The name travels along so that the next screen has a title before its own read of the
    // person answers.
    const path = `/${locale}/person/${encodeURIComponent(id)}/filmography`;
    goForward(appRouter, `${path}?name=${encodeURIComponent(primaryName)}`);
  };

  // The inset is a margin on the parent of both the scroll view and the overlay, so both start
  // beneath it, and offset 0 is the top of the content itself.
  return (
    <View style={[styles.fill, { marginTop: topInset }]}>
      <ScrollView
        ref={scroll}
        testID="person-scroll"
        scrollEventThrottle={SCROLL_THROTTLE_MS}
        onScroll={(event) => {
          onScroll?.(event);
          pinning.onScroll(event);
        }}
        contentContainerStyle={styles.content}
      >
        {ownHeading && (
          <Text accessibilityRole="header" style={[styles.name, { color: colors.text }]}>
            {primaryName}
          </Text>
        )}
        <PersonHeader locale={locale} person={person} />
        {biography ? (
          <View style={styles.section}>
            <Heading>{t(locale, 'catalog.section.biography')}</Heading>
            <SynopsisClamp
              locale={locale}
              synopsis={biography}
              lines={BIOGRAPHY_LINES}
              element="biography"
              maxWidth={sizeForWidth(width) === 'mobile' ? undefined : RECORD_HERO.synopsisMaxWidthPx}
            />
          </View>
        ) : null}
        <View style={styles.section}>
          <Heading>{t(locale, 'catalog.section.filmography')}</Heading>
        </View>
        {pinning.slot}
        <PersonFilmography locale={locale} entries={filmographyPreview} filter={filter} />
        {filmographyCount > filmographyPreview.length && (
          <Pressable
            accessibilityRole="link"
            hitSlop={LINK_HIT_SLOP}
            onPress={openFilmography}
            style={styles.link}
            testID="person-filmography-link"
          >
            <Text style={[styles.linkText, { color: colors.accentText }]}>
              {t(locale, 'catalog.link.filmography', { name: primaryName })}
            </Text>
          </Pressable>
        )}
      </ScrollView>
      {pinning.overlay}
    </View>
  );
}

function Heading({ children }: { children: string }) {
  const { colors } = useTheme();
  return (
    <Text accessibilityRole="header" style={[styles.heading, { color: colors.text }]}>
      {children}
    </Text>
  );
}

/** The rail stays in reach: once its place has scrolled away, it hangs from the top and follows the quick return. */
function usePinnedRail(
  scroll: RefObject<ScrollView | null>,
  { hasBoth: hasRail, tab }: FilmographyFilter,
  rail: ReactNode,
) {
  const quickReturn = useQuickReturn();
  // The slot's top within the scrolled content; null until its first layout, and nothing is pinned
  // before that. It's a ref because a new value needs no drawing of its own: the next scroll event
  // reads it.
  const slotTop = useRef<number | null>(null);
  // The rail's last measured height, which the empty slot keeps while the rail hangs in the
  // overlay. Without it the credits would jump up by that height at the moment of pinning.
  const [height, setHeight] = useState(0);
  const [isPinned, setPinned] = useState(false);
  // `isPinned` changes only on scrolling. Joined with `hasRail`, it lets go of the overlay at once
  // when the filter no longer has both sides.
  const pinned = hasRail && isPinned;

  const onScroll: ScrollHandler = (event) => {
    // Comes before the early return, so the quick return hears of every event, also where there is
    // no rail.
    quickReturn.onScroll(event);
    const offset = scrollOffsetY(event);
    if (offset === undefined || !hasRail) return;
    // With the slot at 420, offset 419 leaves the rail in its place and 420 pins it. The test for
    // an offset above 0 keeps it in place at the very top and while the content bounces below it.
    // Setting the value it already has costs no new drawing, so this can run on each event.
    setPinned(slotTop.current !== null && offset > 0 && offset >= slotTop.current);
  };
  // What was chosen from the hanging rail starts right under it.
  const showStart = useEffectEvent(() => {
    // While the rail stands in its slot nothing is scrolled, which also covers the effect's first
    // run. The target is the slot's own top, the smallest offset that still counts as pinned, so
    // the rail keeps hanging after the jump.
    if (pinned && slotTop.current !== null) scroll.current?.scrollTo({ y: slotTop.current, animated: false });
  });
  // Only a new tab may move the page. The effect event reads the current `pinned` without being a
  // dependency; were `pinned` listed here, the page would jump each time the rail gets pinned.
  useEffect(() => showStart(), [tab]);

  // The wrapper goes along with the rail, so the height is measured in either place. Rounding
  // keeps tiny differences from setting new state: 43.6 and 44.2 both give 44.
  const measured = (
    <View onLayout={({ nativeEvent }) => setHeight(Math.round(nativeEvent.layout.height))}>{rail}</View>
  );
  // `layout.y` counts from the parent. It can be compared with the scroll offset only because the
  // slot is a direct child of the scroll content; inside another view it would be measured from
  // there.
  const noteTop = ({ nativeEvent }: LayoutChangeEvent) => {
    slotTop.current = nativeEvent.layout.y;
  };

  // The caller must put `slot` inside the scroll view and `overlay` beside it, after it, so that
  // the overlay is drawn on top and doesn't scroll away.
  return {
    onScroll,
    slot: hasRail && (
      <View onLayout={noteTop} style={pinned && { height }}>
        {!pinned && measured}
      </View>
    ),
    overlay: pinned && (
      <QuickReturnBlock quickReturn={quickReturn} divider={false} style={styles.pinned}>
        {measured}
      </QuickReturnBlock>
    ),
  };
}

function PersonHeader({ locale, person }: { locale: LocaleCode; person: CatalogPersonRecord }) {
  const { colors } = useTheme();
  const { card, birthYear, deathYear, birthplace } = person.summary;
  const { photo, primaryName, knownForDepartment } = card;
  const share = useSharePerson(locale, card);
  // A department without a label of its own is shown in the record's wording.
  const knownForKey = catalogKnownForLabelKey(knownForDepartment);
  const born = factLine([birthYear, birthplace]);

  return (
    <View style={styles.header}>
      <View style={styles.portrait}>
        {photo ? (
          <AppImage image={photo} contentFit="cover" transition={200} style={styles.fill} />
        ) : (
          <ArtPlaceholder kind="person" label={primaryName} locale={locale} style={styles.fill} />
        )}
      </View>
      <View style={styles.facts}>
        {knownForDepartment ? (
          <Text style={[styles.knownFor, { color: colors.accentText }]}>
            {knownForKey ? t(locale, knownForKey) : knownForDepartment}
          </Text>
        ) : null}
        <View style={styles.factList}>
          <FactRow label={t(locale, 'catalog.detail.born')} value={born} />
          <FactRow label={t(locale, 'catalog.detail.died')} value={deathYear ? String(deathYear) : ''} />
          <FactRow label={t(locale, 'catalog.person.fact.alsoAs')} value={person.alsoKnownAs.join(', ')} />
          <FactRow
            label={t(locale, 'catalog.person.fact.creditsLabel')}
            value={t(locale, 'catalog.person.fact.credits', { count: person.filmographyCount })}
          />
        </View>
        <Pressable
          accessibilityRole="button"
          haptic="tap"
          onPress={() => void share()}
          style={styles.share}
          testID="person-share"
        >
          <ShareIcon size={18} color={colors.text} />
          <Text style={[styles.shareLabel, { color: colors.text }]}>{t(locale, 'catalog.action.share')}</Text>
        </Pressable>
      </View>
    </View>
  );
}

/**
 * Gives back the function that shares. It handles its own failures, so the button can start it
 * without waiting for the promise.
 */
function useSharePerson(locale: LocaleCode, { id, primaryName }: CatalogPersonRecord['summary']['card']) {
  const { app } = useTheme();
  const toast = useToast();
  const tellFailure = () => toast.show(t(locale, 'errors.unexpected'), { tone: 'error' });

  return async () => {
    // Without an address there is nothing to share: the person gets the error toast, and
    // `shareLink` isn't called.
    const url = personShareUrl(app, locale, id);
    if (url === null) return tellFailure();
    // One app sends a sentence along with the link; elsewhere the text is null and the link goes
    // alone.
    const text = app === 'lumora' ? t(locale, 'catalog.share.onApp', { title: primaryName }) : null;
    try {
      // The `await` matters: without it a rejected share would slip past this `catch`, with
      // neither a log entry nor a toast.
      await shareLink(text, url);
    } catch (error) {
      logger.warn('PersonScreen', 'share failed', error);
      tellFailure();
    }
  };
}

/**
 * The portrait's height follows from its width: 108 at 2 / 3 is 162, known before the photo loads.
 * `pinned` repeats the side padding of `content`, so the rail lies at the same place across the
 * screen in the overlay as in its slot.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  content: {
    paddingTop: Spacing.three,
    paddingHorizontal: RECORD_RHYTHM.gutter,
    paddingBottom: 48,
  },
  // These are the measures of the ghost that stands here first.
  section: { paddingTop: 20 },
  heading: {
    marginBottom: 6,
    fontFamily: FontFamily.semibold,
    fontSize: FontSize.sub,
    lineHeight: textLineHeight(FontSize.sub),
  },
  name: { fontFamily: FontFamily.bold, fontSize: 26, lineHeight: 27 },
  header: { flexDirection: 'row', alignItems: 'flex-start', gap: Spacing.three, marginTop: 6 },
  portrait: { width: 108, aspectRatio: 2 / 3, borderRadius: 14, overflow: 'hidden' },
  facts: { flex: 1 },
  knownFor: {
    marginTop: 4,
    fontFamily: FontFamily.semibold,
    fontSize: 12,
    lineHeight: textLineHeight(12),
    textTransform: 'uppercase',
  },
  factList: { marginTop: 9, gap: 5 },
  share: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: Spacing.two,
    minHeight: MIN_TOUCH_TARGET,
  },
  shareLabel: { fontFamily: FontFamily.semibold, fontSize: FontSize.sub },
  pinned: { paddingHorizontal: RECORD_RHYTHM.gutter },
  link: { alignSelf: 'flex-start', marginTop: Spacing.three },
  linkText: { fontFamily: FontFamily.semibold, fontSize: FontSize.sub, lineHeight: LINK_LINE_PX },
});
