/*
 * Draws the grey shape of the notification settings while they load. The sections stand in the
 * order of the real screen: push, marketing, delivery profile, then a single category in place of
 * them all. Chip counts come from the same lists that the real controls use, so the page moves
 * less when the content arrives.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { CHIP_HEIGHT } from '../../chrome/controls/chips';
import { ToTheEdges } from '../../chrome/settings/settingsPage';
import { SettingsSection } from '../../chrome/settings/settingsSections';
import { Bone, TextBone } from '../../design/bones';
import { HIDDEN, ListGhost, repeat, TrailingBone } from '../../design/ghosts';
import { FontSize, MIN_TOUCH_TARGET, Radius, Spacing } from '../../design/theme/tokens';
import { DIGEST_CADENCES } from '../../push/deliveryRules';

/**
 * A guess at how many message types a category has, as the real number is known only after the
 * load.
 */
const TYPES = 2;
/**
 * Limits the switch lines under each type, though not the chips above. Four transports would give
 * four chips but 2 × 3 = 6 switch lines.
 */
const MOST_SWITCHES = 3;

/**
 * The second section has no title bone because the marketing section has no title. The profile
 * gets two switch lines, for quiet hours and the pause; the hour steppers are left out, as they
 * don't show while quiet hours are off.
 */
export function NotificationSettingsGhost({ transports }: { transports: readonly string[] }) {
  const row = <ListGhost rows={1} leading="none" lines={2} trailing="switch" />;
  return (
    <ToTheEdges {...HIDDEN} testID="notification-settings-ghost">
      <Section first>{row}</Section>
      <SettingsSection>{row}</SettingsSection>
      <Section>
        <TextBone fontSize={FontSize.sub} width="24%" />
        <Chips count={DIGEST_CADENCES.length} width={64} />
        {repeat(2, (line) => (
          <SwitchBones key={line} />
        ))}
      </Section>
      <Section>
        <Chips count={transports.length} width={120} />
        {repeat(TYPES, (type) => (
          <View key={type} style={styles.type}>
            <TextBone fontSize={FontSize.small} width="44%" />
            <TextBone fontSize={FontSize.caption} width="78%" />
            {transports.slice(0, MOST_SWITCHES).map((transport) => (
              <SwitchBones key={transport} />
            ))}
          </View>
        ))}
      </Section>
    </ToTheEdges>
  );
}

function Section({ first, children }: { first?: boolean; children: ReactNode }) {
  return (
    <SettingsSection first={first}>
      <TextBone fontSize={FontSize.small} width="32%" />
      {children}
    </SettingsSection>
  );
}

function Chips({ count, width }: { count: number; width: number }) {
  return (
    <View style={styles.chips}>
      {repeat(count, (chip) => (
        <Bone key={chip} width={width} height={CHIP_HEIGHT.sm} radius={Radius.lg} />
      ))}
    </View>
  );
}

/**
 * Has the same minimum height as a `SwitchLine`, so a real line can take its place without a jump.
 */
function SwitchBones() {
  return (
    <View style={styles.line}>
      <View style={styles.caption}>
        <TextBone fontSize={FontSize.sub} width="36%" />
      </View>
      <TrailingBone kind="switch" />
    </View>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.two, marginVertical: Spacing.two },
  type: { gap: Spacing.one, marginTop: Spacing.two },
  line: {
    minHeight: MIN_TOUCH_TARGET,
    flexDirection: 'row',
    alignItems: 'center',
  },
  caption: { flex: 1 },
});
