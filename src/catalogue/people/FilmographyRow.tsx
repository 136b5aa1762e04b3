/*
 * Draws one credit as a title row, with the kind and year, the role and the number of episodes
 * under the title, and the library actions at the end. It keeps no state: one entry feeds the
 * press, the long press and the actions, while the caller looks up the overlay and passes it in.
 * How the role is worded depends on the group the row stands in.
 */
import { StyleSheet, Text, View } from 'react-native';

import { useTheme } from '../../design/theme/ThemeProvider';
import { Type } from '../../design/theme/tokens';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { appRouter } from '../../navigation/routerBinding';
import { useItemLongPress } from '../../titles/actions/ItemActionSheetProvider';
import { kindYearMeta } from '../../titles/actions/itemTargets';
import { LibraryItemActions } from '../../titles/actions/LibraryItemActions';
import { formatEpisodeCount } from '../../titles/captions';
import { cardKindLabel, CardMetaLine } from '../../titles/cards/CardMetaLine';
import { TitleRow } from '../../titles/cards/TitleRow';
import { catalogRecordRoute } from '../../titles/links';
import type { LibraryOverlay } from '../../titles/marks/overlayApi';
import { goToRecord } from '../../titles/titleHints';
import type { PersonFilmographyEntry } from '../../titles/types';

/** The side of the person's work that a group of credits shows; null where the list isn't grouped. */
export type FilmographyGroupKind = 'acting' | 'crew' | null;

/**
 * Turns blank text into null, because `??` would let an empty string through and the fallbacks
 * would never be reached. Text that isn't blank comes back untrimmed.
 */
const written = (text: string | null | undefined) => (text?.trim() ? text : null);

function roleLabel(
  entry: PersonFilmographyEntry,
  groupKind: FilmographyGroupKind,
  locale: LocaleCode,
): string {
  const { character, job, jobs } = entry;
  // Outside a group the entry decides: a `character` that is a string means acting, even a blank
  // one, which then gets the general performer label.
  const side = groupKind ?? (typeof character === 'string' ? 'acting' : 'crew');
  if (side === 'acting') return written(character) ?? t(locale, 'catalog.person.rolePerformer');
  // Blank jobs are dropped before joining, so "Director", " " and "Writer" give "Director,
  // Writer". An empty list joins to an empty string, which `written` makes null, and the single
  // `job` gets its turn before the general crew label.
  const named = (jobs ?? []).filter((name) => name.trim() !== '');
  return written(named.join(', ')) ?? written(job) ?? t(locale, 'catalog.person.roleCrew');
}

/** One credit of a person: the title, and what they did for it. */
export function FilmographyRow({
  entry,
  locale,
  groupKind,
  overlay,
  hideDismissControl,
  last,
}: {
  entry: PersonFilmographyEntry;
  locale: LocaleCode;
  groupKind: FilmographyGroupKind;
  overlay: LibraryOverlay | null;
  hideDismissControl: boolean;
  last: boolean;
}) {
  const { colors } = useTheme();
  const { id, title, type, year, poster = null, canonicalPath, appearanceCount } = entry;
  const longPress = useItemLongPress(
    {
      catalogRef: id,
      kind: type,
      summary: {
        title,
        meta: kindYearMeta(cardKindLabel({ type }, locale), year),
        poster,
        posterUrl: poster?.url ?? null,
        canonicalPath,
      },
      overlay,
    },
    locale,
  );

  const line = (text: string) => (
    <Text numberOfLines={1} style={[Type.small, { color: colors.textSecondary }]}>
      {text}
    </Text>
  );
  // The episode line is left out when the count is 0 or absent. The comparison with 0 matters: a
  // bare 0 before `&&` would itself be drawn, and React Native allows text only inside `Text`.
  return (
    <TitleRow
      title={title}
      art={poster}
      locale={locale}
      recyclingKey={id}
      last={last}
      onPress={() => goToRecord(appRouter, catalogRecordRoute(locale, canonicalPath), title)}
      pressProps={longPress}
      meta={
        <View style={styles.meta}>
          <CardMetaLine card={{ type, year }} locale={locale} colors={colors} />
          {line(roleLabel(entry, groupKind, locale))}
          {(appearanceCount ?? 0) > 0 &&
            line(formatEpisodeCount(appearanceCount ?? 0, (key, params) => t(locale, key, params)))}
        </View>
      }
      trailing={
        <LibraryItemActions
          layout="chip"
          locale={locale}
          catalogRef={id}
          kind={type}
          overlay={overlay}
          hideDismissControl={hideDismissControl}
        />
      }
    />
  );
}

const styles = StyleSheet.create({ meta: { gap: 2 } });
