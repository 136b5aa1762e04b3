export { CatalogExploreRoute as default } from '../../../../explore/ExploreTabRoute';
