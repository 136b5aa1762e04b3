/*
 * Supplies what the opening post and its replies share: the heart, the facts for menus, the shown
 * texts and the titles that answer a request. None of it keeps state here; what the reader does
 * goes out through the screen's tools or to the server writes chosen by kind. answerTitles works
 * out the lists that AnswerTitleStack can then draw.
 */
import type { ReactNode } from 'react';

import { CommunityAddedTitleCard, CommunityTitleStack } from '../cards/AddedTitles';
import { CommunityReaction } from '../cards/Reaction';
import { CommunityTranslatedBadge } from '../cards/translated';
import {
  reactToCommunityPost,
  reactToCommunityReply,
  unreactToCommunityPost,
  unreactToCommunityReply,
} from '../model/client/writes';
import type { CommunityAddedTitle, CommunityPost, CommunityReply } from '../model/records/posts';
import { availableCommunityTitles, linkedAddedTitles } from '../model/rules/requestStates';
import { communityTranslatedContent } from '../model/rules/translation';
import type { ThreadTools } from './threadTools';

/** What the opening post and its replies have in common. */

const WRITES = {
  post: { like: reactToCommunityPost, unlike: unreactToCommunityPost },
  reply: { like: reactToCommunityReply, unlike: unreactToCommunityReply },
};

/**
 * kind picks the pair of writes that get the item's id, so it has to match item; the types alone
 * would accept a reply under 'post'. Reconciling goes through check, which reads the thread again
 * and not just this item.
 */
export function ThreadHeart({
  tools: { locale, viewer, check, requireSignIn },
  kind,
  item,
}: {
  tools: ThreadTools;
  kind: keyof typeof WRITES;
  item: CommunityPost | CommunityReply;
}) {
  const { id, viewerReacted = false, reactionCount = 0, viewerIsAuthor, removed, author } = item;
  const { like, unlike } = WRITES[kind];
  return (
    <CommunityReaction
      dense={kind === 'reply'}
      locale={locale}
      itemId={id}
      reacted={viewerReacted}
      count={reactionCount}
      onReact={() => like(id)}
      onUnreact={() => unlike(id)}
      onReconcile={check}
      onRequireSignIn={viewer.isGuest ? requireSignIn : undefined}
      locked={viewer.isLocked}
      ownPost={viewerIsAuthor}
      removed={removed}
      authorHandle={author?.handle}
    />
  );
}

/** What every menu has to know. */
export function menuFacts(
  { viewer, check }: ThreadTools,
  { viewerIsAuthor = false }: CommunityPost | CommunityReply,
) {
  // Only isMine depends on the item; the rest is about the viewer and the thread, the same for the
  // post and each reply.
  return {
    isMine: viewerIsAuthor,
    viewerKnown: viewer.isKnown,
    reload: check,
    editBlocked: viewer.editBlocked,
    threadLocked: viewer.isLocked,
    belowFloor: viewer.belowFloor,
  };
}

/** The texts that the reader sees, and the way to the other language. */
export function shownTexts(
  { locale, isOriginal, toggleOriginal }: ThreadTools,
  item: Parameters<typeof communityTranslatedContent>[0] & { id: string },
) {
  const original = isOriginal(item.id);
  // translation is split off for the badge and isn't returned. Without one the badge is empty,
  // React draws nothing, and there is no toggle.
  const { translation, ...texts } = communityTranslatedContent(item, original);
  const badge: ReactNode = translation && (
    <CommunityTranslatedBadge
      locale={locale}
      sourceLanguage={translation.sourceLanguage}
      showingOriginal={original}
      onToggle={() => toggleOriginal(item.id)}
    />
  );
  return { ...texts, badge };
}

export type AnswerTitles = { added: CommunityAddedTitle[]; available: CommunityAddedTitle[] };

/** The titles that answer a request: all of them, or those that one reply brought. */
export function answerTitles(post: CommunityPost, replyId?: string): AnswerTitles {
  // A removed request shows none of its titles, nor does a post of another flair, even if it
  // carries some. Past this, a call without replyId keeps titles from everywhere, while 'r1' lets
  // through just those whose replyId is 'r1'.
  if (post.flair !== 'REQUEST' || post.removed) return { added: [], available: [] };
  const isMeant = (title: CommunityAddedTitle) => replyId === undefined || title.replyId === replyId;
  return {
    added: linkedAddedTitles(post.requestState, post.addedTitles).filter(isMeant),
    available: availableCommunityTitles(post.availableTitles).filter(isMeant),
  };
}

/**
 * The stack gets both lists as separate props and hands back each entry with its kind, which the
 * card takes as its variant.
 */
export function AnswerTitleStack({
  tools: { locale, onOpenRecord },
  titles,
  resetKey,
}: {
  tools: ThreadTools;
  titles: AnswerTitles;
  resetKey: string;
}) {
  return (
    <CommunityTitleStack
      {...titles}
      locale={locale}
      resetKey={resetKey}
      renderItem={({ kind, entry }) => (
        <CommunityAddedTitleCard locale={locale} added={entry} variant={kind} onOpenRecord={onOpenRecord} />
      )}
    />
  );
}
