export { PersonFilmographyRoute as default } from '../../../../../../catalogue/people/PersonFilmographyScreen';
