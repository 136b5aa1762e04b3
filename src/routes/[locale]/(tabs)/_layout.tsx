/*
 * Lays out the tab groups below this folder with AppTabs.
 */
import { AppTabs } from '../../../shell/tabs/AppTabs';

export default function TabsLayout() {
  return <AppTabs />;
}
