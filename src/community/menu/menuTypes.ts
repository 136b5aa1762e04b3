import type { RelationshipKind } from '../model/client/relationships';
import type { CommunityPost, CommunityReply } from '../model/records/posts';
import type { CommunityStaffMenuItem } from '../model/rules/staffMenu';

type TargetFacts = {
  isMine: boolean;
  /** It is certain by now who looks. */
  viewerKnown: boolean;
  /** Of a reply: what it answers. */
  postId?: string;
  /** Reads again what the list shows. */
  reload: () => void;
  editBlocked?: boolean;
  threadLocked?: boolean;
  /** A new account, which may only write short texts. */
  belowFloor?: boolean;
  /** Given, the list itself tells of a block, and how to undo it: true once it is undone. */
  onBlocked?: (undo: () => Promise<boolean>) => void;
};

/** What a list tells of a post or a reply to get its menu. */
export type CommunityPostMenuTarget = TargetFacts &
  ({ post: CommunityPost; reply?: undefined } | { reply: CommunityReply; post?: undefined });
export type PostTarget = Extract<CommunityPostMenuTarget, { post: CommunityPost }>;
export type ReplyTarget = Extract<CommunityPostMenuTarget, { reply: CommunityReply }>;

/** How things stand between the member and an author. */
export type CommunityRelationshipToggle = {
  blocked: boolean;
  busy: boolean;
  onToggle: (kind: RelationshipKind, on: boolean) => void;
};

/** What staff can do from a menu. */
export type CommunityStaffMenuAccess = {
  requestsEnabled: boolean;
  profilesEnabled: boolean;
  onAction: (item: CommunityStaffMenuItem) => void;
};
