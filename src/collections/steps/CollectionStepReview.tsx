import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';

import {
  TEXT_LINK_PAINT_PX,
  textLinkInBoundsBox,
  textLinkPressedStyle,
} from '../../chrome/controls/textLinks';
import type { CatalogRef } from '../../core/catalogRefs';
import { CHROME_TEXT } from '../../design/chromeText';
import { factLine } from '../../design/factLine';
import { AppImage } from '../../design/images/AppImage';
import type { ImageRecord } from '../../design/images/imageRecord';
import { drawableImage } from '../../design/images/sizeLadder';
import { Pressable } from '../../design/Pressable';
import { HAIRLINE } from '../../design/sharedStyles';
import { useTheme } from '../../design/theme/ThemeProvider';
import { MIN_TOUCH_TARGET, Radius, Spacing, Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import type { CollectionCreateStep } from '../createDraft';
import { PRIVACY_ICONS } from '../privacyIcons';
import type { CollectionPrivacy } from '../records';
import { COLLECTION_STEP_TITLE_KEYS } from './stepTitles';

const POSTERS = 6;
const POSTER = { width: 32, height: 48 };

type EditableStep = Exclude<CollectionCreateStep, 'review'>;

/** The collection as it will be saved, with a way back to each step that made it so. */
export function CollectionStepReview({
  locale,
  testID,
  cover,
  name,
  description,
  titleRefs,
  posterOf,
  privacy,
  privacyLabel,
  onEdit,
  disabled = false,
}: {
  locale: LocaleCode;
  testID: string;
  cover: ReactNode;
  name: string;
  description: string;
  titleRefs: readonly CatalogRef[];
  posterOf: (ref: CatalogRef) => ImageRecord | null;
  privacy: CollectionPrivacy;
  privacyLabel: string | null;
  onEdit: (step: EditableStep) => void;
  disabled?: boolean;
}) {
  const { colors } = useTheme();
  const muted = { color: colors.textSecondary };
  const size = t(locale, 'catalog.unit.titles', { count: titleRefs.length });
  const PrivacyIcon = PRIVACY_ICONS[privacy];

  const row = (step: EditableStep, value: ReactNode) => (
    <SummaryRow {...{ locale, step, disabled, testID }} onEdit={() => onEdit(step)}>
      {value}
    </SummaryRow>
  );
  return (
    <View style={styles.review}>
      <View
        style={[styles.card, { borderColor: colors.border, backgroundColor: colors.surface }]}
        testID={`${testID}-summary`}
      >
        {cover}
        <Text style={[Type.h3, { color: colors.text }]}>{name}</Text>
        {description.trim() !== '' && <Text style={[Type.small, muted]}>{description}</Text>}
        <Text style={[Type.small, muted]}>{factLine([size, privacyLabel])}</Text>
      </View>
      {row(
        'name',
        <>
          <Text numberOfLines={2} style={[Type.sub, { color: colors.text }]}>
            {name}
          </Text>
          <Text numberOfLines={2} style={[Type.small, muted]}>
            {description.trim() ? description : t(locale, 'library.collections.noDescription')}
          </Text>
        </>,
      )}
      {row(
        'titles',
        <>
          <Text style={[Type.sub, { color: colors.text }]}>{size}</Text>
          <PosterStrip {...{ locale, titleRefs, posterOf, disabled }} onPress={() => onEdit('titles')} />
        </>,
      )}
      {row(
        'visibility',
        <View style={styles.privacy}>
          <PrivacyIcon size={16} color={colors.text} />
          <Text style={[Type.sub, styles.shrinks, { color: colors.text }]}>{privacyLabel ?? privacy}</Text>
        </View>,
      )}
    </View>
  );
}

function editLabel(locale: LocaleCode, step: EditableStep): string {
  const name = t(locale, COLLECTION_STEP_TITLE_KEYS[step]);
  return t(locale, 'library.collections.createFlow.editStep', { step: name });
}

function SummaryRow({
  locale,
  step,
  disabled,
  onEdit,
  children,
  testID,
}: {
  locale: LocaleCode;
  step: EditableStep;
  disabled: boolean;
  onEdit: () => void;
  children: ReactNode;
  testID: string;
}) {
  const { colors } = useTheme();
  return (
    <View style={[styles.row, { borderBottomColor: colors.divider }]} testID={`${testID}-row-${step}`}>
      <View style={styles.value}>
        <Text {...CHROME_TEXT} style={[Type.caption, { color: colors.textMuted }]}>
          {t(locale, COLLECTION_STEP_TITLE_KEYS[step])}
        </Text>
        {children}
      </View>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={editLabel(locale, step)}
        accessibilityState={{ disabled }}
        disabled={disabled}
        ripple="none"
        onPress={onEdit}
        style={({ pressed }) => [
          styles.edit,
          textLinkInBoundsBox(TEXT_LINK_PAINT_PX),
          textLinkPressedStyle(pressed),
        ]}
      >
        <Text {...CHROME_TEXT} style={[Type.small, styles.link, { color: colors.text }]}>
          {t(locale, 'library.collections.edit')}
        </Text>
      </Pressable>
    </View>
  );
}

function PosterStrip({
  locale,
  titleRefs,
  posterOf,
  disabled,
  onPress,
}: {
  locale: LocaleCode;
  titleRefs: readonly CatalogRef[];
  posterOf: (ref: CatalogRef) => ImageRecord | null;
  disabled: boolean;
  onPress: () => void;
}) {
  const { colors } = useTheme();
  const more = titleRefs.length - POSTERS;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={editLabel(locale, 'titles')}
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onPress}
      style={styles.strip}
    >
      {titleRefs.slice(0, POSTERS).map((ref) => {
        const poster = drawableImage(posterOf(ref));
        return (
          <View
            key={ref}
            style={[styles.poster, { borderColor: colors.border, backgroundColor: colors.surface }]}
          >
            {poster && (
              <AppImage
                image={poster}
                boxWidth={POSTER.width}
                boxHeight={POSTER.height}
                contentFit="cover"
                style={StyleSheet.absoluteFill}
              />
            )}
          </View>
        );
      })}
      {more > 0 && (
        <View style={[styles.more, { borderColor: colors.border }]}>
          <Text {...CHROME_TEXT} style={[Type.caption, { color: colors.textSecondary }]}>
            {t(locale, 'library.collections.pickerMore', { count: more })}
          </Text>
        </View>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  review: { gap: Spacing.two },
  card: { gap: Spacing.two, padding: Spacing.three, borderWidth: 1, borderRadius: Radius.lg },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: Spacing.three,
    paddingVertical: Spacing.three,
    borderBottomWidth: HAIRLINE,
  },
  value: { flex: 1, minWidth: 0, gap: Spacing.one },
  privacy: { flexDirection: 'row', alignItems: 'center', gap: Spacing.two },
  shrinks: { flexShrink: 1 },
  edit: { minWidth: MIN_TOUCH_TARGET, alignItems: 'center', justifyContent: 'center' },
  link: { textDecorationLine: 'underline' },
  strip: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    gap: Spacing.one,
    minHeight: MIN_TOUCH_TARGET,
  },
  poster: { ...POSTER, borderWidth: HAIRLINE, borderRadius: Radius.sm, overflow: 'hidden' },
  more: {
    paddingHorizontal: Spacing.two,
    paddingVertical: Spacing.one,
    borderWidth: 1,
    borderRadius: Radius.full,
  },
});
