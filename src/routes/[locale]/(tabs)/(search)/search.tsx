export { CatalogSearchRoute as default } from '../../../../explore/search/CatalogSearchRoute';
