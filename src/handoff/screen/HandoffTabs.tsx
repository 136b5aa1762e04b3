/*
 * Builds the page for a title that has been read: a tab row, the options for its main file or the
 * list of everything else, the sheets and the legal band. The link, reward and consent hooks live
 * here, above the tab switch, so both tabs share them and a switch does not reset them. Each file
 * has a string key under which its phase is read and its actions are run, and linkFor bundles
 * these into the props that both tabs take. When no app accepts a link, by either route, the
 * install sheet opens.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { logger } from '../../core/logger';
import { ROUTES } from '../../core/routes/routePaths';
import { useAuth } from '../../core/session/authContext';
import type { Read } from '../../core/state/useRead';
import { CHROME_TEXT } from '../../design/chromeText';
import { designEl } from '../../design/elementIds';
import { gradientBackground } from '../../design/gradient';
import { CheckIcon } from '../../design/icons';
import { AppImage } from '../../design/images/AppImage';
import { Pressable } from '../../design/Pressable';
import { selectedFill } from '../../design/rows';
import { withAlpha } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Radius, Spacing } from '../../design/theme/tokens';
import { useToast } from '../../design/toast/ToastProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';
import { episodeDisplayTitle } from '../../titles/captions';
import type { CatalogCard } from '../../titles/types';
import type { DownloadEncode } from '../downloadLinks';
import { openAdmListing, sendToManager } from '../downloadManager';
import type { HandoffPackage, HandoffReference } from '../handoffApi';
import type { HandoffLinkTarget } from '../linkController';
import { unavailableTitleFor, useRequestUnavailableSheet } from '../RequestUnavailableSheet';
import { useHandoffLinks } from '../useHandoffLinks';
import { HandoffBonusOffer } from './BonusOffer';
import { GetOptions } from './GetOptions';
import { useScreenFrame } from './handoffFrame';
import { InstallSheet } from './InstallSheet';
import { LegalBand } from './LegalBand';
import { MoreTab, otherSourcesOf } from './MoreTab';
import { useOtherSourceConsent } from './otherSourceConsent';
import { useRewardedDownloads } from './useRewardedDownloads';

/**
 * The order is the display order, and each value is also part of a translation key and a test id,
 * so renaming one means renaming its text too.
 */
const TABS = ['download', 'more'] as const;
type Tab = (typeof TABS)[number];

/** What can be handed over of one title: its own file first, all else on the second tab. */
export function HandoffTabs({
  locale,
  titleRef,
  pkg,
  card,
  encodes,
  onReadPolicy,
  topInset,
  bottomInset,
}: {
  locale: LocaleCode;
  titleRef: string;
  pkg: HandoffPackage;
  /**
   * Null leaves the page without a background picture and without the offer to request the title.
   */
  card: CatalogCard | null;
  encodes: Read<DownloadEncode[]>;
  onReadPolicy: () => void;
  topInset: number;
  bottomInset: number;
}) {
  const router = useLocaleRouter(locale);
  const toast = useToast();
  const signedIn = useAuth().status === 'authenticated';
  const frame = useScreenFrame({ topInset, bottomInset });
  // Only the chosen tab's content is mounted, so state kept inside a tab is lost on a switch.
  const [tab, setTab] = useState<Tab>('download');
  const [installShown, setInstallShown] = useState(false);
  // Kept here because the offer unmounts with the download tab; held inside it, a dismissed offer
  // would return after a visit to the second tab.
  const [bonusDismissed, setBonusDismissed] = useState(false);

  // The first callback opens the install sheet and the second confirms a copied link with a toast.
  const links = useHandoffLinks(
    locale,
    () => setInstallShown(true),
    () => toast.show(t(locale, 'catalog.action.linkCopied'), { tone: 'success' }),
    titleRef,
  );
  // One instance serves both rewards: the bonus offer above the options, and the reset offered
  // through linkFor.
  const rewards = useRewardedDownloads(locale);
  const request = useRequestUnavailableSheet(locale, 'handoff-request-sheet');
  // Other people's sources do not go through links.run, so they have no key or phase. The owed ad
  // is awaited before the link is sent, and if that promise rejects, nothing is sent. An answer of
  // 'none' opens the same install sheet as the other route.
  const otherSource = useOtherSourceConsent(locale, async ({ magnetUri }: HandoffReference) => {
    await links.playOwedAd();
    if ((await sendToManager(magnetUri)) === 'none') setInstallShown(true);
  });

  // The key must be the same for phaseOf, run and refresh, or a button would show the state of
  // another file. For a titleRef 'abc' the main file uses 'abc:best', and a further file with the
  // id 'v2' uses 'abc:v2'.
  const linkFor = (key: string, target: HandoffLinkTarget) => ({
    phase: links.phaseOf(key),
    signedIn,
    // `void` drops the promise so the press handler returns nothing; the outcome is read back
    // through phaseOf.
    onSend: () => void links.run(key, target, 'send'),
    onBrowser: () => void links.run(key, target, 'browser'),
    onCopy: () => void links.run(key, target, 'copy'),
    onRefresh: () => void links.refresh(key, target),
    onSignIn: () => router.push(ROUTES.AUTH),
    // The refresh is handed over as a callback, so watchForReset decides when it runs. It uses the
    // same key and target, which ties the reset to the file it was asked for.
    onWatchAd: () => void rewards.watchForReset(() => void links.refresh(key, target)),
    onOfferShown: rewards.prepareRewarded,
  });

  // Falsy without a card or when unavailableTitleFor yields nothing; GetOptions then gets no
  // onRequest and hides the button.
  const requested = card && unavailableTitleFor(titleRef, episodeDisplayTitle(card, locale), card.year);
  // Uses the same filter as MoreTab, so an episode counts as having no sources even if its package
  // lists some. The legal band's wording depends on this.
  const hasSources = otherSourcesOf(titleRef, pkg.references).length > 0;
  // The first encode is the main file, so one entry gives false and two give true. A value that is
  // not there yet counts as zero.
  const hasFurtherFiles = (encodes.value?.length ?? 0) > 1;

  // Closes the sheet before the store opens. A failure is only logged, so the user stays on the
  // page with no message.
  const openInstallListing = () => {
    setInstallShown(false);
    openAdmListing().catch((error: unknown) =>
      logger.warn('HandoffScreen', 'no store opened for the download manager', { error }),
    );
  };

  // Wash is the first child so that the later ones paint over it. An empty list counts as no file
  // only in the ready phase; otherwise a list still loading would look like a missing file. The
  // 'links' wording needs both the second tab and sources, since that is where they are listed.
  return (
    <ScrollView
      style={styles.fill}
      contentContainerStyle={[styles.content, frame.inScroll]}
      testID="handoff-scroller"
    >
      <Wash card={card} top={topInset} />
      <TabRow locale={locale} tab={tab} onChange={setTab} />
      {tab === 'download' && (
        <HandoffBonusOffer
          locale={locale}
          allowance={links.allowance}
          adReady={rewards.bonusReady}
          dismissed={bonusDismissed}
          onDismiss={() => setBonusDismissed(true)}
          onShown={rewards.prepareBonus}
          onWatch={() => void rewards.watchForBonus(links.grantBonus)}
        />
      )}
      <View testID={`handoff-section-${titleRef}`}>
        {tab === 'download' ? (
          <GetOptions
            locale={locale}
            id={titleRef}
            noFile={encodes.phase === 'ready' && encodes.value.length === 0}
            hasMore={hasSources || hasFurtherFiles}
            allowance={links.allowance}
            onRequest={requested ? () => request.ask(requested) : undefined}
            {...linkFor(`${titleRef}:best`, { contentItemId: titleRef })}
          />
        ) : (
          <MoreTab
            locale={locale}
            titleRef={titleRef}
            encodes={encodes}
            references={pkg.references}
            linkOf={({ contentVideoId }) =>
              linkFor(`${titleRef}:${contentVideoId}`, { contentItemId: titleRef, contentVideoId })
            }
            onOpenSource={otherSource.ask}
          />
        )}
      </View>
      <InstallSheet
        locale={locale}
        visible={installShown}
        onClose={() => setInstallShown(false)}
        onGet={openInstallListing}
      />
      {otherSource.sheet}
      {request.sheet}
      <LegalBand
        locale={locale}
        variant={tab === 'more' && hasSources ? 'links' : 'noLinks'}
        onReadPolicy={onReadPolicy}
      />
    </ScrollView>
  );
}

