export { SeriesSeasonsRoute as default } from '../../../../../../catalogue/episodes/SeriesSeasonsScreen';
