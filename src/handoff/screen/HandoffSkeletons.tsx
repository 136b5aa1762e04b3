/*
 * Draws the placeholder pages for the consent gate and for the tabs. Both wrap their bones in a
 * ghost region and put the real LegalBand under it, so the policy can be opened while loading.
 * Sizes come from the gate's own constants and from GetOptionsGhost, which keeps the layout from
 * jumping when the content replaces it. Both use the same test ids, so a test can wait for loading
 * without knowing which page comes.
 */
import { StyleSheet, View } from 'react-native';

import { Bone, TextBone, textLineHeight } from '../../design/bones';
import { GhostRegion } from '../../design/ghosts';
import { FontSize, MIN_TOUCH_TARGET, Radius, Spacing } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { GATE_BACK_SIZE, GATE_BADGE, GATE_BUTTON_RADIUS, GATE_COLUMN_WIDTH } from './ConsentGate';
import { GetOptionsGhost } from './GetOptions';
import { useScreenFrame } from './handoffFrame';
import { LegalBand } from './LegalBand';

type SkeletonProps = {
  locale: LocaleCode;
  topInset: number;
  bottomInset: number;
  onReadPolicy: () => void;
};

/**
 * One element built at module load and used by both skeletons, which works because it depends on
 * no props.
 */
const BACK_BONE = <Bone width={GATE_BACK_SIZE} height={GATE_BACK_SIZE} radius={Radius.full} />;

/** The consent gate's shape while it isn't known yet whether it is needed, or on the way to it. */
export function GateSkeleton({ locale, onReadPolicy, ...insets }: SkeletonProps) {
  // The badge's radius is passed apart from the spread because Bone takes `radius` while the
  // constant says `borderRadius`. The button's bone is the taller of the touch minimum and 30 plus
  // a text line: a line of 20 gives 50, used unless the minimum is higher.
  const frame = useScreenFrame(insets);
  return (
    <View style={[styles.gate, frame.inColumn]} testID="handoff-loading-frame">
      <GhostRegion locale={locale} style={styles.gateColumn} testID="handoff-loading">
        {BACK_BONE}
        <Bone {...GATE_BADGE} radius={GATE_BADGE.borderRadius} />
        <TextBone fontSize={FontSize.h3} width="62%" />
        <TextBone fontSize={FontSize.sub} lineHeight={21} lines={2} lastWidth="54%" />
        <View style={styles.policy}>
          {[0, 1].map((section) => (
            <View key={section} style={styles.section}>
              <TextBone fontSize={FontSize.sub} width="44%" />
              <TextBone fontSize={FontSize.sub} lineHeight={22} lines={3} lastWidth="60%" />
            </View>
          ))}
        </View>
        <Bone
          width="100%"
          height={Math.max(MIN_TOUCH_TARGET, 30 + textLineHeight(FontSize.sub))}
          radius={GATE_BUTTON_RADIUS}
        />
        <TextBone fontSize={FontSize.small} lineHeight={18} width="40%" />
      </GhostRegion>
      <View style={styles.gateBand}>
        <LegalBand locale={locale} variant="noLinks" compact onReadPolicy={onReadPolicy} />
      </View>
    </View>
  );
}

/** The tabs' shape while the title's package is read. */
export function TabsSkeleton({
  locale,
  onReadPolicy,
  withHead,
  ...insets
}: SkeletonProps & { withHead: boolean }) {
  // The back button and title line are drawn when withHead is set; otherwise the tab row comes
  // first. Two equal bones match the two tabs, and the options ghost fits because HandoffTabs
  // opens on the download tab.
  const frame = useScreenFrame(insets);
  return (
    <View style={[styles.tabsPage, frame.inScroll]} testID="handoff-loading-frame">
      <GhostRegion locale={locale} style={styles.tabsRegion} testID="handoff-loading">
        {withHead && (
          <View style={styles.head}>
            {BACK_BONE}
            <View style={styles.fill}>
              <TextBone fontSize={FontSize.body} width="70%" />
            </View>
          </View>
        )}
        <View style={styles.tabRow}>
          {[0, 1].map((tab) => (
            <Bone key={tab} height={MIN_TOUCH_TARGET} radius={Radius.md} style={styles.fill} />
          ))}
        </View>
        <GetOptionsGhost />
      </GhostRegion>
      <LegalBand locale={locale} variant="noLinks" onReadPolicy={onReadPolicy} />
    </View>
  );
}

/**
 * The policy block takes the free height and clips what does not fit, so on a short screen the
 * button below it stays in view. The gaps in tabsPage, tabsRegion and tabRow match those of the
 * real page in HandoffTabs.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  gate: { flex: 1, alignItems: 'center' },
  gateColumn: { flex: 1, width: '100%', maxWidth: GATE_COLUMN_WIDTH, gap: 12 },
  gateBand: { width: '100%', maxWidth: GATE_COLUMN_WIDTH, marginTop: 12 },
  policy: { flex: 1, gap: Spacing.three, overflow: 'hidden' },
  section: { gap: Spacing.one },
  tabsPage: { flex: 1, gap: Spacing.three },
  tabsRegion: { gap: Spacing.three },
  head: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  tabRow: { flexDirection: 'row', gap: Spacing.two },
});
