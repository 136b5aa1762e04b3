import { useLocalSearchParams } from 'expo-router';
import { StyleSheet, View } from 'react-native';

import { appBarInsetHeight, useAppBar, useAppBarDrawsBack } from '../chrome/header/AppBar';
import { firstParam, ROUTES } from '../core/routes/routePaths';
import { BRAND_MARK } from '../design/brandMark';
import { useSafeArea } from '../design/contentInsets';
import { useTheme } from '../design/theme/ThemeProvider';
import { useAppLocale } from '../i18n/LocaleProvider';
import { useLocaleRouter } from '../navigation/localeRouter';
import { ContentPolicyScreen } from './ContentPolicyScreen';
import { parseHandoffRefs } from './handoffRefs';
import { HandoffScreen } from './HandoffScreen';

/** The content policy in front of a title's files; agreeing leads on to them. */
export function HandoffAcceptRoute() {
  const locale = useAppLocale();
  const router = useLocaleRouter(locale);
  const { colors } = useTheme();
  const { top, bottom } = useSafeArea();
  const [ref] = parseHandoffRefs(firstParam(useLocalSearchParams().ref));
  const { bar } = useAppBar({ logo: BRAND_MARK, noHide: true });
  const barCarriesBack = useAppBarDrawsBack({ logo: BRAND_MARK });

  return (
    <View style={[styles.page, { backgroundColor: colors.background }]}>
      <HandoffScreen
        locale={locale}
        catalogRefs={ref === undefined ? [] : [ref]}
        barCarriesBack={barCarriesBack}
        topInset={appBarInsetHeight(top)}
        bottomInset={bottom}
        onAccepted={() => {
          if (ref !== undefined) router.replace(`${ROUTES.GET}/${encodeURIComponent(ref)}`);
        }}
      />
      {bar}
    </View>
  );
}

export function HandoffContentPolicyRoute() {
  return <ContentPolicyScreen locale={useAppLocale()} />;
}

const styles = StyleSheet.create({ page: { flex: 1 } });
