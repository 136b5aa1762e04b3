/**
 * What home doesn't need, the most likely first. In a browser this is a script of its own, so that the first screen
 * needn't wait for it.
 */
export {
  RecordRoute,
  CreditsRoute,
  PersonRoute,
  TitleCollectionsRoute,
} from '../catalogue/record/RecordRoute';
export { CatalogSearchRoute } from '../explore/search/CatalogSearchRoute';
export { CatalogExploreRoute } from '../explore/ExploreTabRoute';
export { HandoffRoute } from '../handoff/HandoffRoute';
export { HandoffAcceptRoute, HandoffContentPolicyRoute } from '../handoff/getRoutes';
export { SeriesEpisodesRoute, SeasonEpisodesRoute } from '../catalogue/episodes/LumoraEpisodesRoute';
export { SeriesSeasonsRoute } from '../catalogue/episodes/SeriesSeasonsScreen';
export { PersonFilmographyRoute } from '../catalogue/people/PersonFilmographyScreen';
export { MyListTabRoute } from '../library/MyListTabRoute';
export { ContentPolicyRoute } from '../handoff/ContentPolicyScreen';
