import { ScreenRoute } from '../chrome/screen/ScreenRoute';
import { nativeNotificationTarget } from '../core/routes/routePaths';
import { appRouter } from '../navigation/routerBinding';
import { NO_PLAYER_NOTIFICATION_CATEGORIES, NotificationCenterScreen } from './NotificationCenterScreen';

export function NotificationCenterRoute({
  categories = NO_PLAYER_NOTIFICATION_CATEGORIES,
}: {
  categories?: readonly string[];
}) {
  return (
    <ScreenRoute
      memberOnlyReasonKey="library.signIn.notifications"
      renderLoading={({ locale }) => (
        <NotificationCenterScreen locale={locale} categories={categories} enabled={false} />
      )}
      render={({ locale }) => (
        <NotificationCenterScreen
          locale={locale}
          categories={categories}
          onOpen={(path) => appRouter.push(`/${locale}${path}`)}
          resolveTarget={nativeNotificationTarget}
        />
      )}
    />
  );
}
