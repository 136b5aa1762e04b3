export { CatalogSearchRoute } from '../../explore/search/CatalogSearchRoute';
export { CatalogExploreRoute } from '../../explore/ExploreTabRoute';