/**
 * Holds no state of its own: it reports the pressed name and waits for `tab` to change.
 */
function TabRow({ locale, tab, onChange }: { locale: LocaleCode; tab: Tab; onChange: (tab: Tab) => void }) {
  const { colors } = useTheme();
  return (
    <View accessibilityRole="tablist" style={styles.tabs} testID={designEl('handoffTabs')}>
      {TABS.map((name) => {
        // Drives the fill, the text colour, the check mark and the accessibility state together,
        // so the choice does not rest on colour alone.
        const selected = name === tab;
        return (
          <Pressable
            key={name}
            role="tab"
            accessibilityState={{ selected }}
            onPress={() => onChange(name)}
            style={[styles.tab, selected && { backgroundColor: selectedFill(colors) }]}
            testID={`handoff-tab-${name}`}
          >
            {selected && <CheckIcon size={16} color={colors.text} />}
            <Text
              {...CHROME_TEXT}
              style={[styles.tabLabel, { color: selected ? colors.text : colors.textMuted }]}
            >
              {t(locale, `library.handoff.tab.${name}`)}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * Serves as the image's box height and as the container's height, which have to agree.
 */
const WASH_HEIGHT = 340;

/** The title's picture, faint, behind the top of the page. */
function Wash({ card, top }: { card: CatalogCard | null; top: number }) {
  const { colors } = useTheme();
  // The plain backdrop is preferred. With neither picture the container stays but is empty.
  const image = card?.plainBackdrop ?? card?.backdrop;
  // The page colour is laid over the picture at three strengths. At the top, the 0.28 opacity
  // under a 0.6 cover leaves about 11% of the picture (0.28 × 0.4); at 55% about 6%; at the bottom
  // none, so no edge shows.
  const fade = [0.6, 0.8, 1].map((alpha) => withAlpha(colors.background, alpha));
  return (
    <View aria-hidden style={[styles.wash, { top }]} testID="handoff-wash">
      {image && (
        <>
          <AppImage image={image} boxHeight={WASH_HEIGHT} contentFit="cover" style={styles.washImage} />
          <View
            style={[
              StyleSheet.absoluteFill,
              gradientBackground(`linear-gradient(180deg, ${fade[0]} 0%, ${fade[1]} 55%, ${fade[2]} 100%)`),
            ]}
          />
        </>
      )}
    </View>
  );
}

/**
 * The wash takes no pointer events, so touches reach the page. Each tab has flex 1, which splits
 * the row evenly.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  content: { flexGrow: 1, gap: Spacing.three },
  wash: { position: 'absolute', left: 0, right: 0, height: WASH_HEIGHT, pointerEvents: 'none' },
  washImage: { ...StyleSheet.absoluteFill, opacity: 0.28 },
  tabs: { flexDirection: 'row', gap: Spacing.two },
  tab: {
    flex: 1,
    minHeight: MIN_TOUCH_TARGET,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    borderRadius: Radius.md,
  },
  tabLabel: { fontFamily: FontFamily.semibold, fontSize: FontSize.sub },
});
