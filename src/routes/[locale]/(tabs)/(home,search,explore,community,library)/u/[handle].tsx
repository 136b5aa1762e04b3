/*
 * Serves UHandleRoute for the handle in the address, from the 'community' group.
 */
import { laterScreen } from '../../../../../shell/laterScreen';

export default laterScreen('community', ({ UHandleRoute }) => UHandleRoute);
