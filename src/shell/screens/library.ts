export {
  MyPostsRoute,
  MyRepliesRoute,
  NotInterestedRoute,
  WatchlistRoute,
} from '../../library/libraryRoutes';
export { MyListTabRoute } from '../../library/hub/MyListTabRoute';
