/*
 * Serves CommunityGuidelinesRoute, where the FAQ and policy addresses also lead.
 */
import { laterScreen } from '../../../../../shell/laterScreen';

export default laterScreen('community', ({ CommunityGuidelinesRoute }) => CommunityGuidelinesRoute);
