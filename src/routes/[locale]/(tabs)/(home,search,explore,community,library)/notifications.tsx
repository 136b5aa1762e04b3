/*
 * Serves the notification center, where the old community "you" address also leads.
 */
import { laterScreen } from '../../../../shell/laterScreen';

export default laterScreen('notifications', ({ NotificationCenterRoute }) => NotificationCenterRoute);
