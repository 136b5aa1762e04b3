/*
 * Serves the library tab with MyListTabRoute, fixed to its 'you' layout without history or private
 * watch.
 */
import { laterScreen } from '../../../../shell/laterScreen';

/**
 * Made once outside the component: a new component type on each render would remount the tab and
 * lose its state.
 */
const MyListTab = laterScreen('library', ({ MyListTabRoute }) => MyListTabRoute);

export default function MyListRoute() {
  return <MyListTab layout="you" showHistory={false} showPrivateWatch={false} />;
}
