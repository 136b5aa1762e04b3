export { SeriesEpisodesRoute as default } from '../../../../../../catalogue/episodes/LumoraEpisodesRoute';
