/*
 * Serves PersonRoute for the ref in the address; laterScreen gets no group name here.
 */
import { laterScreen } from '../../../../../shell/laterScreen';

export default laterScreen(({ PersonRoute }) => PersonRoute);
