/*
 * Serves a season's episode list, with no group name given to laterScreen.
 */
import { laterScreen } from '../../../../../../shell/laterScreen';

export default laterScreen(({ SeasonEpisodesRoute }) => SeasonEpisodesRoute);
