/*
 * Puts the hand-off screen and the policy text behind routes. The first component takes a
 * reference from the URL and, once the screen reports agreement, gives way to the title's own
 * page; the second only passes the current locale on.
 */
import { useLocalSearchParams } from 'expo-router';

import { appBarInsetHeight } from '../chrome/header/AppBar';
import { PageUnderBar } from '../chrome/header/PageUnderBar';
import { firstParam, ROUTES } from '../core/routes/routePaths';
import { useSafeArea } from '../design/contentInsets';
import { useAppLocale } from '../i18n/LocaleProvider';
import { useLocaleRouter } from '../navigation/localeRouter';
import { ContentPolicyScreen } from './ContentPolicyScreen';
import { parseHandoffRefs } from './handoffRefs';
import { HandoffScreen } from './HandoffScreen';
import { useMoveInFront } from './useMoveInFront';

/** The content policy in front of a title's files; agreeing leads on to them. */
export function HandoffAcceptRoute() {
  const locale = useAppLocale();
  const router = useLocaleRouter(locale);
  const { top, bottom } = useSafeArea();
  // Only the first piece counts: "a, b" gives a. With no parameter, or a lone comma, ref is
  // undefined, the screen gets an empty list and agreeing moves nowhere.
  const [ref] = parseHandoffRefs(firstParam(useLocalSearchParams().ref));
  const goOn = useMoveInFront(() => {
    // Replacing instead of pushing keeps the policy page out of the way back.
    if (ref !== undefined) router.replace(`${ROUTES.GET}/${encodeURIComponent(ref)}`);
  });

  return (
    <PageUnderBar>
      {(barCarriesBack) => (
        <HandoffScreen
          locale={locale}
          catalogRefs={ref === undefined ? [] : [ref]}
          barCarriesBack={barCarriesBack}
          topInset={appBarInsetHeight(top)}
          bottomInset={bottom}
          onAccepted={goOn}
        />
      )}
    </PageUnderBar>
  );
}

export function HandoffContentPolicyRoute() {
  return <ContentPolicyScreen locale={useAppLocale()} />;
}
