import { StyleSheet, View } from 'react-native';

import { Bone, boneColor, TextBone, textLineHeight } from './bones';
import { HIDDEN, repeat, useGhostDivider } from './ghosts';
import { useTheme } from './theme/ThemeProvider';
import { FontSize, MIN_TOUCH_TARGET, Radius, Spacing } from './theme/tokens';

export const CARD_GHOST = {
  titleFontSize: FontSize.body,
  itemTitleFontSize: FontSize.small,
  metaFontSize: FontSize.small,
  badgeHeight: textLineHeight(FontSize.caption) + 2,
  pillWidth: 112,
  compactHeight: 32,
} as const;

type CardLook = {
  items?: number;
  title?: boolean;
  badge?: 'none' | 'inline' | 'below';
  metaLines?: number;
  action?: 'none' | 'compact' | 'pill' | 'pills' | 'full';
};

export type CardGhostSpec = CardLook & {
  lead?: 'row' | boolean;
  lines?: number;
  /** The card of this device or session, marked along its start edge. */
  current?: boolean;
};

export function CardListGhost({
  cards = 1,
  items = 2,
  title = false,
  badge = 'none',
  metaLines = 2,
  action = 'none',
  cardSpecs = Array.from({ length: cards }, () => ({})),
  divided = true,
  lead = false,
  footer = false,
  testID = 'card-list-ghost',
}: CardLook & {
  cards?: number;
  /** Says for single cards how they differ from the list. */
  cardSpecs?: readonly CardGhostSpec[];
  divided?: boolean;
  lead?: boolean;
  footer?: boolean;
  testID?: string;
}) {
  const divider = useGhostDivider('Top', divided);
  return (
    <View {...HIDDEN} testID={testID} style={{ gap: Spacing.three }}>
      {lead && <TextBone fontSize={FontSize.small} width="34%" testID={`${testID}-lead`} />}
      {cardSpecs.map((spec, card) => (
        <View key={card} testID={`${testID}-card`} style={[styles.card, card > 0 && divider]}>
          <CardGhost {...{ items, title, badge, metaLines, action, ...given(spec) }} testID={testID} />
        </View>
      ))}
      {footer && <WideButtonBone testID={`${testID}-footer`} />}
    </View>
  );
}

/** A field that a spec leaves open takes the list's value. */
function given(spec: CardGhostSpec): CardGhostSpec {
  return Object.fromEntries(Object.entries(spec).filter(([, value]) => value !== undefined));
}

function CardGhost({
  items,
  title,
  badge,
  metaLines,
  action,
  lead,
  lines = 0,
  current = false,
  testID,
}: Required<CardLook> & CardGhostSpec & { testID: string }) {
  return (
    <>
      {title && <TextBone fontSize={CARD_GHOST.titleFontSize} width="40%" testID={`${testID}-title`} />}
      {lead === 'row' ? (
        <View testID={`${testID}-card-lead`} style={styles.leadRow}>
          <View style={{ width: '40%' }}>
            <TextBone fontSize={FontSize.small} />
          </View>
          <Bone width={20} height={20} radius={Radius.full} />
        </View>
      ) : (
        lead && <TextBone fontSize={FontSize.small} width="34%" testID={`${testID}-card-lead`} />
      )}
      {repeat(lines, (line) => (
        <TextBone
          key={line}
          fontSize={FontSize.small}
          width={line === 0 ? '48%' : '36%'}
          testID={`${testID}-card-line`}
        />
      ))}
      {repeat(items, (item) => (
        <ItemGhost
          key={item}
          index={item}
          last={item === items - 1}
          {...{ badge, metaLines, action, current, testID }}
        />
      ))}
      {action === 'full' && <WideButtonBone testID={`${testID}-action`} />}
    </>
  );
}

const META_WIDTHS = ['62%', '44%'] as const;

function ItemGhost({
  index,
  last,
  badge,
  metaLines,
  action,
  current,
  testID,
}: Pick<Required<CardLook>, 'badge' | 'metaLines' | 'action'> & {
  index: number;
  last: boolean;
  current: boolean;
  testID: string;
}) {
  const { colors, mode } = useTheme();
  const divider = useGhostDivider('Bottom', !last);
  const badgeBone = (
    <Bone width={56} height={CARD_GHOST.badgeHeight} radius={Radius.full} testID={`${testID}-badge`} />
  );
  const pills = { pill: 1, pills: 2, none: 0, compact: 0, full: 0 }[action];
  return (
    <View
      testID={`${testID}-item`}
      style={[
        styles.item,
        divider,
        current && {
          borderStartWidth: 3,
          borderStartColor: boneColor(colors, mode),
          paddingStart: Spacing.two,
        },
      ]}
    >
      <View style={styles.itemHead}>
        {current && <Bone width={18} height={18} testID={`${testID}-current-glyph`} />}
        <View style={{ width: index % 2 === 0 ? '46%' : '38%' }}>
          <TextBone fontSize={CARD_GHOST.itemTitleFontSize} />
        </View>
        {badge === 'inline' && badgeBone}
        {action === 'compact' && (
          <Bone
            width={72}
            height={CARD_GHOST.compactHeight}
            radius={Radius.full}
            style={{ marginStart: 'auto' }}
            testID={`${testID}-compact`}
          />
        )}
      </View>
      {badge === 'below' && <View style={styles.badgeRow}>{badgeBone}</View>}
      {repeat(metaLines, (line) => (
        <TextBone key={line} fontSize={CARD_GHOST.metaFontSize} width={META_WIDTHS[line] ?? '52%'} />
      ))}
      {pills > 0 && (
        <View style={styles.pills}>
          {repeat(pills, (pill) => (
            <Bone
              key={pill}
              width={CARD_GHOST.pillWidth}
              height={MIN_TOUCH_TARGET}
              radius={Radius.full}
              testID={`${testID}-action`}
            />
          ))}
        </View>
      )}
    </View>
  );
}

function WideButtonBone({ testID }: { testID: string }) {
  return <Bone width="100%" height={MIN_TOUCH_TARGET} radius={Radius.full} testID={testID} />;
}

const styles = StyleSheet.create({
  card: { paddingTop: Spacing.three, gap: Spacing.two },
  leadRow: {
    minHeight: MIN_TOUCH_TARGET,
    paddingEnd: 15,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
  },
  item: { paddingVertical: Spacing.two, gap: Spacing.half },
  itemHead: { flexDirection: 'row', alignItems: 'center', flexWrap: 'wrap', gap: Spacing.two },
  badgeRow: { flexDirection: 'row', marginTop: Spacing.half, gap: Spacing.one },
  pills: { flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.two, marginTop: Spacing.one },
});
