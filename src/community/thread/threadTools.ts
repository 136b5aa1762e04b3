import type { LocaleCode } from '../../i18n/locales';
import type { MenuForPost, MenuForReply } from '../menu/CommunityPostMenuHost';
import type { RequireHandle, RequireSignIn } from '../screen/signIn';
import type { ThreadViewer } from './threadViewer';
import type { UndoBlock } from './useAuthorBlocked';

/** What the opening post and each reply need of their screen. */
export type ThreadTools = {
  locale: LocaleCode;
  /** To which their times are told. */
  now: number;
  viewer: ThreadViewer;
  /** Whether the reader wants to see what was really written. */
  isOriginal: (id: string) => boolean;
  toggleOriginal: (id: string) => void;
  requireSignIn: RequireSignIn;
  requireHandle: RequireHandle;
  /** Reads the thread again. */
  check: () => void;
  /** Brings up the reply field, with a member mentioned in it. */
  startReply: (handle?: string | null) => void;
  isRateLimited: boolean;
  onResolved: () => void;
  onOpenRecord: (publicId: string) => void;
  onOpenThread?: (postId: string) => void;
  menuForPost: MenuForPost;
  menuForReply: MenuForReply;
  /** The opening post's author is out of sight from now on. */
  onAuthorBlocked: (undo: UndoBlock) => void;
};
