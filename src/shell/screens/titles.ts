export {
  RecordRoute,
  CreditsRoute,
  PersonRoute,
  TitleCollectionsRoute,
} from '../../catalogue/record/RecordRoute';
export { SeriesEpisodesRoute, SeasonEpisodesRoute } from '../../catalogue/episodes/LumoraEpisodesRoute';
export { SeriesSeasonsRoute } from '../../catalogue/episodes/SeriesSeasonsScreen';
export { PersonFilmographyRoute } from '../../catalogue/people/PersonFilmographyScreen';
