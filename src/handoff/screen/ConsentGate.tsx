/*
 * Shows the content policy and sends the person's agreement to it. The parts are built once as
 * elements and then placed in one of two layouts, chosen by window height: a scrolling page with a
 * fixed foot, or a page in which the policy scrolls in its own region. Pressing accept goes
 * through `useWrite`, which supplies the busy state and the error drawn here, while `onSending`
 * and `onAccepted` keep the parent informed. The region measures itself to decide whether its fade
 * is needed.
 */
import { useState } from 'react';
import {
  ActivityIndicator,
  ScrollView,
  StyleSheet,
  Text,
  useWindowDimensions,
  View,
  type NativeScrollEvent,
  type NativeSyntheticEvent,
} from 'react-native';

import { errorMessage } from '../../core/errors';
import { gradientBackground } from '../../design/gradient';
import { ArrowBackIcon, ShieldIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { actionFill, actionLabel, withAlpha } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontFamily, FontSize, MIN_TOUCH_TARGET, Spacing, Type } from '../../design/theme/tokens';
import { useWrite } from '../../forms/useWrite';
import { isolatedIn } from '../../i18n/isolated';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';
import { acceptHandoffPolicy, type HandoffPolicy } from '../handoffApi';
import { useScreenFrame } from './handoffFrame';
import { LegalBand } from './LegalBand';

export const GATE_COLUMN_WIDTH = 560;
/**
 * The drawn size, which is also the base for the touch area worked out in `BackButton`. Changing
 * it here keeps the two in step.
 */
export const GATE_BACK_SIZE = 34;
export const GATE_BADGE = { width: 52, height: 52, borderRadius: 14 } as const;
export const GATE_BUTTON_RADIUS = 12;
/**
 * Compared with the window height, not the width: 479 gets the low layout, 480 the tall one.
 */
const LOW_WINDOW = 480;

