import { ScrollView, StyleSheet, Text, View } from 'react-native';

import { appBarInsetHeight, useAppBar, useAppBarDrawsBack } from '../chrome/header/AppBar';
import { useInTabStack, useOwnPageHeading, useUnderOpaqueHeader } from '../chrome/screen/screenRoles';
import { errorMessage } from '../core/errors';
import { ROUTES } from '../core/routes/routePaths';
import { useRead } from '../core/state/useRead';
import { AsyncBoundary } from '../design/AsyncBoundary';
import { Bone, TextBone } from '../design/bones';
import { BRAND_MARK } from '../design/brandMark';
import { CHROME_TEXT } from '../design/chromeText';
import { useSafeArea, useUncoveredSideInsets } from '../design/contentInsets';
import { designEl } from '../design/elementIds';
import { ArrowBackIcon } from '../design/icons';
import { Pressable } from '../design/Pressable';
import { ListDivider } from '../design/rows';
import { POLICY_PAGE } from '../design/tables/surfaces';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing } from '../design/theme/tokens';
import { openLink } from '../device/openLink';
import { isolatedIn } from '../i18n/isolated';
import { useAppLocale } from '../i18n/LocaleProvider';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { useLocaleRouter } from '../navigation/localeRouter';
import { fetchHandoffPolicy, type HandoffPolicy } from './handoffApi';

/** The content policy inside a tab, as the settings lead to it. */
export function ContentPolicyRoute() {
  return <ContentPolicyScreen locale={useAppLocale()} />;
}

/**
 * The language is a prop, so a caller may name one other than the app's. The same value goes to
 * the translated texts, the routers and the error message; mixing in a second source could show
 * two languages on one page.
 */
export function ContentPolicyScreen({ locale }: { locale: LocaleCode }) {
  const { colors } = useTheme();
  const { top, bottom } = useSafeArea();
  const sides = useUncoveredSideInsets();
  const inTabStack = useInTabStack();
  // An opaque header already takes up the space above the page, so only a page without one has to
  // keep clear of the bar. Adding the inset in both cases would leave a gap under the header.
  const topInset = useUnderOpaqueHeader() ? 0 : appBarInsetHeight(top);
  const { bar } = useAppBar({ logo: BRAND_MARK, noHide: true });
  // The fetch itself gets only the abort signal, so the language reaches this read solely through
  // `again`. The value may still be empty while the boundary's children are built, because JSX
  // children are evaluated before AsyncBoundary picks what to show; hence the check on
  // `read.value` below.
  const read = useRead('policy', (signal) => fetchHandoffPolicy({ signal }), {
    again: locale,
    warning: { namespace: 'ContentPolicyScreen', message: 'policy read failed' },
  });

  // The bar comes after the scroll view, so it is painted above it where the two overlap, and
  // `topInset` keeps the first line clear of it. The bottom safe area is added only outside a tab
  // stack. Start and end paddings follow the writing direction.
  return (
    <View style={[styles.fill, { backgroundColor: colors.background }]}>
      <ScrollView
        contentContainerStyle={{
          flexGrow: 1,
          paddingTop: topInset + Spacing.three,
          paddingBottom: POLICY_PAGE.padding.bottomPx + (inTabStack ? 0 : bottom),
          paddingStart: POLICY_PAGE.padding.xPx + sides.start,
          paddingEnd: POLICY_PAGE.padding.xPx + sides.end,
        }}
      >
        <View style={styles.column}>
          <PageHead locale={locale} />
          <AsyncBoundary
            phase={read.phase}
            locale={locale}
            errorMessage={errorMessage(read.error, locale)}
            onRetry={read.pull}
            loading={<PolicySkeleton />}
          >
            {read.value && <Policy locale={locale} policy={read.value.policy} />}
          </AsyncBoundary>
        </View>
      </ScrollView>
      {bar}
    </View>
  );
}

/**
 * Title and back arrow appear only where the page has to bring its own heading; the subtitle is
 * shown in either case.
 */
function PageHead({ locale }: { locale: LocaleCode }) {
  const { colors } = useTheme();
  const router = useLocaleRouter(locale);
  const ownHeading = useOwnPageHeading();
  // Asked with the same logo as the screen's own bar, so the answer fits the bar that is really
  // there. It prevents two back arrows: the page draws one only when the bar doesn't.
  const barDrawsBack = useAppBarDrawsBack({ logo: BRAND_MARK });
  return (
    <View style={styles.head} testID={designEl('policyHead')}>
      {ownHeading && !barDrawsBack && (
        <Pressable
          ripple="borderless"
          role="button"
          aria-label={t(locale, 'common.back')}
          onPress={router.backOrHome}
          style={styles.back}
          testID="policy-back"
        >
          <ArrowBackIcon size={24} color={colors.text} />
        </Pressable>
      )}
      {ownHeading && (
        <Text {...CHROME_TEXT} accessibilityRole="header" style={[styles.pageTitle, { color: colors.text }]}>
          {t(locale, 'library.handoff.policyPageTitle')}
        </Text>
      )}
      <Text style={[styles.body, { color: colors.textSecondary }]}>
        {t(locale, 'library.handoff.policyPageSubtitle')}
      </Text>
    </View>
  );
}

/**
 * Draws a policy that has already arrived. The sections are keyed by their index, which is enough
 * as they hold no state and are replaced together with the policy.
 */
