import { fetchOwnCommunityRequests } from '../../community/model/client/reads';
import type { CommunityOwnRequest } from '../../community/model/records/members';
import { Bone, TextBone } from '../../design/bones';
import { FontSize, Radius } from '../../design/theme/tokens';
import { INBOX_PILL_GHOST_PX, InboxList, type InboxPanelProps } from './InboxList';
import { useInbox } from './inboxPages';
import { RequestRow } from './RequestRow';

const PAGE_SIZE = 20;

/** What the member asked for or backed, and what became of it. */
export function CommunityRequestsPanel({
  onOpenThread,
  onOpenRecord,
  ...panel
}: InboxPanelProps & {
  onOpenThread?: (postId: string) => void;
  onOpenRecord?: (publicId: string) => void;
}) {
  const inbox = useInbox<CommunityOwnRequest, number>(REQUESTS, panel.locale);
  return (
    <InboxList
      {...panel}
      inbox={inbox}
      texts={{
        heading: 'community.you.requests.heading',
        headingCount: 'community.you.requests.headingCount',
        empty: 'community.you.requests.emptyBody',
      }}
      ghost={GHOST}
      renderItem={(request) => (
        <RequestRow
          locale={panel.locale}
          request={request}
          onOpenThread={onOpenThread}
          onOpenRecord={onOpenRecord}
        />
      )}
      testID="community-own-requests"
    />
  );
}

const REQUESTS: Parameters<typeof useInbox<CommunityOwnRequest, number>>[0] = {
  async read(next, options) {
    const page = next ?? 0;
    const { items, totalPages, totalElements } = await fetchOwnCommunityRequests(
      { page, size: PAGE_SIZE },
      options,
    );
    // The list may have become shorter than what was read of it: a page beyond its end holds nothing of it.
    const isBeyond = page > Math.max(0, totalPages - 1);
    return {
      items: isBeyond ? [] : items,
      total: totalElements,
      next: page + 1 < totalPages ? page + 1 : null,
    };
  },
  warnings: { first: 'could not load your requests', next: 'could not load more of your requests' },
};

const GHOST = (
  <>
    <Bone width={56} height={INBOX_PILL_GHOST_PX} radius={Radius.full} />
    <TextBone fontSize={FontSize.body} width="64%" />
    <TextBone fontSize={FontSize.caption} width="40%" />
  </>
);