/** Nobody gets anything before they have agreed to the content policy. */
export function ConsentGate({
  locale,
  policy,
  barCarriesBack,
  onSending,
  onAccepted,
  onReadPolicy,
  topInset,
  bottomInset,
}: {
  locale: LocaleCode;
  policy: HandoffPolicy;
  /**
   * True when a bar above already has a way back; the gate then leaves out its own button, so
   * there aren't two.
   */
  barCarriesBack: boolean;
  onSending: () => void;
  onAccepted: () => void;
  onReadPolicy: () => void;
  topInset: number;
  bottomInset: number;
}) {
  const { colors } = useTheme();
  // `onSending` runs before the request is made, and again on each new try after a failure. The
  // promise must be returned, since it is what `useWrite` is given to follow.
  const send = () => {
    onSending();
    return acceptHandoffPolicy();
  };
  const { run, busy, error } = useWrite(t(locale, 'auth.acceptTermsPage.submit'), send, {
    onDone: onAccepted,
    warning: { namespace: 'HandoffScreen', message: 'hand-off write failed' },
  });
  const frame = useScreenFrame({ topInset, bottomInset });

  const isLow = useWindowDimensions().height < LOW_WINDOW;

  // Built before the layout is chosen, so both layouts share the same heading, button and notes,
  // and a change to one of these reaches both.
  const head = (
    <>
      {!barCarriesBack && <BackButton locale={locale} />}
      <View
        aria-hidden
        style={[GATE_BADGE, styles.badge, { backgroundColor: colors.surfaceElevated }]}
        testID="handoff-gate-badge"
      >
        <ShieldIcon size={26} color={colors.accent} />
      </View>
      <Text accessibilityRole="header" style={[styles.title, { color: colors.text }]}>
        {t(locale, 'library.handoff.gateTitle')}
      </Text>
      <Text style={[styles.lead, { color: colors.textSecondary }]}>
        {t(locale, 'library.handoff.gateLead')}
      </Text>
    </>
  );
  // While the request is under way the button is disabled, so a second press can't send the
  // agreement twice. The spinner takes the label's place, and `busy` tells screen readers the
  // same.
  const accept = (
    <Pressable
      role="button"
      accessibilityState={{ disabled: busy, busy }}
      disabled={busy}
      onPress={() => run()}
      style={({ pressed }) => [styles.accept, actionFill(colors, pressed), busy && styles.busy]}
      testID="handoff-accept"
    >
      {busy ? (
        <ActivityIndicator color={colors.background} testID="handoff-accept-busy" />
      ) : (
        <Text style={[styles.acceptLabel, actionLabel(colors)]}>
          {t(locale, 'library.handoff.policyAccept')}
        </Text>
      )}
    </Pressable>
  );
  // Gives `false` while there is no error, which React draws as nothing. Its place differs: in the
  // low layout it stands above the button in the fixed foot, where it can be seen without
  // scrolling.
  const failure = error !== null && (
    <Text role="alert" aria-live="polite" style={[styles.note, { color: colors.danger }]}>
      {errorMessage(error, locale)}
    </Text>
  );
  // The version is set apart for the locale's writing direction, so its digits and dots don't get
  // mixed into a right-to-left sentence.
  const version = (
    <Text style={[styles.note, { color: colors.textMuted }]}>
      {t(locale, 'library.handoff.gateVersionNote', { version: isolatedIn(locale, policy.version) })}
    </Text>
  );
  const legal = <LegalBand locale={locale} variant="noLinks" compact onReadPolicy={onReadPolicy} />;

  // A phone on its side has no room for a region that scrolls by itself: the page scrolls, and the button stays.
  if (isLow) {
    // The foot is a sibling of the scroll view, not its child; that is what keeps the button in
    // place. It adds `bottomInset` to its own padding because it sits at the lower edge.
    return (
      <View style={styles.fill} testID="handoff-consent-gate">
        <ScrollView style={styles.fill} contentContainerStyle={[styles.page, frame.inColumn]}>
          <View style={styles.column}>
            {head}
            <PolicySections policy={policy} />
            {version}
            {legal}
          </View>
        </ScrollView>
        <View
          style={[
            styles.foot,
            frame.inColumn,
            { borderColor: colors.border, paddingTop: Spacing.two, paddingBottom: bottomInset + Spacing.two },
          ]}
        >
          <View style={[styles.column, styles.footColumn]}>
            {failure}
            {accept}
          </View>
        </View>
      </View>
    );
  }
  // The outer page scrolls too, for texts too large for the window. Here the sections go into
  // `PolicyRegion`; in the low layout they stand directly in the page, so that one scroll view
  // isn't nested in another.
  return (
    <ScrollView style={styles.fill} contentContainerStyle={[styles.page, frame.inColumn]}>
      <View style={styles.column} testID="handoff-consent-gate">
        {head}
        <PolicyRegion policy={policy} />
        {accept}
        {version}
        {failure}
        {legal}
      </View>
    </ScrollView>
  );
}

function BackButton({ locale }: { locale: LocaleCode }) {
  const { colors } = useTheme();
  const router = useLocaleRouter(locale);
  // The slop is added on both sides, so 34 plus twice this reach makes exactly `MIN_TOUCH_TARGET`,
  // while the drawn button stays small.
  const reach = (MIN_TOUCH_TARGET - GATE_BACK_SIZE) / 2;
  return (
    <Pressable
      ripple="borderless"
      role="button"
      aria-label={t(locale, 'common.back')}
      hitSlop={reach}
      onPress={router.backOrHome}
      style={styles.back}
      testID="handoff-gate-back"
    >
      <ArrowBackIcon size={22} color={colors.text} />
    </Pressable>
  );
}

const FADE_HEIGHT = 24;
/** Within this distance of the end, the end counts as reached. */
const END_SLACK = 2;

