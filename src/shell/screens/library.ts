export { NotInterestedRoute, WatchlistRoute } from '../../library/libraryRoutes';
export { MyListTabRoute } from '../../library/MyListTabRoute';
