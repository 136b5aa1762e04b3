/*
 * Serves a series' season list, with no group name given to laterScreen.
 */
import { laterScreen } from '../../../../../../shell/laterScreen';

export default laterScreen(({ SeriesSeasonsRoute }) => SeriesSeasonsRoute);
