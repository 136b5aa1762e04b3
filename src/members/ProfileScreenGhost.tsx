import { StyleSheet, View } from 'react-native';

import { CollectionGridGhost } from '../collections/CollectionGhosts';
import { Bone, TextBone } from '../design/bones';
import { HIDDEN, ListGhost, repeat } from '../design/ghosts';
import { FontSize, MIN_TOUCH_TARGET, Radius, Spacing } from '../design/theme/tokens';
import type { ItemStyle } from '../titles/cards/itemStyles';
import { PROFILE_COUNT_CARD_MIN_HEIGHT } from './ProfileCountCards';
import { PROFILE_AVATAR_PX } from './ProfileHead';

/** Stands for a member's page; for their own it has other parts. */
export function ProfileScreenGhost({
  owner,
  handleLine,
  columns,
  mode,
}: {
  owner: boolean;
  handleLine: boolean;
  columns: number;
  mode: ItemStyle;
}) {
  return (
    <View {...HIDDEN} style={styles.page} testID="profile-ghost">
      <View style={styles.head}>
        <Bone width={PROFILE_AVATAR_PX} height={PROFILE_AVATAR_PX} radius={PROFILE_AVATAR_PX / 2} />
        <View style={styles.identity}>
          <TextBone fontSize={19} width="56%" />
          {(owner || handleLine) && <TextBone fontSize={FontSize.small} width="42%" />}
          {!owner && <TextBone fontSize={FontSize.small} width="34%" />}
        </View>
      </View>
      <View style={styles.cards}>
        {repeat(3, (card) => (
          <Bone key={card} height={PROFILE_COUNT_CARD_MIN_HEIGHT} radius={Radius.md} style={styles.card} />
        ))}
      </View>
      {owner ? (
        <>
          <Bone width="100%" height={MIN_TOUCH_TARGET} radius={Radius.lg} />
          <TextBone fontSize={FontSize.body} width="30%" />
          <ListGhost rows={8} leading="none" lines={1} accessory="text" />
        </>
      ) : (
        <CollectionGridGhost
          columns={columns}
          count={2 * columns}
          columnGap={Spacing.two}
          rowGap={Spacing.two}
          mode={mode}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { gap: Spacing.three },
  head: { flexDirection: 'row', alignItems: 'center', gap: Spacing.three },
  identity: { flex: 1, gap: Spacing.one },
  cards: { flexDirection: 'row', gap: Spacing.two },
  card: { flex: 1 },
});
