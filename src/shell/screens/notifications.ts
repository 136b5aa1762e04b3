export { NotificationCenterRoute } from '../../notifications/NotificationCenterRoute';
