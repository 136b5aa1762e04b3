/*
 * Serves CommunityActivityRoute inside each of the five tabs.
 */
import { laterScreen } from '../../../../../shell/laterScreen';

export default laterScreen('community', ({ CommunityActivityRoute }) => CommunityActivityRoute);
