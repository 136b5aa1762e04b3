import { ROUTES } from './routePaths';

/** A member's own lists, by what they hold. */
export const MY_LIST_PATHS = Object.freeze({
  watchlist: '/library/watchlist',
  collections: '/library/my-collections',
  posts: '/library/posts',
  replies: '/library/replies',
  history: '/library/history',
  notInterested: '/library/not-interested',
  privateWatch: ROUTES.LIBRARY_PRIVATE_WATCH,
  availabilityAlerts: ROUTES.LIBRARY_AVAILABILITY_ALERTS,
});
