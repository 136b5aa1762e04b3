/*
 * Serves a series' collections through laterScreen, from the 'titles' group.
 */
import { laterScreen } from '../../../../../../shell/laterScreen';

export default laterScreen('titles', ({ TitleCollectionsRoute }) => TitleCollectionsRoute);