/** The policy in a region of its own, with a fade while more of it lies below. */
function PolicyRegion({ policy }: { policy: HandoffPolicy }) {
  const { colors } = useTheme();
  // The three numbers arrive separately: layout gives the visible height, the content its full
  // height, and scrolling all of them. The first two handlers merge into the known values, so
  // neither wipes out what the other has measured.
  const [{ offset, visible, content }, setMeasures] = useState({ offset: 0, visible: 0, content: 0 });
  // Before the first layout the fade is simply shown. With 180 visible of 500, an offset of 317
  // still shows it (497 < 498) and 318 hides it. A policy shorter than the region shows none once
  // measured. This steers only the fade; the accept button doesn't wait for the end.
  const moreBelow = visible === 0 || offset + visible < content - END_SLACK;

  const onGateScroll = ({ nativeEvent }: NativeSyntheticEvent<Partial<NativeScrollEvent>>) => {
    const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
    // The event is typed as partial, and one that lacks any of the three parts is dropped whole,
    // so the last complete measures stay.
    if (!contentOffset || !contentSize || !layoutMeasurement) return;
    setMeasures({
      offset: contentOffset.y,
      visible: layoutMeasurement.height,
      content: contentSize.height,
    });
  };

  return (
    <View style={styles.region}>
      <ScrollView
        nestedScrollEnabled
        persistentScrollbar
        scrollEventThrottle={32}
        onScroll={onGateScroll}
        onLayout={({ nativeEvent }) =>
          setMeasures((known) => ({ ...known, visible: nativeEvent.layout.height }))
        }
        onContentSizeChange={(_, height) => setMeasures((known) => ({ ...known, content: height }))}
        contentContainerStyle={styles.policy}
        testID="handoff-gate-scroll"
      >
        <PolicySections policy={policy} />
      </ScrollView>
      {moreBelow && (
        <View
          style={[
            styles.fade,
            gradientBackground(
              `linear-gradient(180deg, ${withAlpha(colors.background, 0)} 0%, ${colors.background} 100%)`,
            ),
          ]}
          testID="handoff-gate-fade"
        />
      )}
    </View>
  );
}

function PolicySections({ policy }: { policy: HandoffPolicy }) {
  const { colors } = useTheme();
  // A policy without sections is shown as a single one, made of its own title and body, so the
  // gate is never left with an empty region.
  const sections =
    policy.sections.length > 0 ? policy.sections : [{ heading: policy.title, body: policy.body }];
  return (
    <View style={styles.sections} testID="handoff-gate-policy">
      {sections.map(({ heading, body }, index) => (
        <View key={index} style={styles.section} testID="handoff-gate-section">
          <Text accessibilityRole="header" style={[styles.heading, { color: colors.text }]}>
            {heading}
          </Text>
          <Text style={[styles.body, { color: colors.textSecondary }]}>{body}</Text>
        </View>
      ))}
    </View>
  );
}

/**
 * The `flexGrow` of page, column and region work as a chain: each passes the spare height down,
 * and the region takes what is left. Break one link and the region falls back to its basis of 180.
 * The fade lies over the text, so its `pointerEvents: 'none'` is needed for touches to reach the
 * scroll view beneath.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  page: { flexGrow: 1, alignItems: 'center' },
  column: { flexGrow: 1, width: '100%', maxWidth: GATE_COLUMN_WIDTH, gap: 12 },
  footColumn: { flexGrow: 0 },
  foot: { alignItems: 'center', borderTopWidth: StyleSheet.hairlineWidth },
  back: {
    width: GATE_BACK_SIZE,
    height: GATE_BACK_SIZE,
    alignItems: 'center',
    justifyContent: 'center',
  },
  badge: { alignItems: 'center', justifyContent: 'center' },
  title: { fontFamily: FontFamily.bold, fontSize: FontSize.h3 },
  lead: { ...Type.sub, lineHeight: 21 },
  // On a small screen with large texts the page scrolls, before nothing of the policy is left to see.
  region: { flexGrow: 1, flexBasis: 180 },
  policy: { paddingBottom: Spacing.six },
  sections: { gap: Spacing.three },
  section: { gap: Spacing.one },
  heading: { fontFamily: FontFamily.bold, fontSize: FontSize.sub },
  body: { ...Type.sub, lineHeight: 22 },
  fade: { position: 'absolute', left: 0, right: 0, bottom: 0, height: FADE_HEIGHT, pointerEvents: 'none' },
  accept: {
    minHeight: MIN_TOUCH_TARGET,
    paddingHorizontal: Spacing.three,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: GATE_BUTTON_RADIUS,
  },
  busy: { opacity: 0.6 },
  acceptLabel: { fontFamily: FontFamily.semibold, fontSize: FontSize.sub, textAlign: 'center' },
  note: { ...Type.small, lineHeight: 18 },
});
