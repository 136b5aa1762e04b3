import { StyleSheet, View } from 'react-native';

import { FirstScreenReady } from '../chrome/screen/FirstScreenReady';
import { HOME_APP_LUMORA } from '../core/app/homeApps';
import { Afterwards } from '../design/Afterwards';
import { useSafeArea } from '../design/contentInsets';
import { useAppLocale } from '../i18n/LocaleProvider';
import { usePickForMe } from './head/PickForMeSheet';
import { HomeScreen } from './HomeScreen';

export function HomeScreenRoute() {
  const locale = useAppLocale();
  const { top } = useSafeArea();
  const { chip, sheet } = usePickForMe(locale);
  return (
    <View style={styles.fill}>
      <HomeScreen
        locale={locale}
        app={HOME_APP_LUMORA}
        presentation="card"
        topInset={top}
        topBar={{ pickForMe: chip }}
      />
      <Afterwards>{sheet}</Afterwards>
      <FirstScreenReady />
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
