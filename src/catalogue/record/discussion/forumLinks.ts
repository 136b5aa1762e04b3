import { communityThreadPath, localePath, ROUTES } from '../../../core/routes/routePaths';
import type { LocaleCode } from '../../../i18n/locales';
import { appRouter } from '../../../navigation/routerBinding';
import { goForward } from '../../../navigation/verbs';
import type { DiscussionPostTarget } from './DiscussionSection';

/** From a title into the forum. */
export function forumLinks(locale: LocaleCode) {
  const forum = localePath(locale, ROUTES.COMMUNITY);
  return {
    onOpenThread: (postId: string) =>
      void goForward(appRouter, localePath(locale, communityThreadPath(postId))),
    onOpenCommunity: () => void goForward(appRouter, forum),
    onAddPost({ scope, targetId, title, year }: DiscussionPostTarget) {
      const query = [
        `compose=${encodeURIComponent(targetId)}`,
        `scope=${scope}`,
        `title=${encodeURIComponent(title)}`,
        ...(year === null ? [] : [`year=${year}`]),
        // Each press gives an address of its own, or the second one would lead nowhere.
        `n=${Date.now()}`,
      ];
      goForward(appRouter, `${forum}?${query.join('&')}`);
    },
  };
}
