/*
 * Lists a person's whole filmography, read page by page as the list is scrolled. Two reads run
 * side by side: the pages fill the list, and the person's record serves only the title, so the
 * list doesn't wait for it. The marks are looked up for the rows loaded so far and handed to each
 * row. A person who is gone or missing gets a card in place of the list.
 */
import { useLocalSearchParams } from 'expo-router';
import { View, StyleSheet } from 'react-native';

import { appBarInsetHeight } from '../../chrome/header/AppBar';
import { useScreenTitle } from '../../chrome/header/ScreenHeader';
import { firstParam } from '../../core/routes/routePaths';
import { useSafeArea } from '../../design/contentInsets';
import { ListGhost } from '../../design/ghosts';
import { useTheme } from '../../design/theme/ThemeProvider';
import { useAppLocale } from '../../i18n/LocaleProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { CatalogList } from '../../lists/CatalogList';
import { hasPersonalLibrary } from '../../titles/marks/libraryApi';
import { useCursorPages } from '../../titles/pages/cursorPages';
import { PagesBoundary } from '../../titles/pages/PagesBoundary';
import { scrolledPages } from '../../titles/pages/scrolledPages';
import { fetchCatalogPersonFilmography } from '../../titles/records';
import { useParentRecord } from '../parentRecord';
import { CatalogRemovedScreen, NotFoundCard } from '../../chrome/screen/NotFoundCard';
import { useFilmographyMarks } from './filmographyFilter';
import { FilmographyRow } from './FilmographyRow';

const PAGE_SIZE = 40;
const NAMESPACE = 'PersonFilmographyScreen';

export function PersonFilmographyRoute() {
  const { ref } = useLocalSearchParams();
  const locale = useAppLocale();
  const { top } = useSafeArea();
  return (
    <PersonFilmographyScreen
      locale={locale}
      personRef={firstParam(ref) ?? ''}
      topInset={appBarInsetHeight(top)}
    />
  );
}

/** Every credit of a person, newest page last. */
export function PersonFilmographyScreen({
  locale,
  personRef,
  topInset = 0,
}: {
  locale: LocaleCode;
  personRef: string;
  topInset?: number;
}) {
  const { app } = useTheme();
  const { name } = useLocalSearchParams();
  const person = useParentRecord('person', personRef, locale, {
    namespace: NAMESPACE,
    message: 'person read for the title failed',
  });
  // The record's name wins, then the one that came with the link, then none. Coming from the
  // person's page, the title is therefore there at once and stays if the record can't be read.
  const title = person?.summary.card.primaryName ?? firstParam(name) ?? null;
  useScreenTitle(title, title && t(locale, 'catalog.section.filmography'));

  // The text must name everything `read` depends on, here the language and the person: a change in
  // it starts again from the first page.
  const pages = useCursorPages(`${locale} ${personRef}`, {
    read: (cursor, signal) =>
      fetchCatalogPersonFilmography(personRef, locale, { size: PAGE_SIZE, cursor }, { signal }),
    locale,
    log: { namespace: NAMESPACE, first: 'filmography read failed', next: 'next page failed' },
  });
  const { phase, items } = pages;
  // Stands above the early return so that the hooks run in the same order in every phase.
  const { overlays } = useFilmographyMarks(items);

  // Only these two phases replace the list. Loading and errors stay with it, and `PagesBoundary`
  // shows them where there are no rows.
  if (phase === 'gone' || phase === 'missing') {
    return (
      <View style={[styles.fill, { paddingTop: topInset }]}>
        {phase === 'gone' ? (
          <CatalogRemovedScreen locale={locale} title={pages.removedTitle} />
        ) : (
          <NotFoundCard locale={locale} />
        )}
      </View>
    );
  }
  // `renderItem` reads `overlays`, which isn't part of `data`; `extraData` makes the rows draw
  // again when only the marks have changed. `last` goes by the rows loaded so far, so it moves on
  // when another page is added.
  return (
    <CatalogList
      locale={locale}
      adSurface="filmography"
      data={items}
      keyExtractor={({ id }) => id}
      renderItem={(entry, index) => (
        <FilmographyRow
          entry={entry}
          locale={locale}
          groupKind={null}
          overlay={overlays.get(entry.id) ?? null}
          hideDismissControl={!hasPersonalLibrary(app)}
          last={index === items.length - 1}
        />
      )}
      extraData={overlays}
      topInset={topInset}
      {...scrolledPages(pages, { locale, testID: 'filmography-load-more' })}
      footerGhost={<ListGhost rows={3} lines={3} trailing="disc" />}
      empty={
        <PagesBoundary
          pages={pages}
          locale={locale}
          loading={<ListGhost rows={8} lines={3} trailing="disc" />}
        />
      }
    />
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
