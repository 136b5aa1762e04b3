/*
 * Binds the episode screen to the URL and decides what a press on an episode leads to. The
 * exported season and series routes differ only in the kind they pass on; a common wrapper adds
 * the ref parameter and the app locale. A press on a row and a press on its disc end in the same
 * function, which opens the request sheet for a card without a file and otherwise goes to the get
 * page through the handoff guard.
 */
import { useLocalSearchParams } from 'expo-router';
import { StyleSheet, View } from 'react-native';

import { appBarInsetHeight, useAppBar } from '../../chrome/header/AppBar';
import { firstParam } from '../../core/routes/routePaths';
import { BRAND_MARK } from '../../design/brandMark';
import { useSafeArea } from '../../design/contentInsets';
import { openHandoff } from '../../handoff/pressGuard';
import { unavailableTitleFor, useRequestUnavailableSheet } from '../../handoff/RequestUnavailableSheet';
import { useAppLocale } from '../../i18n/LocaleProvider';
import type { LocaleCode } from '../../i18n/locales';
import { t } from '../../i18n/translate';
import { useLocaleRouter } from '../../navigation/localeRouter';
import { isNotAvailableYet } from '../../titles/availability';
import { episodeDisplayTitle } from '../../titles/captions';
import type { CatalogCard } from '../../titles/types';
import { EpisodesScreen, type EpisodesScreenProps } from './EpisodesScreen';
import { GetDisc, GetDiscGhost } from './GetDisc';

export function SeriesEpisodesRoute() {
  return <RoutedEpisodes kind="series" />;
}

export function SeasonEpisodesRoute() {
  return <RoutedEpisodes kind="season" />;
}

function RoutedEpisodes({ kind }: Pick<EpisodesScreenProps, 'kind'>) {
  const { ref } = useLocalSearchParams();
  // A URL without a ref gives an empty string, so recordRef is a string in every case.
  return <LumoraEpisodesRoute locale={useAppLocale()} recordRef={firstParam(ref) ?? ''} kind={kind} />;
}

/** The episode guide, from which every episode can be had. */
export function LumoraEpisodesRoute({
  locale,
  recordRef,
  kind,
}: {
  locale: LocaleCode;
  recordRef: string;
  kind: 'series' | 'season';
}) {
  const router = useLocaleRouter(locale);
  const { top } = useSafeArea();
  const { bar } = useAppBar({ logo: BRAND_MARK, noHide: true });
  const requests = useRequestUnavailableSheet(locale, 'episodes-request-sheet');

  // Branches on the built title rather than on the availability itself, so a card goes to the
  // sheet only if unavailableTitleFor gave something to ask for.
  const get = (card: CatalogCard) => {
    const missing = isNotAvailableYet(card)
      ? unavailableTitleFor(card.id, episodeDisplayTitle(card, locale), card.year)
      : null;
    // The push is passed as a callback, leaving it to the guard whether and when to navigate. A
    // direct push would bypass the probe that the discs show as busy or held.
    if (missing) requests.ask(missing);
    // While another press is being looked into, this one is ignored there.
    else openHandoff(card.id, () => router.push(`/get/${card.id}`));
  };

  return (
    <View style={styles.fill}>
      <EpisodesScreen
        locale={locale}
        recordRef={recordRef}
        kind={kind}
        topInset={appBarInsetHeight(top)}
        deliveryEnabled
        markUnavailable
        onEpisodePress={({ summary }) => get(summary.card)}
        episodeHint={t(locale, 'library.handoff.title')}
        episodeActionGhost={<GetDiscGhost />}
        renderEpisodeAction={({ summary }) => <GetDisc locale={locale} card={summary.card} onPress={get} />}
      />
      {requests.sheet}
      {bar}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