function Policy({ locale, policy }: { locale: LocaleCode; policy: HandoffPolicy }) {
  const { colors } = useTheme();
  const router = useLocaleRouter(locale);
  // The report has two addresses: inside a tab stack the form opens at REPORT, elsewhere at
  // HANDOFF_REPORT, which lies outside the tabs.
  const inTabStack = useInTabStack();
  const heading = [styles.heading, { color: colors.text }];
  const body = [styles.body, { color: colors.textSecondary }];
  const { takedownContact: contact } = policy;
  // Does nothing without a contact. The rejection is swallowed here because the press handler has
  // nobody to pass it on to, and it would otherwise surface as an unhandled one.
  const writeMail = () => {
    // Without a mail app the address can still be read.
    if (contact) openLink(`mailto:${contact}`).catch(() => undefined);
  };

  return (
    <View style={styles.groups}>
      <View style={styles.groups} testID={designEl('policyBody')}>
        <View style={styles.section}>
          <Text accessibilityRole="header" style={heading}>
            {policy.title}
          </Text>
          <Text style={[styles.note, { color: colors.textMuted }]} testID="policy-version">
            {t(locale, 'legal.privacy.version', { version: isolatedIn(locale, policy.version) })}
          </Text>
          <Text style={body} testID="policy-body">
            {policy.body}
          </Text>
        </View>
        {policy.sections.map((section, index) => (
          <View key={index} style={styles.section} testID={`policy-section-${index}`}>
            <Text accessibilityRole="header" style={heading}>
              {section.heading}
            </Text>
            <Text style={body}>{section.body}</Text>
          </View>
        ))}
      </View>
      <ListDivider />
      <View testID="policy-takedown">
        <Text style={body}>{policy.takedownNotice}</Text>
        <PolicyLink label={contact} onPress={writeMail} testID="policy-takedown-contact" />
        <PolicyLink
          label={t(locale, 'settings.help.reportDoor')}
          onPress={() => router.push(inTabStack ? ROUTES.REPORT : ROUTES.HANDOFF_REPORT)}
          testID="policy-takedown-form"
        />
      </View>
    </View>
  );
}

/**
 * The label is both the visible text and the accessible name, so the two can't drift apart.
 */
function PolicyLink({ label, onPress, testID }: { label: string; onPress: () => void; testID: string }) {
  const { colors } = useTheme();
  return (
    <Pressable role="link" aria-label={label} onPress={onPress} style={styles.link} testID={testID}>
      <Text style={[styles.linkText, { color: colors.text }]}>{label}</Text>
    </Pressable>
  );
}

const { sizePx: HEADING_SIZE } = POLICY_PAGE.heading;
/**
 * React Native takes a line height in pixels, not as a factor, so it is multiplied out: a size of
 * 16 and a factor of 1.5 would give 24. Text and bones share this object, so a change here moves
 * both.
 */
const BODY = {
  fontSize: POLICY_PAGE.bodySizePx,
  lineHeight: POLICY_PAGE.bodySizePx * POLICY_PAGE.bodyLineHeight,
};

/**
 * Follows the order of Policy: title, version and body, then sections, divider, notice and two
 * links. The five sections are a fixed number, whatever the answer will hold. The link widths
 * double as React keys and so must differ from each other; their bones sit in the real link style
 * to keep the same row height.
 */
function PolicySkeleton() {
  return (
    <View style={styles.groups} testID="policy-loading">
      <View style={styles.section}>
        <TextBone fontSize={HEADING_SIZE} width="52%" />
        <TextBone fontSize={POLICY_PAGE.noteSizePx} width="28%" />
        <TextBone {...BODY} lines={3} lastWidth="62%" />
      </View>
      {[0, 1, 2, 3, 4].map((section) => (
        <View key={section} style={styles.section} testID="policy-loading-section">
          <TextBone fontSize={HEADING_SIZE} width="40%" />
          <TextBone {...BODY} lines={2} lastWidth="70%" />
        </View>
      ))}
      <ListDivider />
      <View>
        <TextBone {...BODY} lines={2} lastWidth="54%" />
        {(['48%', '36%'] as const).map((width) => (
          <View key={width} style={styles.link} testID="policy-loading-link">
            <Bone width={width} height={Math.round(FontSize.small * 0.8)} />
          </View>
        ))}
      </View>
    </View>
  );
}

/**
 * The column fills narrow screens and is centred once its maximum width is reached. The back
 * arrow's touch box is larger than its icon, so the negative start margin draws the icon back
 * towards the column's edge. `body` spreads BODY last, which lets the shared size and line height
 * win.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  column: { flexGrow: 1, width: '100%', maxWidth: POLICY_PAGE.columnMaxWidthPx, alignSelf: 'center' },
  head: { gap: Spacing.one, marginBottom: Spacing.four },
  back: {
    width: MIN_TOUCH_TARGET,
    height: MIN_TOUCH_TARGET,
    marginStart: -13,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pageTitle: { fontFamily: FontFamily.bold, fontSize: FontSize.h2 },
  groups: { gap: POLICY_PAGE.sectionGapPx },
  section: { gap: Spacing.one },
  heading: { fontFamily: FontFamily.bold, fontSize: HEADING_SIZE },
  body: { fontFamily: FontFamily.regular, ...BODY },
  note: { fontFamily: FontFamily.regular, fontSize: POLICY_PAGE.noteSizePx },
  link: { alignSelf: 'stretch', minHeight: MIN_TOUCH_TARGET, justifyContent: 'center' },
  linkText: { fontFamily: FontFamily.medium, fontSize: FontSize.small, textDecorationLine: 'underline' },
});
