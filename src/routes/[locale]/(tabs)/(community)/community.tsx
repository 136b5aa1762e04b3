/*
 * Serves the community tab's first screen, CommunityRoute, through laterScreen.
 */
import { laterScreen } from '../../../../shell/laterScreen';

export default laterScreen('community', ({ CommunityRoute }) => CommunityRoute);
