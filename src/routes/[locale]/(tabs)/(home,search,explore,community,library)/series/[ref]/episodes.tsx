/*
 * Serves a series' episode list, with no group name given to laterScreen.
 */
import { laterScreen } from '../../../../../../shell/laterScreen';

export default laterScreen(({ SeriesEpisodesRoute }) => SeriesEpisodesRoute);
