/*
 * Serves a person's filmography from the 'titles' group, unlike the person screen itself.
 */
import { laterScreen } from '../../../../../../shell/laterScreen';

export default laterScreen('titles', ({ PersonFilmographyRoute }) => PersonFilmographyRoute);
