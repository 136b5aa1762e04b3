import { MY_LIST_PATHS } from '../../core/routes/myListPaths';
import { ROUTES } from '../../core/routes/routePaths';
import {
  BellIcon,
  BookmarksIcon,
  ChatBubbleIcon,
  ClockIcon,
  DownloadIcon,
  EyeOffIcon,
  ForumIcon,
  LibraryIcon,
  SystemUpdateIcon,
  type NamedIcon,
} from '../../design/icons';
import type { MemberCounts } from '../profile/profileApi';

export type HubRowKey =
  | 'downloads'
  | 'watchlist'
  | 'collections'
  | 'history'
  | 'posts'
  | 'replies'
  | 'notifications'
  | 'availability-alerts'
  | 'not-interested'
  | 'private-watch';

/** What a home app offers to its members. */
export type HubFlags = {
  downloads: boolean;
  showHistory: boolean;
  showCollections: boolean;
  showNotInterested: boolean;
  showMemberPage: boolean;
  showPrivateWatch: boolean;
  showAvailabilityAlerts: boolean;
};

export type HubGroups = Record<'library' | 'community' | 'preferences', HubRowKey[]>;

export function hubRowKeys(flags: HubFlags): HubGroups {
  const rows = (...given: (HubRowKey | false)[]) => given.filter((key) => key !== false);
  return {
    library: rows(
      flags.downloads && 'downloads',
      'watchlist',
      flags.showCollections && 'collections',
      flags.showHistory && 'history',
    ),
    community: rows('posts', flags.showMemberPage && 'replies', 'notifications'),
    preferences: rows(
      flags.showAvailabilityAlerts && 'availability-alerts',
      flags.showNotInterested && 'not-interested',
      flags.showPrivateWatch && 'private-watch',
    ),
  };
}

type HubRowFacts = {
  titleKey: string;
  Icon: NamedIcon;
  /** Downloads lie elsewhere in each app. */
  path?: string;
  /** Its name among the counts of the member's profile. */
  count?: keyof MemberCounts;
};

export const HUB_ROWS: Readonly<Record<HubRowKey, HubRowFacts>> = {
  downloads: { titleKey: 'library.downloads.title', Icon: DownloadIcon },
  watchlist: {
    titleKey: 'library.watchlist.title',
    Icon: BookmarksIcon,
    path: MY_LIST_PATHS.watchlist,
    count: 'watchlist',
  },
  collections: {
    titleKey: 'library.myList.pane.collections',
    Icon: LibraryIcon,
    path: MY_LIST_PATHS.collections,
    count: 'collections',
  },
  history: {
    titleKey: 'library.history.title',
    Icon: ClockIcon,
    path: MY_LIST_PATHS.history,
    count: 'history',
  },
  posts: {
    titleKey: 'library.profile.tab.posts',
    Icon: ForumIcon,
    path: MY_LIST_PATHS.posts,
    count: 'posts',
  },
  replies: {
    titleKey: 'library.profile.tab.replies',
    Icon: ChatBubbleIcon,
    path: MY_LIST_PATHS.replies,
    count: 'replies',
  },
  notifications: { titleKey: 'notification.center.title', Icon: BellIcon, path: ROUTES.NOTIFICATIONS },
  'availability-alerts': {
    titleKey: 'catalog.availability.title',
    Icon: SystemUpdateIcon,
    path: MY_LIST_PATHS.availabilityAlerts,
    count: 'availabilityAlerts',
  },
  'not-interested': {
    titleKey: 'library.notInterested.title',
    Icon: EyeOffIcon,
    path: MY_LIST_PATHS.notInterested,
    count: 'notInterested',
  },
  'private-watch': {
    titleKey: 'catalog.privateWatch.title',
    Icon: EyeOffIcon,
    path: MY_LIST_PATHS.privateWatch,
    count: 'privateWatch',
  },
};
