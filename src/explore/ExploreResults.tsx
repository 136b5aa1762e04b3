import { StyleSheet, Text, View } from 'react-native';

import { HIDDEN, repeat } from '../design/ghosts';
import { useTheme } from '../design/theme/ThemeProvider';
import { FontFamily, FontSize, Radius, Spacing, Type } from '../design/theme/tokens';
import type { LocaleCode } from '../i18n/locales';
import { t } from '../i18n/translate';
import { HomeTitleCard, type HomeTitleCardProps } from '../titles/cards/TitleCard';

type ResultProps = Pick<HomeTitleCardProps, 'card' | 'locale' | 'actions' | 'sheetMarks'> & {
  /** Opens the title's page, and its actions on a long press. */
  linkToRecords: boolean;
};

/** A result as a row of a list; the list draws the dividers. */
export function ResultRow(props: ResultProps) {
  return <Result {...props} flatRow />;
}

/** A result as a tile of a grid. */
export function CardTile({ posterMode, ...props }: ResultProps & { tileWidth: number; posterMode: boolean }) {
  return <Result {...props} flatRow={false} variant={posterMode ? 'poster' : 'card'} browseCaption />;
}

function Result({
  linkToRecords,
  ...card
}: ResultProps & Pick<HomeTitleCardProps, 'flatRow' | 'variant' | 'tileWidth' | 'browseCaption'>) {
  return <HomeTitleCard {...card} linkToRecord={linkToRecords} last testIDPrefix="explore-tile" />;
}

/** Stands over the results while a title is drawn from them. */
export function SurpriseShuffle({ locale }: { locale: LocaleCode }) {
  const { colors } = useTheme();
  return (
    <View accessibilityLiveRegion="polite" testID="explore-surprise-shuffle" style={styles.shuffle}>
      <View {...HIDDEN} style={styles.deck}>
        {repeat(3, (index) => (
          <View
            key={index}
            style={[
              styles.drawnCard,
              { backgroundColor: colors.surfaceElevated, transform: [{ rotate: `${(index - 1) * 8}deg` }] },
            ]}
          />
        ))}
      </View>
      <Text style={[styles.shuffling, { color: colors.textSecondary }]}>
        {t(locale, 'catalog.surprise.shuffling')}
      </Text>
    </View>
  );
}

export function Notice({ title, message }: { title: string; message?: string | null }) {
  const { colors } = useTheme();
  if (!message) return null;
  return (
    <View style={[styles.notice, { borderColor: colors.border, backgroundColor: colors.surface }]}>
      <Text style={[styles.noticeTitle, { color: colors.text }]}>{title}</Text>
      <Text style={[Type.small, { color: colors.textSecondary }]}>{message}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  shuffle: { alignItems: 'center', gap: Spacing.two, paddingVertical: Spacing.four },
  deck: { flexDirection: 'row', gap: Spacing.one },
  drawnCard: { width: 30, height: 45, borderRadius: Radius.sm },
  shuffling: { fontFamily: FontFamily.medium, fontSize: FontSize.small },
  notice: { borderWidth: 1, borderRadius: Radius.md, padding: Spacing.three, gap: Spacing.one },
  noticeTitle: { fontFamily: FontFamily.semibold, fontSize: FontSize.body },
});
