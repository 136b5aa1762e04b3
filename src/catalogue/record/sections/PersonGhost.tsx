/*
 * Draws the outline of a person's page in placeholder bones: an optional heading line, a portrait
 * beside a short list of facts, a block of biography text and a filmography with its chip rail. It
 * reads no data and takes no props, so the shapes depend on constants, design tokens and whether
 * the page shows its own heading. The filmography part is wrapped in `Afterwards`, apart from the
 * portrait and biography above it.
 */
import { StyleSheet, View } from 'react-native';

import { CHIP_GAP, CHIP_HEIGHT, chipHitSlop } from '../../../chrome/controls/chips';
import { useOwnPageHeading } from '../../../chrome/screen/screenRoles';
import { Afterwards } from '../../../design/Afterwards';
import { Bone, TextBone } from '../../../design/bones';
import { ListGhost, repeat } from '../../../design/ghosts';
import { FontSize, Radius, Spacing } from '../../../design/theme/tokens';
import { RECORD_RHYTHM } from '../rhythm';

/** The rail of small chips over a filmography, as tall as the chips' touch areas. */
export const FILMO_RAIL_PX = CHIP_HEIGHT.sm + 2 * chipHitSlop('sm').top;

/**
 * Fixed counts, since nothing is known about the person yet: three fact rows beside the portrait
 * and three chips in the rail.
 */
const FACTS = 3;
const CHIPS = 3;

/** Stands where a person's page will be. */
export function PersonGhost() {
  // A page that doesn't carry its own heading must not get a bone for one, or the outline would
  // stand one line too low.
  const ownHeading = useOwnPageHeading();
  // The fact bones repeat the type sizes of `FactRow`: 10 for the label and 12.5 over a line of
  // 15.6 for the value. Change them together, or the rows shift when the real ones arrive.
  return (
    <View style={styles.page}>
      {ownHeading && <TextBone fontSize={26} lineHeight={27} width="60%" />}
      <View style={styles.head}>
        <Bone width={108} height={162} radius={14} testID="record-skeleton-portrait" />
        <View style={styles.stretch}>
          <View style={styles.knownFor}>
            <TextBone fontSize={12} width="40%" />
          </View>
          <View style={styles.facts}>
            {repeat(FACTS, (index) => (
              <View key={index} testID="record-skeleton-fact" style={styles.fact}>
                <View style={styles.factLabel}>
                  <TextBone fontSize={10} width="70%" />
                </View>
                <View style={styles.stretch}>
                  <TextBone fontSize={12.5} lineHeight={15.6} width="80%" />
                </View>
              </View>
            ))}
          </View>
        </View>
      </View>

      <View testID="record-skeleton-bio" style={styles.section}>
        <Heading />
        <TextBone fontSize={14} lineHeight={22.4} lines={4} lastWidth="55%" />
      </View>

      <Afterwards>
        <View style={styles.section}>
          <Heading />
          <View testID="record-skeleton-filmography-chips" style={styles.rail}>
            {repeat(CHIPS, (index) => (
              <Bone key={index} width={72} height={CHIP_HEIGHT.sm} radius={Radius.lg} />
            ))}
          </View>
          <View testID="record-skeleton-filmography-group" style={styles.group}>
            <TextBone fontSize={FontSize.caption} width="24%" />
          </View>
          <ListGhost
            rows={3}
            lines={3}
            leading="thumb"
            trailing="disc"
            testID="record-skeleton-filmography"
          />
        </View>
      </Afterwards>
    </View>
  );
}

/**
 * Uses `FontSize.sub`, which is also the default size of `SectionHeading`.
 */
function Heading() {
  return (
    <View style={styles.heading}>
      <TextBone fontSize={FontSize.sub} width="32%" />
    </View>
  );
}

/**
 * The label column of 68 and the gap of 10 match `FactRow` at a font scale of 1. The rail's
 * `minHeight` is more than its chips' height, so they are centred in the room that their touch
 * areas take.
 */
const styles = StyleSheet.create({
  page: { paddingHorizontal: Spacing.three, paddingTop: Spacing.three },
  stretch: { flex: 1, minWidth: 0 },
  head: { flexDirection: 'row', alignItems: 'flex-start', gap: 16, marginTop: 6 },
  knownFor: { marginTop: 4 },
  facts: { marginTop: 9, gap: 5 },
  fact: { flexDirection: 'row', gap: 10 },
  factLabel: { width: 68 },
  section: { paddingTop: 20 },
  heading: { marginBottom: 6 },
  rail: { flexDirection: 'row', alignItems: 'center', gap: CHIP_GAP, minHeight: FILMO_RAIL_PX },
  group: { marginTop: Spacing.three, marginBottom: RECORD_RHYTHM.headingToRow },
});
