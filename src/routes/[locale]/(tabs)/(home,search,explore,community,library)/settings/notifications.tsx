/*
 * Serves the notification settings, apart from the notification center's own address.
 */
import { laterScreen } from '../../../../../shell/laterScreen';

export default laterScreen(
  'settings',
  ({ LumoraNotificationSettingsRoute }) => LumoraNotificationSettingsRoute,
);
