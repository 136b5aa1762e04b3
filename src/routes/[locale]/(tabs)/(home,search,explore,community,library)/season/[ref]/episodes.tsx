export { SeasonEpisodesRoute as default } from '../../../../../../catalogue/episodes/LumoraEpisodesRoute';
