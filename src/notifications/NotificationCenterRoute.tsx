import { useLocalSearchParams } from 'expo-router';

import { ScreenRoute } from '../chrome/screen/ScreenRoute';
import { communityCatalogRecordHref } from '../community/model/rules/references';
import { text } from '../core/narrow';
import { communityThreadPath, localePath, nativeNotificationTarget } from '../core/routes/routePaths';
import { appRouter } from '../navigation/routerBinding';
import { NO_PLAYER_NOTIFICATION_CATEGORIES } from '../push/notificationRecords';
import { NotificationCenterScreen } from './NotificationCenterScreen';

export function NotificationCenterRoute({
  categories = NO_PLAYER_NOTIFICATION_CATEGORIES,
}: {
  categories?: readonly string[];
}) {
  const { tab } = useLocalSearchParams();
  const shared = { categories, initialTab: text(tab) ?? null };
  return (
    <ScreenRoute
      memberOnlyReasonKey="library.signIn.notifications"
      renderLoading={({ locale }) => (
        <NotificationCenterScreen {...shared} locale={locale} inbox={{ requests: true }} enabled={false} />
      )}
      render={({ locale }) => {
        const open = (path: string) => appRouter.push(localePath(locale, path));
        return (
          <NotificationCenterScreen
            {...shared}
            locale={locale}
            onOpen={open}
            resolveTarget={nativeNotificationTarget}
            inbox={{
              requests: true,
              onOpenThread: (postId, replyId) => open(communityThreadPath(postId, replyId)),
              onOpenRecord(publicId) {
                const path = communityCatalogRecordHref(publicId);
                if (path) open(path);
              },
            }}
          />
        );
      }}
    />
  );
}
