import { Tabs, type BottomTabBarProps, type BottomTabNavigationOptions } from 'expo-router/js-tabs';
import { CommonActions } from 'expo-router/react-navigation';

import { TABS_THAT_KEEP_THEIR_PLACE } from '../../chrome/screen/screenEvents';
import { useTheme } from '../../design/theme/ThemeProvider';
import { AppTabBar } from './AppTabBar';
import { APP_TAB_SETS } from './tabSets';

export function appTabScreenOptions({ route }: { route: { name: string } }): BottomTabNavigationOptions {
  return { headerShown: false, popToTopOnBlur: !TABS_THAT_KEEP_THEIR_PLACE.has(route.name) };
}

export const APP_TAB_NAVIGATOR = {
  screenOptions: appTabScreenOptions,
  backBehavior: 'firstRoute',
} as const;

export function AppTabs() {
  const { app } = useTheme();
  return (
    <Tabs {...APP_TAB_NAVIGATOR} tabBar={(props) => <TabBar {...props} />}>
      {APP_TAB_SETS[app].map(({ name }) => (
        <Tabs.Screen key={name} name={name} />
      ))}
    </Tabs>
  );
}

function TabBar({ state, navigation, insets }: BottomTabBarProps) {
  const navigateToTab = (key: string) => {
    const route = state.routes.find((tab) => tab.key === key);
    if (route) navigation.dispatch({ ...CommonActions.navigate(route), target: state.key });
  };
  return <AppTabBar state={state} emitter={navigation} navigateToTab={navigateToTab} insets={insets} />;
}
