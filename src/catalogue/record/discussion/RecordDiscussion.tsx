import { communityCatalogRecordHref } from '../../../community/model/rules/references';
import { localePath } from '../../../core/routes/routePaths';
import { useAuth } from '../../../core/session/authContext';
import type { LocaleCode } from '../../../i18n/locales';
import { appRouter } from '../../../navigation/routerBinding';
import { goForward } from '../../../navigation/verbs';
import type { CatalogCard } from '../../../titles/types';
import { CommunityDiscussionSection } from './DiscussionSection';
import { forumLinks } from './forumLinks';

/** The discussion on a film's or a series' page. */
export function RecordDiscussion({
  locale,
  recordRef,
  card,
  ageGate,
  onDelivered,
}: {
  locale: LocaleCode;
  recordRef: string;
  card: Pick<CatalogCard, 'title' | 'year'>;
  ageGate: boolean;
  /** Told of the post that asked for this title, or of none. */
  onDelivered: (postId: string | null) => void;
}) {
  const { status, user } = useAuth();
  return (
    <CommunityDiscussionSection
      {...forumLinks(locale)}
      locale={locale}
      contentRef={recordRef}
      surface="title"
      guestAgeGate={ageGate}
      viewerHandle={user?.username ?? null}
      viewerKnown={status !== 'loading'}
      subject={{ title: card.title, year: card.year ?? null }}
      onOpenRecord={(publicId) => {
        const path = communityCatalogRecordHref(publicId);
        if (path !== null) goForward(appRouter, localePath(locale, path));
      }}
      onSurface={(page) => onDelivered(page?.deliveredRequest?.postId ?? null)}
    />
  );
}
