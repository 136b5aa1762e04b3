import { StyleSheet, Text, View } from 'react-native';

import { Bone, TextBone } from '../../design/bones';
import { factLine } from '../../design/factLine';
import { HIDDEN, repeat } from '../../design/ghosts';
import { CheckIcon, CloseIcon } from '../../design/icons';
import { Pressable } from '../../design/Pressable';
import { LIST_DIVIDER_WIDTH, LIST_ROW_MIN_HEIGHT } from '../../design/rows';
import { actionFill, actionLabel } from '../../design/sharedStyles';
import { cardTypeLabelKey } from '../../design/tables/metrics';
import { useTheme } from '../../design/theme/ThemeProvider';
import { FontSize, MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import { formatDate } from '../../i18n/dates';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { portraitArtFor } from '../../titles/captions';
import { TITLE_ROW_THUMB_HEIGHT, TITLE_ROW_THUMB_WIDTH, TitleRow } from '../../titles/cards/TitleRow';
import type { CatalogCard } from '../../titles/types';
import type { CollectionSuggestion } from '../records';

const DISC = 40;

export type Decision = 'accept' | 'dismiss';

/** A suggested title with the owner's two answers. */
export function SuggestionRow({
  locale,
  suggestion: { id, contentItemId, createdAt },
  card,
  busy,
  problem,
  last,
  onDecide,
}: {
  locale: LocaleCode;
  suggestion: CollectionSuggestion;
  /** Undefined while it is on its way. */
  card: CatalogCard | null | undefined;
  busy: boolean;
  problem: string | null;
  last: boolean;
  onDecide: (decision: Decision) => void;
}) {
  const { colors } = useTheme();
  const date = formatDate(createdAt, locale);
  const title =
    contentItemId === null
      ? t(locale, 'library.collections.suggestionPurged')
      : card === undefined
        ? ''
        : (card?.title ?? contentItemId);
  const meta =
    card === undefined ? (
      <TextBone fontSize={FontSize.small} width="60%" />
    ) : (
      factLine([card && t(locale, cardTypeLabelKey(card.type)), card?.year, date])
    );
  const button = (decision: Decision) => (
    <DecisionButton
      label={t(
        locale,
        `library.collections.${decision === 'accept' ? 'suggestionAccept' : 'suggestionDismiss'}`,
      )}
      title={title}
      isMain={decision === 'accept'}
      busy={busy}
      onPress={() => onDecide(decision)}
    />
  );
  return (
    <View>
      <TitleRow
        title={title}
        art={card ? portraitArtFor(card) : null}
        recyclingKey={id}
        meta={meta}
        accessibilityLabel={title || t(locale, 'common.loading')}
        trailing={
          <View style={styles.buttons}>
            {button('accept')}
            {button('dismiss')}
          </View>
        }
        last={last}
      />
      {problem !== null && (
        <Text accessibilityLiveRegion="polite" style={[Type.small, { color: colors.danger }]}>
          {problem}
        </Text>
      )}
    </View>
  );
}

function DecisionButton({
  label,
  title,
  isMain,
  busy,
  onPress,
}: {
  label: string;
  title: string;
  isMain: boolean;
  busy: boolean;
  onPress: () => void;
}) {
  const { colors } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      accessibilityHint={title || undefined}
      accessibilityState={{ busy, disabled: busy }}
      disabled={busy}
      ripple="borderless"
      onPress={onPress}
      style={styles.target}
    >
      {({ pressed }) => (
        <View
          style={[
            styles.disc,
            isMain ? actionFill(colors, pressed) : { borderWidth: 1, borderColor: colors.border },
            busy && styles.dimmed,
          ]}
        >
          {isMain ? (
            <CheckIcon size={20} color={actionLabel(colors).color} />
          ) : (
            <CloseIcon size={20} color={colors.text} />
          )}
        </View>
      )}
    </Pressable>
  );
}

export function SuggestionRowsGhost({ rows, afterRows = false }: { rows: number; afterRows?: boolean }) {
  const { colors } = useTheme();
  const divider = { borderTopWidth: LIST_DIVIDER_WIDTH, borderTopColor: colors.divider };
  const disc = (
    <View style={styles.target}>
      <Bone width={DISC} height={DISC} radius={DISC / 2} />
    </View>
  );
  return (
    <View {...HIDDEN}>
      {repeat(rows, (index) => (
        <View key={index} style={[styles.ghost, (index > 0 || afterRows) && divider]}>
          <Bone width={TITLE_ROW_THUMB_WIDTH} height={TITLE_ROW_THUMB_HEIGHT} radius={Radius.sm} />
          <View style={styles.lines}>
            <TextBone fontSize={FontSize.sub} width="70%" />
            <TextBone fontSize={FontSize.small} width="44%" />
          </View>
          <View style={styles.buttons}>
            {disc}
            {disc}
          </View>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row' },
  target: {
    width: MIN_TOUCH_TARGET,
    height: MIN_TOUCH_TARGET,
    alignItems: 'center',
    justifyContent: 'center',
  },
  disc: {
    width: DISC,
    height: DISC,
    borderRadius: DISC / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dimmed: { opacity: 0.5 },
  ghost: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.three,
    minHeight: LIST_ROW_MIN_HEIGHT.twoLine,
  },
  lines: { flex: 1, gap: Spacing.half },
});
