import { laterScreen } from '../../../../../../shell/laterScreen';

export default laterScreen(({ PersonFilmographyRoute }) => PersonFilmographyRoute);
