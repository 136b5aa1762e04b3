import { Tabs, type BottomTabBarProps, type BottomTabNavigationOptions } from 'expo-router/js-tabs';
import {
  CommonActions,
  StackActions,
  type NavigationProp,
  type ParamListBase,
} from 'expo-router/react-navigation';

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
    <Tabs
      {...APP_TAB_NAVIGATOR}
      screenListeners={({ navigation, route }) => ({
        tabPress: (event) => leadsToFirstTabs(navigation.getParent(), route.name) && event.preventDefault(),
      })}
      tabBar={(props) => <TabBar {...props} />}
    >
      {APP_TAB_SETS[app].map(({ name }) => (
        <Tabs.Screen key={name} name={name} />
      ))}
    </Tabs>
  );
}

/**
 * What comes in while a page lies over the tabs, as the terms do, opens above it with tabs of its own. A press on one
 * leads back to the tabs beneath, where everything is as it was. It is a single move: where words would be lost, the
 * page asks first, and then goes on with all of it.
 */
function leadsToFirstTabs(pages: NavigationProp<ParamListBase> | undefined, tab: string): boolean {
  const { key: target, index = 0, routes = [] } = pages?.getState() ?? {};
  if (!pages || index === 0) return false;
  pages.dispatch({ ...StackActions.popTo('(tabs)', { screen: tab }), target, source: routes[0]?.key });
  return true;
}

function TabBar({ state, navigation, insets }: BottomTabBarProps) {
  const navigateToTab = (key: string) => {
    const route = state.routes.find((tab) => tab.key === key);
    if (route) navigation.dispatch({ ...CommonActions.navigate(route), target: state.key });
  };
  return <AppTabBar state={state} emitter={navigation} navigateToTab={navigateToTab} insets={insets} />;
}
